#pragma once
#include "app/town/records/judge_dto.hpp"
#include "app/town/records/trigger_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

enum class PopupType { ExplorePoint, SitePoint, ExpertPoint, RoleExplore, IdentifyPoint };

// A point that the visitor has reached, with all that it holds.
struct Arrival {
  PopupType Kind{};
  int Id = 0;
  std::string Name;  // of a station
  std::optional<TriggerBehavior> Behavior;
  TriggerPages Pages;
  bool IsCompleted = false;         // the server says so
  bool IsDone = false;              // its task was solved
  bool IsTold = false;              // it comes again, and its pages were heard out
  std::shared_ptr<JudgeDto> Judge;  // where a verdict is to be found

  bool Solved() const { return IsCompleted && IsDone; }
  const TriggerInfo* FirstPage() const { return Pages && !Pages->empty() ? &Pages->front() : nullptr; }
};

// Base of what ArriveRemindGui shows at a point. A panel stands in its layout under its class's name; what it
// loads belongs to the opening.
class ArrivalPanel : public BaseComponent {
 public:
  void Open(Scope& opening, Arrival arrival);
  void OnCreate() override;

  // None takes no room.
  static void ShowPicture(Scope& opening, const std::string& image, const Ref<Image>& picture);

 protected:
  virtual void show(Scope& opening) = 0;
  const Arrival& arrival() const { return arrival_; }
  const TriggerBehavior& behavior() const { return *arrival_.Behavior; }

  // A page with at most so many letters. An empty text takes no room.
  void showPage(Scope& opening, const TriggerInfo& page, int most);
  void showFirstPage(Scope& opening, int most);
  // As the mode wants it. One that nobody has tapped waits for who speaks.
  Task<> PlayPage(Scope& opening, const TriggerInfo& page, Callback<> end = {}, bool waits = true);

  static void Speak(Scope& opening, std::string audio, std::string captions, std::string duration);

  void reportDone();  // its task is solved: the server, the line and the marker hear of it
  void ClosePopup();  // with the whole screen

  Ref<Label> title, intro;
  Ref<Image> detailImage;
  Ref<citywalk::Node> closeBtn;
  FIELDS(ArrivalPanel, BaseComponent, title, intro, detailImage, closeBtn)

 private:
  Arrival arrival_;
  int line_ = 0;  // on which it was opened
};

}  // namespace citywalk
