#pragma once
#include <boost/json.hpp>
#include <filesystem>
#include <map>
#include <set>
#include <string>

namespace citywalk::backend {
namespace json = boost::json;

// JSON files: what the back end knows (edited by people) and what requests have made of it (kept apart).
class Store {
 public:
  Store(std::filesystem::path data, std::filesystem::path state);

  bool Has(std::string_view name) const;
  // As it stands in its file at this moment.
  const json::value& Data(std::string_view name);
  // An owner's copy, which begins as the data; {} when there are none.
  json::value& Copy(std::string_view owner, std::string_view name);

  std::set<std::string, std::less<>> Read;  // names of what an answer is made of
  // Why that can't be, for those who write the data
  std::string Slip() const;

  // What happened to the copies since the last of these calls
  void Keep();
  void Undo();

  void Remove(std::string_view owner);

 private:
  struct Document {
    json::value value;
    std::string text;  // as it is on the disk
    std::filesystem::file_time_type time;
  };
  std::filesystem::path fileOf(const std::filesystem::path& folder, std::string_view name) const;

  std::filesystem::path data_, state_;
  std::map<std::filesystem::path, Document> documents_;
  std::set<std::filesystem::path> in_use_;  // copies handed out since the last Keep
};

}  // namespace citywalk::backend
