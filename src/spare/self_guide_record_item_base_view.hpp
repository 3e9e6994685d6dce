#pragma once
#include "app/shop/records/user_package_item.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

enum class SelfGuideSureViewType { Present, CodeView };
BOOST_DESCRIBE_ENUM(SelfGuideSureViewType, Present, CodeView)

// Base of the pages that an item of a bought package can open.
class SelfGuideRecordItemBaseView : public BaseComponent {
 public:
  virtual void Open(const UserPackageItem& item, Callback<> callback) { callback(); }
  virtual void Close() {}
  virtual glm::vec2 GetViewSize() const { return node().Size(); }

  Ref<Node> sharePanel;
  SelfGuideSureViewType ViewType{};
  FIELDS(SelfGuideRecordItemBaseView, BaseComponent, sharePanel, ViewType)
};

}  // namespace citywalk
