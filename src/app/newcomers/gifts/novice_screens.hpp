#pragma once
#include "app/newcomers/gifts/novice_data.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// The poster that invites to the newcomers' benefits: [its picture, when that is known].
class NoviceGuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<RawImage> img;
  FIELDS(NoviceGuideGui, BaseGui, img)
  Texture2DCacheTools::Names cachedTextures_;
};

// The benefits, each in a tab: that of the type 3 is shown by the node "Frame3".
class NoviceGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void showTab(int tab);

  Ref<ToggleGroupPanel> kinds;
  Ref<ListNote> empty;
  FIELDS(NoviceGui, BaseGui, kinds, empty)
  std::vector<SharedBenefit> children_;
  Ref<Node> frame_;
};

// What the coupon pack has brought.
class GetNovieCouponGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<ItemList> coupons;
  Ref<ListNote> empty;
  FIELDS(GetNovieCouponGui, BaseGui, coupons, empty)
};

}  // namespace citywalk
