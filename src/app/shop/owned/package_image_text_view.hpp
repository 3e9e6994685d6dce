#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/carousel.hpp"

namespace citywalk {

// One of the goods of an entry, with pictures and where to redeem it.
class TourContentGoodItem : public Component {
 public:
  void Show(PackageTourDetailType type, const PackageTourDetailGood& good, int count);

 private:
  Ref<TourCarousel> Carousel;
  Ref<Label> Subtitle, Desc, Address, LabelText;
  Ref<Node> Tag, Place;
  FIELDS(TourContentGoodItem, Component, Carousel, Subtitle, Desc, Address, LabelText, Tag, Place)
};

// An entry of a variant: a service, coupons or tickets.
class TourContentItem : public Component {
 public:
  void Show(const MiddlePackageListItem& entry, bool plainTitle);

 private:
  Ref<Label> Title;
  Ref<ItemList> Itemlist;
  FIELDS(TourContentItem, Component, Title, Itemlist)
};

// What the variants of a package contain; chips choose among them.
class PackageImageTextView : public Component {
 public:
  void SetData(std::vector<SharedMiddlePackage> variants);  // with chips, from the first one
  void ShowOnly(const SharedMiddlePackage& variant);
  void Clear();
  Callback<> OnChange;  // another variant is shown

 private:
  void draw(const MiddlePackage& variant);

  Ref<ItemList> ToggleList, Contents;
  bool plainFirst = false;  // the first service is named without its number
  FIELDS(PackageImageTextView, Component, ToggleList, Contents, plainFirst)
};

}  // namespace citywalk
