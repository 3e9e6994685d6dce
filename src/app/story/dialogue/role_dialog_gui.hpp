#pragma once
#include "app/story/dialogue/role_dialog_options_select.hpp"
#include "app/town/records/explore_dto.hpp"
#include "app/town/records/explore_role_dialog_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Where a dialogue belongs.
enum class DialogType {
  Explore,  // to the figure of an exploration point, who is introduced first
  Judging,  // to a statement that was refuted
  Point,    // to somebody whom the visitor has met on the way
  Card      // to a card that is looked at
};

// A dialogue of a story, line by line over the map: the figure speaks on the left, the visitor on the right.
// A tap anywhere reads on, and after the last line there may be something to choose. Opens with the point's
// id, whether it has been explored, the DialogType, the dialogue's id and what to do when it closes.
class RoleDialogGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;
  void Close() override;
  Node* BackButton() const override { return backBtn; }  // for the key also where it is hidden

 private:
  // The dialogue
  int dialogOfPoint() const;
  void take(int dlgId);
  void openDialog(int dlgId);
  void readOn();
  Task<> readOnAfter(Scope& line, float seconds);
  void end();

  // A line
  void lowerText();
  void show(const SharedDialogLine& line);
  Task<> showSpeaker(Scope& line, SharedDialogLine said);
  void speak(const ExploreRoleDialogDtoNew& line);
  void silence();
  void voiceEnded();
  Task<> showEffect(Scope& line, DialogEffect effect);

  // The figure of an exploration point
  Task<> meetFigure();
  Task<> introduce(Scope& opening);
  Task<> showModel(Scope& opening);
  void closeFigure();

  void showMap(bool buttons);
  void askToLeave();

  Ref<RawImage> dialogBG, curDialogRole;
  Ref<Node> stage, dialogRoles,
      roleDialogEffect;  // the figure with its camera; effects behind who speaks
  Ref<Node> contextBG, roleNameBg, tag, dialogNameBg, playAudio, roleDialogComeon, backBtn;
  Ref<Label> roleName, tagText, content, dialogName;
  Ref<RoleDialogOptionsSelect> options;
  FIELDS(RoleDialogGui, BaseGui, dialogBG, curDialogRole, stage, dialogRoles, roleDialogEffect, contextBG,
         roleNameBg, tag, dialogNameBg, playAudio, roleDialogComeon, backBtn, roleName, tagText, content,
         dialogName, options)

  DialogType type_{};
  int exploreId_ = 0;
  int userLine_ = 0;  // whose progress this is
  bool explored_ = false;
  Callback<> onDialogComplete_;

  std::shared_ptr<ExploreRoleDto> roleItem_;
  SharedExplore explore_;
  SharedFigure figure_;

  int curDlgId_ = 0;
  std::vector<SharedDialogLine> lines_;
  int curDialogNums_ = -1;  // the line on show
  bool ready_ = false;      // takes taps
  bool finished_ = false;   // played to its end
  bool overMap_ = false;    // whose buttons are away meanwhile
  Scope line_{*this};       // what ends with the line on show
  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
