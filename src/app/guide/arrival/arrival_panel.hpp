#pragma once
#include "app/guide/arrival/arrival.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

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
  Ref<Node> closeBtn;
  FIELDS(ArrivalPanel, BaseComponent, title, intro, detailImage, closeBtn)

 private:
  Arrival arrival_;
  int line_ = 0;  // on which it was opened
};

}  // namespace citywalk
