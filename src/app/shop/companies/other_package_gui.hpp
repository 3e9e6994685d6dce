#pragma once
#include "app/shop/records/received_package.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/media/picture_column.hpp"

namespace citywalk {

// The package that a page for companies shows.
class OtherPackageController : public Object {
 public:
  std::shared_ptr<OtherPackageDto> Data;

  Task<> GetBusinessPackage();
  Task<std::optional<std::vector<PackageCommentDto>>> GetComments(int curPage, int maxNum);
};

// What others say of it, page by page.
class TourPackageComment : public Component {
 public:
  void Load(OtherPackageController& controller);
};

// A package that is made to order: [its kind], and the package itself when the caller has it.
class OtherPackageGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void draw(Scope& opening);
  void showHeader();

  Ref<ScrollArea> mainView;
  Ref<Node> companyText, onlyProduct, empty;
  Ref<Label> buyMoney, oldMoney, buyBtnText;
  Ref<Image> introduceImage;
  Ref<PictureColumn> contentImage;
  FIELDS(OtherPackageGui, BaseGui, mainView, companyText, onlyProduct, empty, buyMoney, oldMoney, buyBtnText,
         introduceImage, contentImage)
  OtherPackageController controller_;
  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
