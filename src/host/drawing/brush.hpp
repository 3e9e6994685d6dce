#pragma once
#include "host/drawing/material.hpp"
#include "host/drawing/painter.hpp"
#include "host/stage/transform.hpp"

namespace citywalk {

// Draws for one graphic in its node's own coordinates and units, y upwards; lengths in the looks are such
// units too. What the node's place, the groups above and the material do to it comes by itself.
class Brush {
 public:
  Brush(Painter& painter, const Transform& to_pixels, const PixelBox& clip, float alpha,
        const Material::Effects& effects);

  float Scale() const { return scale_.x; }  // pixels for each unit
  Rect Window() const;                      // nothing is seen outside
  const Picture& Plain() const { return painter_.White(); }

  void ClipTo(const Rect& area);  // from here on

  // A picture that has its size in pixels already is copied as it is.
  void Draw(const Picture& picture, const Rect& area, const PictureLook& look = {});
  void DrawPart(const Picture& picture, const Rect& area, const Rect& part, const PictureLook& look = {});
  // A point's own colour counts too
  void Draw(const Picture& picture, std::span<const MeshPoint> triangles, Color tint = {});
  void Fill(const Rect& area, Color color, float radius = 0);
  void Shadow(const Rect& area, Color color, float radius, float reach);
  void Dim(const Rect& area, Color color, std::span<const Material::Hole> holes);

 private:
  PictureLook finished(PictureLook look, const Rect& area) const;
  PixelPlace placeOf(const Rect& area) const;
  PixelBox boxOf(const Rect& area) const;
  Color faded(Color color) const;

  Painter& painter_;
  Transform to_pixels_;
  PixelBox clip_;
  float alpha_;
  Material::Effects effects_;
  glm::vec2 scale_;
};

}  // namespace citywalk
