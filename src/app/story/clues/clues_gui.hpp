#pragma once
#include "app/town/records/clue_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

using SharedClueGroup = std::shared_ptr<ClueGroupDto>;

// What is known of one subject, with the way to where more can be found out.
class SingleClue : public Component {
 public:
  void Show(const SharedClueGroup& group, Scope& filling);

 private:
  void leadTo(const ClueBtnFuncDto& point);
  void openCards();

  Ref<Label> clueTittleText, clueIntroText;
  Ref<Image> bgImage, pictureImage;
  Ref<Node> jumpObj, bagObj;
  FIELDS(SingleClue, Component, clueTittleText, clueIntroText, bgImage, pictureImage, jumpObj, bagObj)
  Texture2DCacheTools::Names cachedTextures_;
};

// The number of a page.
class CluesPageOption : public Component {
 public:
  void Show(int page, bool chosen, bool isNew);

 private:
  Ref<Label> pageText, chosenText;
  Ref<Node> chosen, redTipObj;
  FIELDS(CluesPageOption, Component, pageText, chosenText, chosen, redTipObj)
};

// The notebook of a story: three subjects a page.
class CluesGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearEnd() override;

 private:
  void showPage(int page);

  Ref<Label> subTittleText;
  Ref<ItemList> cluePageOptionList, cluesList;
  Ref<ListNote> empty;
  FIELDS(CluesGui, BaseGui, subTittleText, cluePageOptionList, cluesList, empty)
  std::vector<std::vector<SharedClueGroup>> pages_;
};

}  // namespace citywalk
