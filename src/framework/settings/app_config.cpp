#include "framework/settings/app_config.hpp"

#include "framework/kernel/core_settings.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"

namespace citywalk {
namespace {
AppConfig config;
}

const AppConfig& Config() { return config; }

void ReadConfig(const std::filesystem::path& file) {
  Guard("the app's settings file", [&] {
    auto read = FromJson<AppConfig>(ReadFile(file));
    if (!read) throw std::runtime_error("not readable");
    config = std::move(*read);
    for (auto& [name, on] : config.Switches)
      if (!CoreSettings::Set(name, on)) LogError("settings.json: no switch is called {}", name);
  });
}

}  // namespace citywalk
