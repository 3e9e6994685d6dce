#pragma once
#include "app/mine/share/share_panel.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "records/levels.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A level of the ladder; grey until the visitor comes near it.
class LevelItem : public Component {
 public:
  void SetData(const PlayLevelDto& level, bool reached, Scope& filling);

 private:
  Ref<Image> icon;
  Ref<Label> nameText, timeText;
  Ref<citywalk::Node> have, notHave;
  FIELDS(LevelItem, Component, icon, nameText, timeText, have, notHave)
  Texture2DCacheTools::Names cachedTextures_;
};

// A level as a card to share.
class LecelShareView : public BaseComponent {
 public:
  Task<> ShowShare(PlayLevelDto level);
  static int Percentage(int order, int luck);  // ahead of so many of a hundred visitors

  void OnCreate() override;

 private:
  Task<> countCards();

  Ref<UserShareInoView> user;
  Ref<SharePanel> bottom;
  Ref<citywalk::Node> frame;
  Ref<Image> levelIcon;
  Ref<Label> levelName, levelGetTime, percentage, buildSum, personSum, objectSum;
  FIELDS(LecelShareView, BaseComponent, user, bottom, frame, levelIcon, levelName, levelGetTime, percentage,
         buildSum, personSum, objectSum)
  Texture2DCacheTools::Names cachedTextures_;
};

// The ladder of levels; a tap tells what one asks for.
class PlayLevelGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void clickLevel(const PlayLevelDto& level);

  Ref<ItemList> levelItems, conditions;
  Ref<citywalk::Node> share, frameView, getText;
  Ref<Label> levelName, gradeText;
  Ref<LecelShareView> shareView;
  FIELDS(PlayLevelGui, BaseGui, levelItems, conditions, share, frameView, getText, levelName, gradeText,
         shareView)
  std::optional<PlayLevelDto> curPlayLevelDto;  // that can be shared: the one after the last reached
};

}  // namespace citywalk
