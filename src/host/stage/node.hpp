#pragma once
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "host/base/object.hpp"
#include "host/base/rect.hpp"

namespace citywalk {

class Component;

glm::quat Rotation(glm::vec3 degrees);  // about z, then x, then y, as a node's angles are

// One thing on the stage: a name, a place in the tree, a rectangle and components. A node owns its components
// and children; everybody else holds a Ref. Nodes outside the host's tree (templates) neither run nor draw.
class Node final : public Object {
 public:
  explicit Node(std::string name = "");
  ~Node() override;

  // Name and activity
  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  bool ActiveSelf() const { return active_; }
  bool ActiveInTree() const { return live_; }
  void SetActive(bool active);
  int Layer() const { return layer_; }
  void SetLayer(int layer);  // with everything below

  // Tree
  Node* Parent() const { return parent_; }
  const std::vector<std::unique_ptr<Node>>& Children() const { return children_; }
  int ChildCount() const { return static_cast<int>(children_.size()); }
  Node* Child(int index) const;  // null when there is none
  Node& Add(std::string name);
  Node& Add(std::unique_ptr<Node> child);
  std::unique_ptr<Node> Detach();
  // The node keeps its values relative to the parent, or else its place in the world.
  void SetParent(Node& parent, bool keep_world = false);
  int Index() const;
  void SetIndex(int index);
  void SetFirst() { SetIndex(0); }
  void SetLast();
  bool IsBelow(const Node& other) const;  // or the same

  // Finds inactive nodes too
  Node* Find(std::string_view path) const;      // direct child or "a/b/c"
  Node* FindDeep(std::string_view name) const;  // at any depth, nearest level first along each branch

  // Ends it with all below: at the end of the frame, or now. Now means: out of the tree, tasks ended, every
  // Ref null; the memory goes at the end of the frame.
  void Destroy();
  void DestroyNow();
  bool Destroyed() const { return destroyed_; }

  // Components
  template <class T>
  T& Add();
  Component& Add(std::unique_ptr<Component> component);
  template <class T>
  T* Get() const;
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* GetInParents() const;  // here or above
  template <class T>
  std::vector<T*> GetBelow(bool inactive_too = true) const;  // here and below, in tree order
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }
  void Remove(Component& component);

  // Place relative to the parent's pivot
  glm::vec3 LocalPosition() const;
  void SetLocalPosition(glm::vec3 position);
  glm::vec3 LocalAngles() const { return angles_; }  // degrees, z counter-clockwise
  void SetLocalAngles(glm::vec3 degrees);
  void SetRotation(float degrees) { SetLocalAngles({angles_.x, angles_.y, degrees}); }
  glm::vec3 LocalScale() const { return scale_; }
  void SetLocalScale(glm::vec3 scale);
  void SetScale(float scale) { SetLocalScale(glm::vec3(scale)); }

  // Place in the world
  glm::mat4 ToParent() const;
  glm::mat4 ToWorld() const;
  glm::vec3 ToWorld(glm::vec3 local) const { return ToWorld() * glm::vec4(local, 1); }
  glm::vec3 FromWorld(glm::vec3 world) const { return glm::inverse(ToWorld()) * glm::vec4(world, 1); }
  glm::vec3 Position() const { return ToWorld()[3]; }
  void SetPosition(glm::vec3 world);
  glm::vec3 WorldScale() const;
  glm::quat WorldRotation() const;
  void SetWorldRotation(const glm::quat& rotation);

  // Rectangle
  glm::vec2 Size() const { return size_; }
  float Width() const { return size_.x; }
  float Height() const { return size_.y; }
  Rect LocalRect() const { return {-pivot_ * size_, size_}; }
  std::array<glm::vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right
  void SetSize(glm::vec2 size);                   // whatever the anchors are
  void SetWidth(float width) { SetSize({width, size_.y}); }
  void SetHeight(float height) { SetSize({size_.x, height}); }
  glm::vec2 Pivot() const { return pivot_; }
  void SetPivot(glm::vec2 pivot);
  glm::vec2 AnchorMin() const { return anchor_min_; }
  glm::vec2 AnchorMax() const { return anchor_max_; }
  void SetAnchors(glm::vec2 min, glm::vec2 max);
  // Its anchors stretch it along this axis, or did until a layout group took over.
  bool Stretched(int axis) const { return anchor_min_[axis] != anchor_max_[axis] || was_stretched_[axis]; }
  void SetWasStretched(int axis, bool value) { was_stretched_[axis] = value; }
  glm::vec2 AnchoredPosition() const { return anchored_; }
  void SetAnchoredPosition(glm::vec2 position);
  glm::vec2 SizeDelta() const { return size_delta_; }
  void SetSizeDelta(glm::vec2 delta);
  glm::vec2 OffsetMin() const { return anchored_ - size_delta_ * pivot_; }
  glm::vec2 OffsetMax() const { return anchored_ + size_delta_ * (1.0f - pivot_); }
  void SetOffsets(glm::vec2 min, glm::vec2 max);
  enum class Edge { Left, Right, Top, Bottom };
  void PinToEdge(Edge edge, float inset, float size);

  // Look
  float Alpha() const { return alpha_; }  // of everything below too
  void SetAlpha(float alpha);
  void SetControlAlpha(float share);  // what a control makes of it while pressed or disabled; never copied

  // Marks for the frame's passes, set on the way up to the root. Touch: arrange and draw anew, after a change
  // of size, children or content. TouchLook: only draw; the drawing pass clears it where it has been.
  void Touch();
  void TouchLook();
  bool Touched() const { return touched_; }

 private:
  friend class Component;
  friend class Host;
  friend class Arranger;
  friend class Screen;
  void switchOn();     // brings components and children in line with the active flags
  void fitToParent();  // recomputes the size where it depends on the parent's
  glm::vec2 anchorPoint() const;
  void end();  // tasks, hooks and handles of the whole subtree
  std::unique_ptr<Node> release();

  std::string name_;
  Node* parent_ = nullptr;
  std::vector<std::unique_ptr<Node>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  glm::vec2 anchored_{0}, size_delta_{100}, size_{100};
  glm::vec2 pivot_{0.5f}, anchor_min_{0.5f}, anchor_max_{0.5f};
  glm::vec3 angles_{0}, scale_{1};
  float z_ = 0, alpha_ = 1, control_alpha_ = 1;
  struct Arrangement {
    static constexpr float kUnknown = std::numeric_limits<float>::quiet_NaN();
    float Preferred[2] = {kUnknown, kUnknown};  // by axis, once asked
    bool Loose = true;                          // the layout pass has to come here
  } arrangement_;
  int layer_ = 0;
  bool was_stretched_[2] = {};
  bool active_ = true, live_ = false, root_ = false, touched_ = true, destroyed_ = false;
  // What the drawing pass found here, good until the node is touched. It asks thousands of hidden nodes in
  // every frame, so what they answer with stands together.
  struct Look {
    Rect InParent;  // covers all that is drawn here and below; empty when nothing can be seen
    Rect Area;      // the same in the node's own coordinates
    glm::vec2 Size{0}, Pivot{0};
    struct Part {
      Node* Child;
      Rect Area;
    };
    std::vector<Part> Parts;  // the children that can be seen
    class Graphic* Graphic = nullptr;
    class Mask* Mask = nullptr;
    class Canvas* Canvas = nullptr;
  } look_;
};

}  // namespace citywalk

#include "host/stage/component.hpp"
