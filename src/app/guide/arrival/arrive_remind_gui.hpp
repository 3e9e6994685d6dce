#pragma once
#include "app/ar/camera/identify_view.hpp"
#include "app/guide/arrival/arrival_panel.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Opens with the Arrival at a point of the line, or with only its kind and id, and shows what the point
// holds: pages, a mission, a quiz, cards to collect, a verdict. Dialogues and votes have screens of their
// own. The voice bar stays free.
class ArriveRemindGui : public BaseGui {
 public:
  inline static Ref<ArriveRemindGui> Instance;

  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void Close() override;
  Node* BackButton() const override;
  void PutOff();  // the visitor closes it
  bool CoversMap() const { return coversMap_; }
  bool IsAbout(PopupType kind, int point) const { return point_.Kind == kind && point_.Id == point; }

 private:
  Task<bool> remind(Scope& opening);
  void explore();
  void closeRemind_OnClick();  // nobody is told of such points any more
  Task<> enterAr();
  Task<> flashFigure(Scope& opening, SharedFigure building);
  bool openPopup(Scope& opening, Arrival arrival);
  ArrivalPanel* panelFor(int triggerType) const;
  bool openScreen(const Arrival& arrival);
  void coverMap();

  Ref<Node> views, commonView;  // a panel for each kind of content, and that for none
  Ref<Node> shade;              // over another page
  Ref<Label> arrivePlaceName;
  // Something is to be found here
  Ref<Node> exploreView, figureView, collectionBtn;
  Ref<IdentifyView> identifyView;
  Ref<Label> exploreTitle, exploreText, placeName;
  Ref<Image> personIcon, figureImage;
  Color dimmed;  // the map behind
  FIELDS(ArriveRemindGui, BaseGui, views, commonView, shade, arrivePlaceName, exploreView, figureView,
         collectionBtn, identifyView, exploreTitle, exploreText, placeName, personIcon, figureImage, dimmed)

  Arrival point_;
  bool coversMap_ = false;
};

}  // namespace citywalk
