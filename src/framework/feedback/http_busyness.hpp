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

  using Notifiler = NotifierParamsObject;
  Notifiler onBusynessStart, onBusynessEnd;

 private:
  friend class BusyHold;
  static bool Lasting(const Args& args) { return !args.Empty() && args.Get<float>(0) <= 0; }
  void raise(const Args& args);
  void lower(const Args& args, bool lasting);

  int count_ = 0, lasting_ = 0;
  bool map_ = false;
};

// One raise of the counter, lowered by its holder: on request, else when it goes.
class BusyHold {
 public:
  explicit BusyHold(const Args& args = {}) : lasting_(HttpBusyness::Lasting(args)) {
    HttpBusyness::GetInstance().raise(args);
  }
  BusyHold(const BusyHold&) = delete;
  BusyHold& operator=(const BusyHold&) = delete;
  ~BusyHold() { HttpBusyness::GetInstance().lower({0}, lasting_); }

 private:
  bool lasting_;
};

}  // namespace citywalk
