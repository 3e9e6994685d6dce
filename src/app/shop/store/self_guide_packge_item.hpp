#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/stage/tween.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A package in a list. A tap opens its page.
class SelfGuidePackgeItem : public Component {
 public:
  void Show(const SharedPackageTour& package, Scope& filling);

 private:
  void showMaster(const MasterInfo& master, Scope& filling);
  Task<> showCover(Scope& filling, std::string image);

  Ref<RawImage> icon, headImg;
  Ref<Label> title, price, saleNum, supplierText, masterName, masterIntro;
  Ref<Node> recommendGo, hotGo, supplierGo, masterInfoView;
  Ref<ItemList> labelList;
  FIELDS(SelfGuidePackgeItem, Component, icon, headImg, title, price, saleNum, supplierText, masterName,
         masterIntro, recommendGo, hotGo, supplierGo, masterInfoView, labelList)
  Texture2DCacheTools::Names pictures_;
};

// What a package costs at least, in a list.
std::string PriceFrom(float price);

}  // namespace citywalk
