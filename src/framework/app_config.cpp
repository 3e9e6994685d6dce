/*
 * Keeps the app's settings. ReadConfig replaces them only after the whole file has been parsed, so
 * a read that throws changes nothing.
 */
#include "framework/app_config.hpp"

#include <boost/json.hpp>

#include "host/files.hpp"
#include "host/log.hpp"

namespace citywalk {
namespace {
AppConfig config;
}

const AppConfig& Config() { return config; }

void ReadConfig(const std::filesystem::path& file) {
  Guard("the app's settings file",
        [&] { config = boost::json::value_to<AppConfig>(boost::json::parse(ReadFile(file))); });
}

}  // namespace citywalk
