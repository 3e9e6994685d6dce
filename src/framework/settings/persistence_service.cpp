/*
 * Keeps records as encrypted JSON in the preferences, under keys such as
 * "app/UserData0/PatchData.json" for a ReMultUser of 0. The templates in the header reduce a class
 * to its bare name, and the private functions here build the key from it. Setup brings records
 * from older keys to this form, so it has to run before the first load.
 */
#include "framework/settings/persistence_service.hpp"

#include "framework/kernel/core_settings.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "host/base/log.hpp"
#include "host/host.hpp"

namespace citywalk {

HOST_COMPONENT(PersistenceService);

namespace {

constexpr std::string_view kFolder = "app";  // whatever folder the phone gives us

std::string UserFolder() { return fmt::format("/UserData{}/", CoreSettings::ReMultUser); }

}  // namespace

std::string PersistenceService::keyOf(const std::string& name) {
  return fmt::format("{}{}{}.json", kFolder, UserFolder(), name);
}

// Earlier versions had the data folder's path in the key, which some phones change. What stands under the
// present one is the newest.
void PersistenceService::Setup() {
  Preferences& preferences = host().Preferences();
  std::string present = host().DataFolder.string() + UserFolder();
  for (const std::string& old : preferences.Keys()) {
    size_t end = old.rfind(UserFolder());
    // Without the second test a key in the present form would map to itself and then be deleted
    // below.
    if (end == old.npos || old.starts_with(kFolder)) continue;
    std::string key = std::string(kFolder) + old.substr(end);
    // The order of the keys doesn't matter to the present folder's record: it overwrites what an
    // older one left, and Has keeps later ones out.
    if (old.starts_with(present) || !preferences.Has(key)) preferences.Set(key, preferences.Get(old));
    preferences.Delete(old);
  }
}

bool PersistenceService::stored(const std::string& name) const {
  return !host().Preferences().Get(keyOf(name)).empty();
}

std::optional<std::string> PersistenceService::read(const std::string& name) const {
  std::optional<std::string> json;
  Guard("a stored record can't be decrypted",
        [&] { json = EncryptHelper::AESDecryptStr(host().Preferences().Get(keyOf(name))); });
  return json;
}

void PersistenceService::write(const std::string& name, const std::string& json) {
  host().Preferences().Set(keyOf(name), *EncryptHelper::AESEccryptStr(json));
}

void PersistenceService::forget(const std::string& name) { host().Preferences().Delete(keyOf(name)); }

}  // namespace citywalk
