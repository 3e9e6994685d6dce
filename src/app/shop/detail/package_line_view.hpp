#pragma once
#include "app/shop/owned/package_image_text_view.hpp"

namespace citywalk {

// The variants of a package, as chips.
class PackageDestinationView : public Component {
 public:
  void SetData(const std::vector<ChildPackage>& packages);

 private:
  Ref<Label> PlaceNameText;
  Ref<ItemList> destationList;
  FIELDS(PackageDestinationView, Component, PlaceNameText, destationList)
};

// What a variant contains, in words; a button shows it with pictures.
class SelfGuideContentView : public Component {
 public:
  void SetData(int packageId, const std::vector<SharedMiddlePackage>& details);

  void OnCreate() override;

 private:
  Ref<ItemList> infoList;
  Ref<Node> imageTextBtn;
  FIELDS(SelfGuideContentView, Component, infoList, imageTextBtn)
  int travelPackageId_ = 0;
};

class SelfGuideRuleView : public Component {
 public:
  void SetData(const std::string& rule);

 private:
  Ref<Label> RuleText;
  FIELDS(SelfGuideRuleView, Component, RuleText)
};

// The section of a package's page on its variants: what the chosen one contains, and how it's used.
class PackageLineView : public Component {
 public:
  void RefreshLineView(const std::vector<ChildPackage>& packages);
  void ChooseMiddlePackage(int id, const std::vector<SharedMiddlePackage>& details, const std::string& rule);

 private:
  Ref<PackageDestinationView> DestinationView;
  Ref<SelfGuideContentView> ContentView;
  Ref<PackageImageTextView> ImageTextView;
  Ref<SelfGuideRuleView> RuleView;
  FIELDS(PackageLineView, Component, DestinationView, ContentView, ImageTextView, RuleView)
};

}  // namespace citywalk
