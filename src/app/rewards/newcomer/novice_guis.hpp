#pragma once
#include "app/rewards/newcomer/novice_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A poster of what newcomers get. A tap leads there.
class NoviceGuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Image> img;
  FIELDS(NoviceGuideGui, BaseGui, img)
  Texture2DCacheTools::Names cachedTextures_;
};

// The benefits for newcomers, a tab for each. The layout has a frame for each kind, "Frame3".
class NoviceGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  citywalk::Node* frameOf(const SharedBenefit& benefit) const;
  void show(int tab);

  Ref<ToggleGroupPanel> toggleGroup;
  Ref<citywalk::Node> frames, nothing;
  FIELDS(NoviceGui, BaseGui, toggleGroup, frames, nothing)
  std::vector<SharedBenefit> benefits_;
};

// What was in the pack of coupons.
class GetNovieCouponGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<ItemList> content;
  FIELDS(GetNovieCouponGui, BaseGui, content)
};

}  // namespace citywalk
