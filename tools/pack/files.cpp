#include "files.hpp"

#include <openssl/evp.h>

#include <fstream>
#include <stdexcept>

namespace citywalk::pack {

std::string Read(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::string bytes(std::istreambuf_iterator<char>(in), {});
  if (!in) throw std::runtime_error("can't read " + file.string());
  return bytes;
}

void Write(const std::filesystem::path& file, std::string_view bytes) {
  create_directories(file.parent_path());
  std::ofstream out(file, std::ios::binary);
  out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  if (!out.flush()) throw std::runtime_error("can't write " + file.string());
}

std::string Md5(std::string_view bytes) {
  unsigned char digest[16];
  EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
  std::string text;
  for (unsigned char byte : digest) text += fmt::format("{:02X}", byte);
  return text;
}

}  // namespace citywalk::pack
