#include "host/data/preferences.hpp"

#include <boost/json.hpp>

#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace json = boost::json;

Preferences::Preferences(std::filesystem::path file) : file_(std::move(file)) {
  Guard("the preferences are damaged and start empty", [&] {
    if (std::filesystem::exists(file_)) read();
  });
}

std::string Preferences::Get(std::string_view key) const {
  auto found = texts_.find(key);
  return found == texts_.end() ? "" : found->second;
}

std::vector<std::string> Preferences::Keys() const {
  std::vector<std::string> keys;
  for (auto& [key, text] : texts_) keys.push_back(key);
  return keys;
}

void Preferences::Set(std::string_view key, std::string_view text) {
  auto [place, added] = texts_.try_emplace(std::string(key), text);
  if (!added && place->second == text) return;
  place->second = text;
  write();
}

void Preferences::Delete(std::string_view key) {
  auto found = texts_.find(key);
  if (found == texts_.end()) return;
  texts_.erase(found);
  write();
}

void Preferences::Clear() {
  texts_.clear();
  write();
}

void Preferences::read() {
  json::value stored = json::parse(ReadFile(file_), {}, {.allow_invalid_utf8 = true});  // keys may hold paths
  decltype(texts_) texts;
  for (auto& [key, text] : stored.as_object()) texts.emplace(key, text.as_string());
  texts_ = std::move(texts);
}

// Of several failures the first is told, once there is somebody to tell it.
void Preferences::write() const {
  if (file_.empty()) return;
  static bool told = false;
  bool stored = false;
  Guard("the preferences could not be stored", [&] {
    std::filesystem::create_directories(file_.parent_path());
    WriteFile(file_, json::serialize(json::value_from(texts_)));
    stored = true;
  });
  if (stored || told) {
    told = !stored;
  } else if (auto& notice = host().Device.onNotice; !notice.Empty()) {
    told = true;
    notice("设置没能保存到手机，请检查存储空间");
  }
}

}  // namespace citywalk
