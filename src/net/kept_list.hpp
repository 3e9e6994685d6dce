#pragma once
#include "net/ask_list.hpp"

namespace citywalk {

// A list that is asked for once. What comes after it was forgotten is for whoever asked, but isn't kept.
template <class Record>
class KeptList {
 public:
  Task<SharedList<Record>> Get(std::string path, bool anew = false) {
    return ask(kept_, std::move(path), anew);
  }
  void Forget() { kept_ = std::make_shared<SharedList<Record>>(); }

 private:
  using Kept = std::shared_ptr<SharedList<Record>>;
  static Task<SharedList<Record>> ask(Kept kept, std::string path, bool anew) {
    if (anew || !*kept)
      if (auto list = co_await AskList<Record>(std::move(path))) *kept = std::move(list);
    co_return *kept;
  }

  Kept kept_ = std::make_shared<SharedList<Record>>();
};

}  // namespace citywalk
