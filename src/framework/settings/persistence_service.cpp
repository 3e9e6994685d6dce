#include "framework/settings/persistence_service.hpp"

#include "framework/kernel/core_settings.hpp"
#include "framework/settings/encrypt_helper.hpp"
#include "host/base/log.hpp"
#include "host/host.hpp"

namespace citywalk {

HOST_COMPONENT(PersistenceService);

std::string PersistenceService::keyOf(const std::string& name) {
  return fmt::format("{}/UserData{}/{}.json", host().DataFolder.string(), CoreSettings::ReMultUser, name);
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
