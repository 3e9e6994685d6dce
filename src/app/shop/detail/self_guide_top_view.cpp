#include "app/shop/detail/self_guide_top_view.hpp"

#include "framework/utils/utils.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTopView);

void SelfGuideTopView::SetData(const PackageTourInfoDto& info) {
  carousel->InitImage(info.gallery);
  carousel->Init(static_cast<int>(info.gallery.size()));
  buySum->SetText(fmt::format("<color=#FFD237>{}</color>人已玩", Utils::MoreNumber(info.sale_num)));
  supplier->SetActive(!info.supplier_name.empty());
  supplierText->SetText(TextLineExtensions::AstrictText(info.supplier_name, 9));
}

}  // namespace citywalk
