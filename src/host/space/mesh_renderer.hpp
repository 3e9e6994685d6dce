#pragma once
#include "host/drawing/material.hpp"
#include "host/drawing/picture.hpp"
#include "host/space/mesh.hpp"
#include "host/stage/on_stage.hpp"

namespace citywalk {

// A body that cameras see. Fields may be changed at any time; the next frame shows it.
class MeshRenderer : public OnStage<MeshRenderer> {
 public:
  SharedMesh mesh;
  SharedPicture picture;  // on its surface
  Color color;
  bool lit = true;  // off: a picture that has its own light already
  std::shared_ptr<Material> material;
  FIELDS(MeshRenderer, Component, mesh, picture, color, lit, material)
};

}  // namespace citywalk
