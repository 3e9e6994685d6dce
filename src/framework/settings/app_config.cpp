#include "framework/settings/app_config.hpp"

#include "framework/developer/debugger.hpp"
#include "framework/kernel/core_settings.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"

namespace citywalk {
namespace {
AppConfig config;

using Members = std::map<std::string, JsonValue>;

// People write this file, and a slip in a name would change nothing in silence.
void TellUnknown(const std::filesystem::path& file, const JsonValue& written, const JsonValue& known) {
  if (!written.Text().starts_with('{') || !known.Text().starts_with('{')) return;
  Members names = *known.As<Members>(), told = *written.As<Members>();
  for (auto& [name, value] : told) {
    if (!names.contains(name)) LogError("{}: nobody reads \"{}\"", file.string(), name);
    if (names.contains(name) && name != "Switches") TellUnknown(file, value, names[name]);
  }
}

}  // namespace

const AppConfig& Config() { return config; }

void ReadConfig(const std::filesystem::path& file) {
  Guard("the app's settings file", [&] {
    std::string text = ReadFile(file);
    auto read = FromJson<AppConfig>(text);
    if (!read) throw std::runtime_error(file.string() + ": a comma, a quote or a bracket is missing");
    TellUnknown(file, JsonValue(text.substr(std::min(text.find('{'), text.size()))),
                JsonValue::Of(AppConfig()));
    config = std::move(*read);
    auto& servers = config.Servers;
    for (auto* address :
         {&servers.MasterServerName, &servers.NewMasterServerName, &servers.NewDevelopServerName,
          &servers.NewLocalServerName, &servers.ConstUrl, &servers.AreaUrl})
      while (address->ends_with('/')) address->pop_back();
    for (auto& [name, on] : config.Switches) {
      if (!CoreSettings::Set(name, on)) LogError("settings.json: no switch is called {}", name);
      // Whoever asks for a developer's lines wants to read them.
      if (on && name.find("Debug") != std::string::npos) Debugger::EnableLog = true;
    }
  });
}

}  // namespace citywalk
