#pragma once
#include "app/points/layers/data_point.hpp"
#include "app/points/windows/virtual_arrive_btn.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

// A small window that tells what a point of the map is. `InstructionPop` makes one of each kind and fills it
// again for every point.
class PoiBaseView : public BaseComponent {
 public:
  virtual void Init();                        // once, before the first record
  void SetData(const Args& record) override;  // fills and shows it; a record of another kind hides it
  void Close();
  bool IsThere() const;             // the visitor, at the point, or last by its button
  void Arrive();                    // at the point, as if on foot
  citywalk::PlaceType PlaceType{};  // what the record is
  bool NoneClick = false;           // a tap on the window opens no page

 protected:
  // False for a record of another kind. Pictures that arrive later belong to `shown`.
  virtual bool fill(const Args& record, Scope& shown) = 0;
  virtual void onClose() {}
  void onClick(const Ref<Node>& control, Callback<> action);

  // What the buttons are about
  struct Target {
    const PointBaseDto* Point = nullptr;
    std::string Name;
    int Id = 0;
    bool Virtual = false;  // never reached on foot
    bool Done = false;
    std::string Again = {};  // what the button says that opens what it holds once more; empty: none
  };
  void aim(const Target& target);  // shows those that make sense
  void showButton(const Ref<Node>& button, bool shown);

 private:
  void walkThere();
  void openAgain();

  Ref<Node> close, buttons, dirBtn, backBtn, virtualGpsBtn;
  Ref<VirtualArriveBtn> virtualArriveBtn;
  FIELDS(PoiBaseView, BaseComponent, close, buttons, dirBtn, backBtn, virtualGpsBtn, virtualArriveBtn)

  std::string place_, name_;
  int id_ = 0;
  int arrived_ = -1;  // at that one
  Scope shown_{*this};
};

}  // namespace citywalk
