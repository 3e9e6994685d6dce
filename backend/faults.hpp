#pragma once
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace citywalk::backend {

// What can go wrong with a request, for trying it out.
struct Fault {
  enum class Kind { Refuse, Error, Drop, Away, Cut, Junk, Null, Empty, Slow, Set, Wild };
  Kind What;
  double Seconds = 0;  // of Slow
  int Seed = 0;        // of Wild
  std::string Fields;  // of Set: an object whose values take the place of the answer's own
};

// Orders to misbehave. Tests, journeys and the stand-alone program give them as the same texts:
//   PATH KIND [SECONDS of slow, FIELDS of set, or SEED of wild] [TIMES]
// PATH begins the request's, or is "socket" or "*"; FIELDS is JSON without blanks, {"stop_taking":1}
//   clear
class Faults {
 public:
  void Order(std::string_view text);  // throws when it can't be read
  // Those that still stand, as texts, so that they can go over to another process.
  std::vector<std::string> Orders() const;

  // The fault that the next request to this path meets; the latest order that fits counts.
  std::optional<Fault> Take(std::string_view path);
  // The same for faults that only a client can make: the request shall not even arrive.
  bool TakeAway(std::string_view path);
  // Every path that was asked for so far, "socket" among them.
  const std::set<std::string, std::less<>>& Asked() const { return asked_; }
  const std::set<std::string, std::less<>>& Met() const { return met_; }  // where there was a fault

 private:
  struct Standing {
    std::string path;
    Fault fault;
    int times;  // 0: until cleared
  };
  Standing* find(std::string_view path);
  Fault use(Standing& order, std::string_view path);
  std::vector<Standing> orders_;  // the latest last
  std::set<std::string, std::less<>> asked_, met_;
};

}  // namespace citywalk::backend
