#include "framework/settings/encrypt_helper.hpp"

#include <openssl/evp.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <memory>

#include "framework/settings/app_config.hpp"
#include "host/base/log.hpp"

namespace citywalk {
namespace {

using View = std::span<const std::uint8_t>;

constexpr std::string_view kFileMark =
    "\x8E"
    "cwaes1\n";

std::string SettingsKey() { return EncryptHelper::MD5(Config().Keys.StrKey); }

// Logs the mistake of a caller that has nothing to encrypt or decrypt.
bool Missing(bool empty) {
  if (empty) LogError("密文不得为空");
  return empty;
}

std::string Hex(View bytes, const char* digits) {
  std::string text;
  text.reserve(bytes.size() * 2);
  for (auto byte : bytes) (text += digits[byte >> 4]) += digits[byte & 15];
  return text;
}

int HexDigit(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  if (digit >= 'a' && digit <= 'f') return digit - 'a' + 10;
  if (digit >= 'A' && digit <= 'F') return digit - 'A' + 10;
  throw std::invalid_argument("not a hex digit");
}

Bytes Digest(const EVP_MD* kind, View data) {
  Bytes digest(static_cast<size_t>(EVP_MD_get_size(kind)));
  if (!EVP_Digest(data.data(), data.size(), digest.data(), nullptr, kind, nullptr))
    throw std::runtime_error("the digest failed");
  return digest;
}

Bytes FileDigest(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file || std::filesystem::is_directory(path)) throw std::runtime_error("can't open " + path.string());
  std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> run(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
  EVP_DigestInit_ex(run.get(), EVP_md5(), nullptr);
  std::array<char, 65536> block;
  do {
    file.read(block.data(), block.size());
    EVP_DigestUpdate(run.get(), block.data(), static_cast<size_t>(file.gcount()));
  } while (file);
  if (file.bad()) throw std::runtime_error("can't read " + path.string());
  Bytes digest(16);
  EVP_DigestFinal_ex(run.get(), digest.data(), nullptr);
  return digest;
}

enum class Direction { Decrypt, Encrypt };

Bytes Run(const EVP_CIPHER* cipher, Direction direction, View data, View key, View iv = {}) {
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> run(EVP_CIPHER_CTX_new(),
                                                                      &EVP_CIPHER_CTX_free);
  Bytes output(data.size() + 16);
  int size = 0, rest = 0;
  bool done =
      EVP_CipherInit_ex(run.get(), cipher, nullptr, key.data(), iv.data(), static_cast<int>(direction)) &&
      EVP_CipherUpdate(run.get(), output.data(), &size, data.data(), static_cast<int>(data.size())) &&
      EVP_CipherFinal_ex(run.get(), output.data() + size, &rest);
  if (!done) throw std::runtime_error("AES: a wrong key or damaged data");
  output.resize(static_cast<size_t>(size + rest));
  return output;
}

Bytes TextCipher(Direction direction, View data, std::string_view key) {
  const EVP_CIPHER* cipher = key.size() == 16   ? EVP_aes_128_ecb()
                             : key.size() == 24 ? EVP_aes_192_ecb()
                             : key.size() == 32 ? EVP_aes_256_ecb()
                                                : nullptr;
  if (!cipher) throw std::invalid_argument("AES: a key has 16, 24 or 32 bytes");
  return Run(cipher, direction, data, AsBytes(key));
}

Bytes FromBase64(std::string_view text) {
  size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  auto digit = [](unsigned char c) { return std::isalnum(c) || c == '+' || c == '/'; };
  if (text.size() % 4 || !std::all_of(text.begin(), text.end() - static_cast<long>(padding), digit))
    throw std::invalid_argument("not Base64");
  Bytes bytes(text.size() / 4 * 3);
  EVP_DecodeBlock(bytes.data(), AsBytes(text).data(), static_cast<int>(text.size()));
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string ToBase64(View bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  // The library ends it with a zero, where a string has one anyway.
  EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                  static_cast<int>(bytes.size()));
  return text;
}

// 100 rounds of SHA-1 over password and salt give 20 bytes, a numbered further round the other 12.
struct DerivedKey {
  explicit DerivedKey(std::string_view password) {
    Bytes hash(password.begin(), password.end());
    Bytes salt = FromBase64(Config().Keys.Salt);
    hash.insert(hash.end(), salt.begin(), salt.end());
    for (int i = 0; i < 99; ++i) hash = Digest(EVP_sha1(), hash);
    Bytes first = Digest(EVP_sha1(), hash);
    hash.insert(hash.begin(), '1');
    Bytes second = Digest(EVP_sha1(), hash);
    std::copy(first.begin(), first.end(), Value.begin());
    std::copy_n(second.begin(), 12, Value.begin() + 20);
  }
  ~DerivedKey() { OPENSSL_cleanse(Value.data(), Value.size()); }
  std::array<std::uint8_t, 32> Value;
};

Bytes ByteCipher(Direction direction, View data, std::string_view password) {
  if (data.empty())
    throw std::invalid_argument(direction == Direction::Encrypt ? "明文不得为空" : "密文不得为空");
  if (password.empty()) throw std::invalid_argument("密钥不得为空");
  Bytes iv = FromBase64(Config().Keys.Iv);
  if (iv.size() != 16) throw std::invalid_argument("AES: the initialisation vector has 16 bytes");
  return Run(EVP_aes_256_cbc(), direction, data, DerivedKey(password).Value, iv);
}

}  // namespace

std::string EncryptHelper::AESEncrypt(std::string_view encryptStr, std::string_view key) {
  return byteToHexStr(TextCipher(Direction::Encrypt, AsBytes(encryptStr), key));
}

std::string EncryptHelper::AESDecrypt(std::string_view decryptStr, std::string_view key) {
  return std::string(AsText(TextCipher(Direction::Decrypt, strToToHexByte(decryptStr), key)));
}

std::string EncryptHelper::AesEncryptByBase64(std::string_view encryptStr, std::string_view key) {
  return ToBase64(TextCipher(Direction::Encrypt, AsBytes(encryptStr), key));
}

std::string EncryptHelper::AesDecryptByBase64(std::string_view decryptStr, std::string_view key) {
  return std::string(AsText(TextCipher(Direction::Decrypt, FromBase64(decryptStr), key)));
}

std::optional<std::string> EncryptHelper::AESEccryptStr(std::string_view encryptStr) {
  if (Missing(encryptStr.empty())) return std::nullopt;
  return AESEncrypt(encryptStr, SettingsKey());
}

std::optional<std::string> EncryptHelper::AESDecryptStr(std::string_view decryptStr) {
  if (Missing(decryptStr.empty())) return std::nullopt;
  return AESDecrypt(decryptStr, SettingsKey());
}

Bytes EncryptHelper::AESEncrypt(View encryptByte, std::string_view key) {
  return ByteCipher(Direction::Encrypt, encryptByte, key);
}

Bytes EncryptHelper::AESDecrypt(View decryptByte, std::string_view key) {
  return ByteCipher(Direction::Decrypt, decryptByte, key);
}

Bytes EncryptHelper::AESEncryptByte(View encryptByte) {
  Missing(encryptByte.empty());
  return AESEncrypt(encryptByte, SettingsKey());
}

Bytes EncryptHelper::AESDecryptByte(View decryptByte) {
  Missing(decryptByte.empty());
  return AESDecrypt(decryptByte, SettingsKey());
}

void EncryptHelper::AESFileEncrypt(const std::filesystem::path& path, std::string_view key) {
  Guard("AESFileEncrypt", [&] {
    if (!std::filesystem::exists(path)) return;
    std::string content = ReadFile(path);
    if (content.starts_with(kFileMark)) return;
    WriteFile(path, std::string(kFileMark).append(AsText(AESEncrypt(AsBytes(content), key))));
  });
}

void EncryptHelper::AESFileEncrypt(const std::filesystem::path& path) {
  if (!Missing(path.empty())) AESFileEncrypt(path, SettingsKey());
}

void EncryptHelper::AESFileDecrypt(const std::filesystem::path& path, std::string_view encrptyKey) {
  if (auto content = AESFileByteDecrypt(path, encrptyKey))
    Guard("AESFileDecrypt", [&] { WriteFile(path, AsText(*content)); });
}

void EncryptHelper::AESFileDecrypt(const std::filesystem::path& path) {
  if (!Missing(path.empty())) AESFileDecrypt(path, SettingsKey());
}

std::optional<Bytes> EncryptHelper::AESFileByteDecrypt(const std::filesystem::path& path,
                                                       std::string_view encrptyKey) {
  std::optional<Bytes> plain;
  Guard("AESFileDecrypt", [&] {
    if (!std::filesystem::exists(path)) return;
    std::string content = ReadFile(path);
    if (content.starts_with(kFileMark))
      plain = AESDecrypt(AsBytes(content).subspan(kFileMark.size()), encrptyKey);
  });
  return plain;
}

std::optional<Bytes> EncryptHelper::AESFileByteDecrypt(const std::filesystem::path& path) {
  if (Missing(path.empty())) return std::nullopt;
  return AESFileByteDecrypt(path, SettingsKey());
}

std::string EncryptHelper::MD5(std::string_view str) { return FormatMD5(Digest(EVP_md5(), AsBytes(str))); }

std::string EncryptHelper::MD5File(const std::filesystem::path& fileName) {
  try {
    return byteToHexStr(FileDigest(fileName));
  } catch (const std::exception& e) {
    throw std::runtime_error(std::string("GetMD5HashFromFile() fail,error:") + e.what());
  }
}

std::string EncryptHelper::FormatMD5(View data) { return Hex(data, "0123456789abcdef"); }

std::string EncryptHelper::Sha1(std::string_view str) { return FormatMD5(Digest(EVP_sha1(), AsBytes(str))); }

std::string EncryptHelper::Base64Encode(std::string_view message) { return ToBase64(AsBytes(message)); }

std::string EncryptHelper::Base64Decode(std::string_view message) {
  return std::string(AsText(FromBase64(message)));
}

std::string EncryptHelper::byteToHexStr(View bytes) { return Hex(bytes, "0123456789ABCDEF"); }

Bytes EncryptHelper::strToToHexByte(std::string_view hexString) {
  std::string digits(hexString);
  std::erase(digits, ' ');
  if (digits.size() % 2) throw std::invalid_argument("an odd number of hex digits");
  Bytes bytes(digits.size() / 2);
  for (size_t i = 0; i < bytes.size(); ++i)
    bytes[i] = static_cast<std::uint8_t>(HexDigit(digits[2 * i]) << 4 | HexDigit(digits[2 * i + 1]));
  return bytes;
}

std::string EncryptHelper::HexString2BinString(std::string_view hexString) {
  std::string text;
  for (char digit : hexString) text += fmt::format("{:04b}", HexDigit(digit));
  return text;
}

void EncryptHelper::Test() {
  std::string plain = "漫步古城 citywalk", key = Config().Keys.SampleKey;
  std::string encrypted = AESEncrypt(plain, key);
  LogInfo(
      "==============  256位AES加密  "
      "============\n\n加密前的字符串：{}\n加密后的字符串：{}\n解密后的字符串：{}",
      plain, encrypted, AESDecrypt(encrypted, key));
}

}  // namespace citywalk
