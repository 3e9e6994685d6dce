#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <vector>

#include "backend/query.hpp"
#include "backend/reply.hpp"

namespace citywalk::backend {

// What the resource server, the asset server and the web pages hold.
class Files {
 public:
  explicit Files(std::vector<std::filesystem::path> folders) : folders_(std::move(folders)) {}

  // Pictures are to be scaled when the address asks for it. A range ("bytes=100-") gives a part.
  std::optional<Reply> Find(const Target& target, const std::string& range) const;
  // Of a picture, for the app to compare with what its camera sees; empty when there is none.
  const std::string& ViewCode(const std::string& picture);

 private:
  std::optional<std::filesystem::path> place(const Target& target) const;

  std::vector<std::filesystem::path> folders_;
  // With the time of the photo, which takes long to unpack
  std::map<std::string, std::pair<std::filesystem::file_time_type, std::string>> view_codes_;
};

}  // namespace citywalk::backend
