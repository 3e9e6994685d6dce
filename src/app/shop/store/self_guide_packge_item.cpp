#include "app/shop/store/self_guide_packge_item.hpp"

#include "app/shop/detail/tags.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuidePackgeItem);

std::string PriceFrom(float price) {
  return fmt::format(GeneralText::PriceFormat5, 30, 40, fmt::format("{:.7g}", price), 25);
}

void SelfGuidePackgeItem::Show(const SharedPackageTour& package, Scope& filling) {
  title->SetText(TextLineExtensions::AstrictText(package->name, 10));
  price->SetText(PriceFrom(package->min_price));
  saleNum->SetText(fmt::format(GeneralText::SaleFormat, Utils::MoreNumber(package->sale_num)));
  recommendGo->SetActive(package->is_recom);
  hotGo->SetActive(package->is_hot);
  supplierGo->SetActive(package->supplier.has_value());
  if (package->supplier) supplierText->SetText(TextLineExtensions::AstrictText(package->supplier->name, 8));
  ShowTags(*labelList, package->tag);

  Texture2DCacheTools::CleanTexture(pictures_);
  masterInfoView->SetActive(package->talent != nullptr);
  node().SetHeight(package->talent ? 328 : 232);
  if (package->talent) showMaster(*package->talent, filling);
  showCover(filling, package->image);
  OnRowTap(
      *this, node(),
      [package] {
        GuiManager::Instance->Open("PackageDetailGui", {package->id, package->name, package->image});
      },
      "Click");
}

void SelfGuidePackgeItem::showMaster(const MasterInfo& master, Scope& filling) {
  masterName->SetText(master.name);
  masterIntro->SetText(TextLineExtensions::AstrictText(master.intro, 21));
  Texture2DCacheTools::DrawImage(filling, master.image, headImg, pictures_);
}

// One that has to be fetched fades in.
Task<> SelfGuidePackgeItem::showCover(Scope& filling, std::string image) {
  Task<> drawn = Texture2DCacheTools::DrawImage(filling, image, icon, pictures_, 325);
  icon->node().SetAlpha(1);
  if (drawn.Done()) co_return;
  icon->node().SetAlpha(0);
  co_await drawn;
  FadeTo(icon->node(), 1, 0.2f);
}

}  // namespace citywalk
