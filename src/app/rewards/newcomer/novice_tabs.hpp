#pragma once
#include "app/rewards/newcomer/novice_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// An award with its picture.
class NoviceCouponItem : public Component {
 public:
  void Show(const NoviceAwardsList& award, Scope& filling);

 private:
  Ref<Label> nameText;
  Ref<Image> icon;
  int nameLength = 10;
  FIELDS(NoviceCouponItem, Component, nameText, icon, nameLength)
  Texture2DCacheTools::Names cachedTextures_;
};

// What all benefits show: until when, what there is to get, and a button that is grey once it's over or
// claimed.
class NoviceTab : public BaseComponent {
 public:
  void SetData(const Args& data) override;  // a SharedBenefit
  void OnCreate() override;

 protected:
  virtual void click() = 0;
  virtual void showButtons();
  void showSuccess(bool shown) { success->SetActive(shown); }
  void finish(const char* page);  // after the success: to where the gift is

  SharedBenefit noviceChild;
  Ref<Label> title, deadline, rule, okBtnText, okBtnGrayText;
  Ref<citywalk::Node> okBtn, okBtnGray, success, goBtn, cancelBtn;
  Ref<ItemList> itemList;
  FIELDS(NoviceTab, BaseComponent, title, deadline, rule, okBtnText, okBtnGrayText, okBtn, okBtnGray, success,
         goBtn, cancelBtn, itemList)

 private:
  virtual const char* goal() const { return ""; }
};

// A pack of coupons; also the grey button shows what is in it.
class NoviceCoupons : public NoviceTab {
 public:
  void OnCreate() override;

 private:
  void click() override { claim(); }
  Task<> claim();
};

// A benefit for one tap.
class NoviceMap : public NoviceTab {
 private:
  void click() override;
  const char* goal() const override { return "PackageStoreNextGui"; }
};

// A gift for telling friends. The count belongs to the phone.
class NoviceExperience : public NoviceTab {
 private:
  void click() override;
  void showButtons() override;
  const char* goal() const override { return "PlayToBeUsedGui"; }
  Task<> share();
  Task<> claim();
};

}  // namespace citywalk
