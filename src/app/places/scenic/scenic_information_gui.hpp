#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {

class ScenicNoteItem : public Component {
 public:
  void Show(const std::shared_ptr<TravelNoteResutlDto>& note, Scope& filling);

 private:
  Ref<RawImage> icon;
  Ref<Label> nameText, facts;
  FIELDS(ScenicNoteItem, Component, icon, nameText, facts)
  Texture2DCacheTools::Names cachedTextures_;
};

// What visitors have written about their days here.
class ScenicInformationGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<PageTableView> view;
  FIELDS(ScenicInformationGui, BaseGui, view)
};

}  // namespace citywalk
