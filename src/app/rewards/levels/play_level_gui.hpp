#pragma once
#include "app/rewards/sharing/share_panel.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "records/levels.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A step of the ladder; those out of reach are grey.
class LevelItem : public Component {
 public:
  void SetData(const PlayLevelDto& level, bool lit, Scope& filling);

 private:
  Ref<RawImage> icon;
  Ref<Label> nameText, sum;
  Ref<Node> have;
  FIELDS(LevelItem, Component, icon, nameText, sum, have)
  Texture2DCacheTools::Names cachedTextures_;
};

// What a level asks for and gives.
class PlayLevelFrame : public Component {
 public:
  void SetData(const PlayLevelDto& level);

 private:
  Ref<RawImage> levelIcon;
  Ref<Label> levelName, levelGetTime, gradeText;
  Ref<Node> getText;
  Ref<ItemList> content;
  Color missing, reached;
  FIELDS(PlayLevelFrame, Component, levelIcon, levelName, levelGetTime, gradeText, getText, content, missing,
         reached)
  Texture2DCacheTools::Names cachedTextures_;
  Scope showing_{*this};
};

// The visitor's level as a picture to share.
class LecelShareView : public BaseComponent {
 public:
  Task<> InitView();
  void ShowShare(const PlayLevelDto& level);
  void Hide() { node().SetActive(false); }
  static int Percentage(int order);  // of all users, whom the visitor is ahead of

 private:
  Task<> shared();

  Ref<Node> frame, sums;
  Ref<RawImage> userIcon, levelIcon;
  Ref<Label> userName, time, levelName, levelGetTime, percentage, buildSum, objectSum, personSum;
  FIELDS(LecelShareView, BaseComponent, frame, sums, userIcon, levelIcon, userName, time, levelName,
         levelGetTime, percentage, buildSum, objectSum, personSum)
  Ref<SharePanel> sharePanel_;
  Texture2DCacheTools::Names cachedTextures_;
  Scope showing_{*this};
};

// The ladder of levels.
class PlayLevelGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  Task<> getUserLevel();

  Ref<ItemList> levelItems;
  Ref<Node> frameView, share, retry;
  Ref<ListNote> empty;
  Ref<PlayLevelFrame> playLevelFrame;
  Ref<LecelShareView> shareView;
  FIELDS(PlayLevelGui, BaseGui, levelItems, frameView, share, retry, empty, playLevelFrame, shareView)
  std::optional<PlayLevelDto> curPlayLevelDto_;  // that can be shared
};

}  // namespace citywalk
