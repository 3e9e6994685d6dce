#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

struct ActivityAward;

// One thing in the gift, and how many of it.
class GiftBagRewardItem : public Component {
 public:
  void SetData(const ActivityAward& award, int number, Scope& filling);

 private:
  Ref<Label> itemName, count;
  Ref<RawImage> icon;
  FIELDS(GiftBagRewardItem, Component, itemName, count, icon)
  Texture2DCacheTools::Names cachedTextures_;
};

// A gift that the server has told of: its poster, then what is in it.
class ActivityShowGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void showContent(const std::vector<ActivityAward>& awards);
  void accept();

  Ref<RawImage> souvenirBg;
  Ref<Label> souvenirName;
  Ref<Node> souvenirView, giftView;
  Ref<ItemList> content;
  FIELDS(ActivityShowGui, BaseGui, souvenirBg, souvenirName, souvenirView, giftView, content)
  bool holds_ = false;  // something that can be listed
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
