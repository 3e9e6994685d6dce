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

  // Pictures come scaled when the address asks for it; a range ("bytes=100-") gives a part.
  std::optional<Reply> Find(const Target& target, const std::string& range);

 private:
  std::optional<std::filesystem::path> place(const Target& target) const;

  std::vector<std::filesystem::path> folders_;
  std::map<std::string, std::string> scaled_;  // by path and query
};

}  // namespace citywalk::backend
