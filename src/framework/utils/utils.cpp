#include "framework/utils/utils.hpp"

#include <ifaddrs.h>
#include <net/if.h>
#include <netpacket/packet.h>

#include "framework/kernel/area.hpp"
#include "framework/kernel/core_settings.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "host/base/log.hpp"
#include "host/base/utf16.hpp"
#include "host/data/fields.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"
#include "host/media/playback.hpp"

namespace citywalk {

void Utils::SetNodeActive(Node* node, bool active) {
  if (!node) return;
  if (CoreSettings::DebugActive) LogInfo("{} active {} at {:.2f}", node->Name(), active, host().Clock.Now());
  node->SetActive(active);
}

void Utils::DestroyNode(Node* node) {
  if (node) node->Destroy();
}

void Utils::ViewToDict(Views& views, const Node& transform) {
  for (auto& child : transform.Children()) views[child->Name()] = *child;
}

void Utils::ViewShow(const Views& views, std::string_view name) {
  for (auto& [key, view] : views) SetNodeActive(view, key == name);
}

// Pictures go with their last user.
void Utils::ResourcesUnloadUnusedAssets() { CoreSettings::RemoveMemMapTime = 0; }

void Utils::SetAudioClip(SoundSource* channel, std::shared_ptr<const Media> clip) {
  if (!channel) return;
  if (CoreSettings::DebugActive)
    LogInfo("{} plays {}", channel->node().Name(), clip ? clip->Name() : "nothing");
  channel->SetMedia(std::move(clip));
}

// Eleven digits: 1, then 3 to 9.
bool Utils::IsMobilePhone(std::string_view text) {
  auto digit = [](char c) { return c >= '0' && c <= '9'; };
  return text.size() == 11 && std::ranges::all_of(text, digit) && text[0] == '1' && text[1] >= '3';
}

int Utils::Clamp(int v, int min, int max) { return v < min ? min : v > max ? max : v; }

std::string Utils::MoreNumber(int number) {
  if (number < 100) return std::to_string(number);
  if (number < 10'000) return fmt::format("{}+", number / 100 * 100);
  if (number < 100'000) return fmt::format("{}+", number / 10'000 * 10'000);
  return fmt::format("{}w+", number / 10'000);
}

std::string Utils::GetStarNo(std::string_view no, int starLength, int topNum, int bottomNum) {
  int length = Utf16Length(no);
  if (length <= starLength) return std::string(no);
  return fmt::format("{}{:*>{}}{}", Utf16Cut(no, topNum), "", length - starLength,
                     Utf16Part(no, length - bottomNum, bottomNum));
}

std::string Utils::PixToOne(std::string_view text, float w, float h) {
  size_t comma = std::min(text.find(','), text.size());
  auto x = ParseWhole(text.substr(0, comma)), y = ParseWhole(text.substr(std::min(comma + 1, text.size())));
  if (!x || !y) throw std::invalid_argument("not a place in pixels: " + std::string(text));
  return fmt::format("{:.7g},{:.7g}", static_cast<float>(*x) / w, 1 - static_cast<float>(*y) / h);
}

std::string Utils::Encrypt(std::string_view sText, bool uppercase) {
  std::string digest = EncryptHelper::MD5(sText);
  if (uppercase)
    for (char& digit : digest) digit = static_cast<char>(std::toupper(digit));
  return digest;
}

std::string Utils::Encrypt(std::span<const std::uint8_t> bytes) { return Encrypt(AsText(bytes)); }

std::string Utils::ConvertHexStrToBinaryStr(std::string_view text) {
  return EncryptHelper::HexString2BinString(text);
}

int Utils::GetFloorOrderByCityScenis(const CityScenicsDto& area) {
  for (auto& floor : area.floor_infos)
    if (floor.floor_order == area.floor_order) return area.floor_order;
  return 0;
}

int Utils::GetFloorOrderByFloorId(const CityScenicsDto& area, int floorId) {
  for (auto& floor : area.floor_infos)
    if (floor.floor_id == floorId) return floor.floor_order;
  return 0;
}

int Utils::GetIndexByCityScenics(const CityScenicsDto& area) {
  for (size_t i = 0; i < area.floor_infos.size(); ++i)
    if (area.floor_infos[i].floor_order == area.floor_order) return static_cast<int>(i);
  return 0;
}

bool Utils::IsInFloorOrderByFloorId(int floorId, const CityScenicsDto& area) {
  return GetFloorOrderByFloorId(area, floorId) == area.floor_order;
}

std::string Utils::GetFloorStr(int v) {
  return v < 10'000'000 ? fmt::format("b{}", 100 - v / 100'000) : fmt::format("f{}", v / 100'000 - 100);
}

std::string Utils::GetFxName() {
  auto current = area().Current();
  int id = current ? current->id : 0;
  std::string floor = GetFloorStr(id + area().FloorId() * 100'000 + 10'000'000);
  return fmt::format("{0}/{1}/area_{0}_{1}_fx", id, floor);
}

std::string Utils::AreaModels() {
  auto current = area().Current();
  if (!current || current->map_status != 0) return GetFxName();
  return fmt::format("area_{}_fx", current->id);
}

std::string Utils::GetApplicationVersion() { return Config().Version; }

std::string Utils::GetDeviceUid() { return host().Device.Id(); }

// Of the first interface that has one. The loopback's zeros are none: all machines would share them.
std::string Utils::GetMacAddress() {
  ifaddrs* interfaces = nullptr;
  if (getifaddrs(&interfaces)) return "";
  std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> end(interfaces, &freeifaddrs);
  for (auto* each = interfaces; each; each = each->ifa_next) {
    if (!each->ifa_addr || each->ifa_addr->sa_family != AF_PACKET || each->ifa_flags & IFF_LOOPBACK) continue;
    auto* link = reinterpret_cast<const sockaddr_ll*>(each->ifa_addr);
    if (link->sll_halen) return EncryptHelper::byteToHexStr({link->sll_addr, link->sll_halen});
  }
  return "";
}

}  // namespace citywalk
