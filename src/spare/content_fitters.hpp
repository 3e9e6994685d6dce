#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Reaches down to its lowest active child, whenever it is enabled. Children marked with a
// SubContentSizeChange are fitted first.
class SubContentSizeFitter : public Component {
 public:
  void ResetPos();
  float SetChildMaxSize(Node& trans);
  float GetPosSizeY() { return SetChildMaxSize(node()); }

  int AddHeight = 0;
  FIELDS(SubContentSizeFitter, Component, AddHeight)

  void OnEnable() override { ResetPos(); }
};

class SubContentSizeChange : public Component {
 public:
  bool isChange = true;
  FIELDS(SubContentSizeChange, Component, isChange)
};

// As high as the listed nodes that are active together, and some more.
class ParentContentSizeFitter : public Component {
 public:
  float HeightDelt = 0;
  std::vector<Ref<Node>> rectChilds;
  FIELDS(ParentContentSizeFitter, Component, HeightDelt, rectChilds)

  void OnUpdate() override;
};
// The same by the names that other layouts know it by.
class ParentContentSizeFitterHor : public ParentContentSizeFitter {};
class ParentContentSizeFitterVer : public ParentContentSizeFitter {};

// Reaches to where another node stands.
class RectFitterNode : public Component {
 public:
  void FitterRect();

  Ref<Node> rectTransform;
  float intervalWidth = 0, intervalHeight = 0;
  FIELDS(RectFitterNode, Component, rectTransform, intervalWidth, intervalHeight)

  void OnCreate() override { FitterRect(); }
};

}  // namespace citywalk
