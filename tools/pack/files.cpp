#include "files.hpp"

#include <openssl/evp.h>

#include <boost/json.hpp>
#include <regex>

#include "backend/json_file.hpp"

namespace citywalk::pack {
namespace {

// Some editors put a mark before UTF-8.
std::string WithPlainCommas(const std::string& words) {
  return std::regex_replace(words, std::regex("^\xEF\xBB\xBF|\\s*(,|，|\n|$)\\s*"), ",");
}

}  // namespace

std::string Read(const std::filesystem::path& file) {
  if (file.extension() == ".json") return serialize(backend::ReadJsonFile(file));
  return file.stem() == "SensitiveWords1" ? WithPlainCommas(ReadFile(file)) : ReadFile(file);
}

void Write(const std::filesystem::path& file, std::string_view bytes) {
  create_directories(file.parent_path());
  WriteFile(file, bytes);
}

std::string Md5(std::string_view bytes) {
  unsigned char digest[16];
  EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
  std::string text;
  for (unsigned char byte : digest) text += fmt::format("{:02X}", byte);
  return text;
}

}  // namespace citywalk::pack
