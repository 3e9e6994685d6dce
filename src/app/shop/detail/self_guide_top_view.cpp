#include "app/shop/detail/self_guide_top_view.hpp"

#include "framework/kernel/core_settings.hpp"
#include "framework/screens/base_gui.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/utils/utils.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTopView);

void SelfGuideTopView::OnCreate() {
  shareBtn->SetActive(CoreSettings::ReShareUI);
  OnTap(*this, *shareBtn, {this, [this] { share(sharing_); }});
}

void SelfGuideTopView::SetData(const PackageTourInfoDto& info) {
  package_ = info;
  carousel->InitImage(info.gallery);
  carousel->Init(static_cast<int>(info.gallery.size()));
  buySum->SetText(fmt::format("<color=#FFD237>{}</color>人已玩", Utils::MoreNumber(info.sale_num)));
  supplier->SetActive(!info.supplier_name.empty());
  supplierText->SetText(TextLineExtensions::AstrictText(info.supplier_name, 9));
}

Task<> SelfGuideTopView::share(Scope& sharing) {
  if (!thirdShareGui_)
    thirdShareGui_ =
        co_await ShareProduct(sharing, node().GetInParents<BaseGui>()->node(), package_.name,
                              package_.gallery, fmt::format("/pages/travel/info?id={}", package_.id));
}

void SelfGuideTopView::Close() {
  sharing_.End();
  if (thirdShareGui_) thirdShareGui_->node().Destroy();
}

}  // namespace citywalk
