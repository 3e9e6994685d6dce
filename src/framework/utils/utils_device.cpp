#include <ifaddrs.h>
#include <net/if.h>
#include <netpacket/packet.h>

#include "framework/settings/encrypt_helper.hpp"
#include "framework/utils/utils.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {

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
