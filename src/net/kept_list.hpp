#pragma once
#include "net/ask_list.hpp"

namespace citywalk {

// A list that is asked for once. What comes after it was forgotten is for whoever asked, but isn't kept.
template <class Record>
class KeptList {
 public:
  Task<SharedList<Record>> Get(std::string path, bool anew = false) {
    if (*kept_ && std::exchange(old_, false)) ask(kept_, path, true);  // nobody waits for it
    return ask(kept_, std::move(path), anew);
  }
  void Forget() { kept_ = std::make_shared<SharedList<Record>>(); }
  void MarkOld() { old_ = true; }  // whoever asks next has it renewed; it counts until there is a newer one

 private:
  using Kept = std::shared_ptr<SharedList<Record>>;
  static Task<SharedList<Record>> ask(Kept kept, std::string path, bool anew) {
    if (anew || !*kept)
      if (auto list = co_await AskList<Record>(std::move(path), {.Kept = true})) *kept = std::move(list);
    co_return *kept;
  }

  Kept kept_ = std::make_shared<SharedList<Record>>();
  bool old_ = false;
};

}  // namespace citywalk
