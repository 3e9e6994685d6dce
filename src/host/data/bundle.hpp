#pragma once
#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

struct zip;

namespace citywalk {

// What an asset is, told by its file's ending.
enum class AssetKind { Picture, Sound, Video, Text, Xml, Mesh };

// Names the bundle, and the asset where one is damaged.
struct BundleError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Named assets in one zip file. Names have no ending ("star", "ModelConfigData/Figures"). Workers may load
// too.
class Bundle {
 public:
  static std::shared_ptr<const Bundle> Open(const std::filesystem::path& file);
  static std::shared_ptr<const Bundle> Read(std::string bytes, std::string name);
  ~Bundle();

  const std::string& Name() const { return name_; }
  bool Has(AssetKind kind, const std::string& name) const;
  // In order of their names, numbers by value.
  std::vector<std::string> Names(AssetKind kind) const;
  // The names of the pieces that a picture is cut into ("2/1", "2/2", …).
  std::vector<std::string> Pieces(const std::string& picture) const;
  // Nothing when there is no such asset; a damaged one is an error.
  std::optional<std::string> Load(AssetKind kind, const std::string& name) const;

 private:
  struct NumbersByValue {
    bool operator()(const std::string& a, const std::string& b) const;
  };
  Bundle(std::string name, zip* file);
  void list();

  std::string name_, bytes_;
  zip* zip_;
  mutable std::mutex reading_;
  std::array<std::map<std::string, std::uint64_t, NumbersByValue>, 6> assets_;  // by kind: name and place
};

}  // namespace citywalk
