#pragma once
#include <filesystem>
#include <future>
#include <map>
#include <string>

namespace citywalk::pack {

// A file's content that may still be in the making.
using Content = std::shared_future<std::string>;

Content Ready(std::string bytes);

// Turns SVG into PNG, several pictures at once. What was drawn before is kept in a folder and read from
// there.
class Drawing {
 public:
  explicit Drawing(std::filesystem::path kept) : kept_(std::move(kept)) {}
  // Pixel size is the SVG's own. `file`: whose text it is, for whoever has to mend it
  Content Draw(const std::filesystem::path& file, std::string svg, bool few_colors = false);

 private:
  std::filesystem::path kept_;
  std::map<std::string, Content> drawn_;
};

}  // namespace citywalk::pack
