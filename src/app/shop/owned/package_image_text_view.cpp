#include "app/shop/owned/package_image_text_view.hpp"

#include "app/shop/store/package_toggle_item.hpp"

namespace citywalk {
HOST_COMPONENT(TourContentGoodItem);
HOST_COMPONENT(TourContentItem);
HOST_COMPONENT(PackageImageTextView);

void TourContentGoodItem::Show(PackageTourDetailType type, const PackageTourDetailGood& good, int count) {
  bool service = type == PackageTourDetailType::Package;
  std::string number = count > 1 ? fmt::format("{}.", good.Index) : "";
  Subtitle->SetText(service                                 ? good.desc
                    : type == PackageTourDetailType::Coupon ? fmt::format("{}{}(1份)", number, good.name)
                                                            : number + good.name);
  Desc->SetText(good.desc);
  Desc->node().SetActive(!service && !good.desc.empty());
  Tag->SetActive(!service && !good.tag.empty());
  if (!good.tag.empty()) LabelText->SetText(good.tag.front());
  Carousel->node().SetActive(!good.gallery.empty());
  Carousel->InitCarousel(good.gallery);
  Place->SetActive(good.store.has_value());
  if (good.store) Address->SetText(good.store->address);
}

void TourContentItem::Show(const MiddlePackageListItem& entry, bool plainTitle) {
  Title->SetText(plainTitle ? entry.name : fmt::format("{}({}{})", entry.name, entry.num, entry.unit));
  auto goods = entry.goods;
  for (int number = 1; auto& good : goods) good.Index = number++;
  Itemlist->Fill(goods, [&](const PackageTourDetailGood& good, Node& row) {
    row.Get<TourContentGoodItem>()->Show(entry.type, good, static_cast<int>(goods.size()));
  });
}

void PackageImageTextView::Clear() {
  ToggleList->Reset();
  ToggleList->node().SetActive(false);
  Contents->Reset();
}

void PackageImageTextView::SetData(std::vector<SharedMiddlePackage> variants) {
  Clear();
  ToggleList->node().SetActive(variants.size() > 1);
  ToggleList->Fill(variants, [&](const SharedMiddlePackage& variant, Node& chip) {
    chip.Get<PackageToggleItem>()->Show(variant->name, variant == variants.front(),
                                        {this, [this, variant] { draw(*variant); }});
  });
  if (!variants.empty()) draw(*variants.front());
}

void PackageImageTextView::ShowOnly(const SharedMiddlePackage& variant) {
  Clear();
  draw(*variant);
}

void PackageImageTextView::draw(const MiddlePackage& variant) {
  auto entries = variant.List();
  for (auto& entry : entries) {
    entry.First = &entry == &entries.front();
    entry.Last = &entry == &entries.back();
  }
  Contents->Fill(entries, [this](const MiddlePackageListItem& entry, Node& row) {
    bool service = entry.type == PackageTourDetailType::Package;
    row.Get<TourContentItem>()->Show(entry, !service || (plainFirst && entry.First));
  });
  OnChange();
}

}  // namespace citywalk
