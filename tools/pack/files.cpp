#include "files.hpp"

#include <openssl/evp.h>

#include <boost/json.hpp>

#include "backend/json_file.hpp"

namespace citywalk::pack {

std::string Read(const std::filesystem::path& file) {
  return file.extension() == ".json" ? serialize(backend::ReadJsonFile(file)) : ReadFile(file);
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
