#pragma once
#include "host/space/camera.hpp"
#include "host/stage/on_stage.hpp"

namespace citywalk {

// The shape by which a node is hit and touched, turned and scaled with it.
class Collider : public OnStage<Collider> {
 public:
  glm::vec3 center{0};  // from the node
  FIELDS(Collider, Component, center)

  std::optional<float> Hit(const Ray& ray) const;  // how far away
  bool Touches(const Collider& other) const;
  glm::vec3 Nearest(glm::vec3 point) const;  // of what it fills

 protected:
  struct Shape {
    glm::vec3 Size{0};
    float Radius = 0;  // of a ball, which has no size
  };
  virtual Shape shape() const = 0;

 private:
  struct Body;
  Body body() const;
};

class BoxCollider : public Collider {
 public:
  glm::vec3 size{1};
  FIELDS(BoxCollider, Collider, size)

 private:
  Shape shape() const override { return {.Size = size}; }
};

class SphereCollider : public Collider {
 public:
  float radius = 0.5f;
  FIELDS(SphereCollider, Collider, radius)

 private:
  Shape shape() const override { return {.Radius = radius}; }
};

// The nearest collider that the ray meets, of all layers or of one. Null: it goes on for ever.
Collider* CastRay(const Ray& ray, std::optional<int> layer = {});

// Follows what the colliders of its own node touch, all others that run.
class ContactSensor : public Component {
 public:
  void OnLateUpdate() override;
  void OnDisable() override { touched_.clear(); }

 protected:
  virtual void OnContactBegin(Collider& other) {}
  virtual void OnContactStay(Collider& other) {}
  virtual void OnContactEnd(Collider& other) {}

 private:
  std::vector<Ref<Collider>> touched_;
};

}  // namespace citywalk
