#pragma once
#include "framework/kernel/delegates.hpp"

namespace citywalk {

enum class BusyType { Book, StartJoureny, Map, EnterAR, None };

// Counts what the app is busy with; the indicator shows while the count is above zero. The optional arguments
// are the seconds until it shows or hides, and a BusyType for its label. BusyType::Map is one state, which
// the download of an area begins and the finished map ends: it counts once, however often it is raised or
// lowered.
class HttpBusyness {
 public:
  static HttpBusyness& GetInstance();

  void BusynessCountIncrement(const Args& args = {});
  void BusynessCountDescending(const Args& args = {});
  int BusynessCount() const { return count_; }
  bool MayLast() const { return lasting_ > 0; }  // someone raised it at once, which is for long work
  bool LoadsMap() const { return map_; }
  void GiveUp();  // what has raised it so far counts no more, and its end changes nothing

  using Notifiler = NotifierParamsObject;
  Notifiler onBusynessStart, onBusynessEnd;

 private:
  friend class BusyHold;
  static bool Lasting(const Args& args) { return !args.Empty() && args.Get<float>(0) <= 0; }
  void raise(const Args& args);
  void lower(const Args& args, bool lasting);
  void end(const Args& args);

  int count_ = 0, lasting_ = 0;
  int given_up_ = 0;  // times
  bool map_ = false;
};

// One raise of the counter, lowered by its holder: on request, else when it goes.
class BusyHold {
 public:
  explicit BusyHold(const Args& args = {}) : lasting_(HttpBusyness::Lasting(args)) { busy_.raise(args); }
  BusyHold(const BusyHold&) = delete;
  BusyHold& operator=(const BusyHold&) = delete;
  ~BusyHold() {
    if (since_ == busy_.given_up_) busy_.lower({0}, lasting_);
  }

 private:
  HttpBusyness& busy_ = HttpBusyness::GetInstance();
  bool lasting_;
  int since_ = busy_.given_up_;
};

}  // namespace citywalk
