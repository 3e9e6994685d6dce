#pragma once
#include <optional>

#include "host/base/files.hpp"

namespace citywalk {

// Ciphers, digests and encodings. What can't be read (no hex, a wrong key, damaged data) throws.
class EncryptHelper {
 public:
  // Texts: AES in ECB mode with the key's own bytes (16, 24 or 32), as upper-case hex or Base64
  static std::string AESEncrypt(std::string_view encryptStr, std::string_view key);
  static std::string AESDecrypt(std::string_view decryptStr, std::string_view key);
  static std::string AesEncryptByBase64(std::string_view encryptStr, std::string_view key);
  static std::string AesDecryptByBase64(std::string_view decryptStr, std::string_view key);
  // The same under the settings key; nothing for an empty text
  static std::optional<std::string> AESEccryptStr(std::string_view encryptStr);
  static std::optional<std::string> AESDecryptStr(std::string_view decryptStr);

  // Bytes: AES-256 in CBC mode with a key derived from a password, by default the settings key
  static Bytes AESEncrypt(std::span<const std::uint8_t> encryptByte, std::string_view key);
  static Bytes AESDecrypt(std::span<const std::uint8_t> decryptByte, std::string_view key);
  static Bytes AESEncryptByte(std::span<const std::uint8_t> encryptByte);
  static Bytes AESDecryptByte(std::span<const std::uint8_t> decryptByte);

  // Files, in place. Failures are logged and leave the file as it was
  static void AESFileEncrypt(const std::filesystem::path& path, std::string_view key);
  static void AESFileEncrypt(const std::filesystem::path& path);
  static void AESFileDecrypt(const std::filesystem::path& path, std::string_view encrptyKey);
  static void AESFileDecrypt(const std::filesystem::path& path);
  static std::optional<Bytes> AESFileByteDecrypt(const std::filesystem::path& path,
                                                 std::string_view encrptyKey);
  static std::optional<Bytes> AESFileByteDecrypt(const std::filesystem::path& path);

  // Digests as hex: lower case, but a file's in upper case
  static std::string MD5(std::string_view str);
  static std::string MD5File(const std::filesystem::path& fileName);
  static std::string FormatMD5(std::span<const std::uint8_t> data);
  static std::string Sha1(std::string_view str);

  // Encodings
  static std::string Base64Encode(std::string_view message);
  static std::string Base64Decode(std::string_view message);
  static std::string byteToHexStr(std::span<const std::uint8_t> bytes);  // upper case
  static Bytes strToToHexByte(std::string_view hexString);               // spaces and either case allowed
  static std::string HexString2BinString(std::string_view hexString);    // four binary digits for each

  static void Test();
};

}  // namespace citywalk
