#pragma once
#include "app/shop/detail/duide_tour_select.hpp"
#include "app/shop/detail/share_product.hpp"
#include "app/shop/records/package_tour_dto.hpp"
#include "ui/media/carousel.hpp"

namespace citywalk {

// The head of a package's page: its pictures, how many have played it, and who offers it.
class SelfGuideTopView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info);
  void Close();  // with the sheet to share it

  void OnCreate() override;

 private:
  Task<> share(Scope& sharing);

  Ref<Carousel> carousel;
  Ref<Label> buySum, supplierText;
  Ref<Node> supplier, shareBtn;
  FIELDS(SelfGuideTopView, Component, carousel, buySum, supplierText, supplier, shareBtn)
  PackageTourInfoDto package_;
  Ref<ThirdShareGui> thirdShareGui_;
  Scope sharing_{*this};
};

}  // namespace citywalk
