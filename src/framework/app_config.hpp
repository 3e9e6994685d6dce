#pragma once
#include <boost/describe.hpp>
#include <filesystem>
#include <string>

namespace citywalk {

// What differs between deployments and must not stand in the code. Read once from `settings.json`.
struct AppConfig {
  std::string Version = "1.0.0";  // of the app

  // The same StrKey must read what it wrote; salt and vector are 16 bytes in Base64
  struct KeyTexts {
    std::string StrKey, Salt, Iv, SampleKey;
  };
  // Customer service and pages outside the app
  struct Contacts {
    std::string TamberlinPhoneNumber, TextMessageUrl, DownloadURL;
  };

  KeyTexts Keys;
  Contacts Contact;
};
BOOST_DESCRIBE_STRUCT(AppConfig::KeyTexts, (), (StrKey, Salt, Iv, SampleKey))
BOOST_DESCRIBE_STRUCT(AppConfig::Contacts, (), (TamberlinPhoneNumber, TextMessageUrl, DownloadURL))
BOOST_DESCRIBE_STRUCT(AppConfig, (), (Version, Keys, Contact))

const AppConfig& Config();
void ReadConfig(const std::filesystem::path& file);

}  // namespace citywalk
