#include "framework/settings/encrypt_helper.hpp"

#include <gmock/gmock.h>

#include "../folder.hpp"
#include "framework/settings/app_config.hpp"
#include "host/base/log.hpp"

namespace citywalk {
namespace {

class EncryptHelperTest : public testing::Test {
 protected:
  void SetUp() override { ReadConfig(TEST_DATA "/settings.json"); }
};

const std::string kKey = "0123456789abcdef0123456789abcdef";
Bytes ToBytes(std::string_view text) { return {text.begin(), text.end()}; }

// Made by another implementation: these must stay readable.
TEST_F(EncryptHelperTest, StoredFormats) {
  std::string settings =
      "209ABD992ADDB93232A7D2F14E8D2431E88A11C7CEC374B1B01D3DC27B959F5BD977AA048D40367919F3B654A12C38A5";
  std::string plain = "{\"Shake\":true,\"UserName\":\"小明\"}";
  EXPECT_EQ(EncryptHelper::AESEccryptStr(plain), settings);
  EXPECT_EQ(EncryptHelper::AESDecryptStr(settings), plain);

  Bytes secret = EncryptHelper::AESEncrypt(AsBytes("hello, old town"), "password");
  EXPECT_EQ(EncryptHelper::FormatMD5(secret), "17c0fd3ceed52564077948e3bcdafc82");
  EXPECT_EQ(AsText(EncryptHelper::AESDecrypt(secret, "password")), "hello, old town");
}

TEST_F(EncryptHelperTest, TextsComeBack) {
  for (std::string text : {"a", "十六个字节的文字吗", "exactly 16 bytes"}) {
    for (size_t length : {16, 24, 32}) {
      std::string key = kKey.substr(0, length);
      EXPECT_EQ(EncryptHelper::AESDecrypt(EncryptHelper::AESEncrypt(text, key), key), text);
      EXPECT_EQ(EncryptHelper::AesDecryptByBase64(EncryptHelper::AesEncryptByBase64(text, key), key), text);
    }
    EXPECT_EQ(EncryptHelper::Base64Decode(EncryptHelper::Base64Encode(text)), text);
  }
  EXPECT_EQ(EncryptHelper::AESEncrypt("a", "0123456789abcdef"), "0950013D77ED2905CE50637ECA5442EE");
  EXPECT_EQ(EncryptHelper::AESDecrypt("0950013d 77ed2905 ce50637e ca5442ee", "0123456789abcdef"), "a");
  EXPECT_EQ(EncryptHelper::Base64Encode(""), "");
  EXPECT_EQ(EncryptHelper::Base64Decode(""), "");
}

TEST_F(EncryptHelperTest, WhatCannotBeReadThrows) {
  std::string good = EncryptHelper::AESEncrypt("secret", kKey);
  EXPECT_THROW(EncryptHelper::AESDecrypt(good, "fedcba9876543210fedcba9876543210"), std::exception);
  EXPECT_THROW(EncryptHelper::AESDecrypt(good.substr(2), kKey), std::exception);
  EXPECT_THROW(EncryptHelper::AESDecrypt(good.substr(1), kKey), std::exception);
  EXPECT_THROW(EncryptHelper::AESDecrypt("xyz0", kKey), std::exception);
  EXPECT_THROW(EncryptHelper::AESEncrypt("text", "short key"), std::exception);
  for (std::string text : {"A", "AAA", "A===", "====", "AB=C", "AB\nC", "AA==AAAA"})
    EXPECT_THROW(EncryptHelper::Base64Decode(text), std::exception) << text;
}

TEST_F(EncryptHelperTest, NothingToDo) {
  int errors = ErrorsLogged();
  EXPECT_EQ(EncryptHelper::AESEccryptStr(""), std::nullopt);
  EXPECT_EQ(EncryptHelper::AESDecryptStr(""), std::nullopt);
  EXPECT_EQ(EncryptHelper::AESFileByteDecrypt(""), std::nullopt);
  EXPECT_EQ(ErrorsLogged(), errors + 3);

  auto message = [](auto step) {
    try {
      step();
    } catch (const std::exception& e) {
      return std::string(e.what());
    }
    return std::string();
  };
  EXPECT_EQ(message([] { EncryptHelper::AESEncryptByte({}); }), "明文不得为空");
  EXPECT_EQ(message([] { EncryptHelper::AESDecryptByte({}); }), "密文不得为空");
  EXPECT_EQ(message([] { EncryptHelper::AESEncrypt(AsBytes("x"), ""); }), "密钥不得为空");
}

TEST_F(EncryptHelperTest, FilesAreEncryptedOnceAndKeptOnFailure) {
  TestFolder folder;
  auto file = folder / "a.bin";
  WriteFile(file, "audio");
  EncryptHelper::AESFileEncrypt(file, "password");
  std::string encrypted = ReadFile(file);
  EXPECT_THAT(encrypted, testing::Not(testing::HasSubstr("audio")));
  EncryptHelper::AESFileEncrypt(file, "password");
  EXPECT_EQ(ReadFile(file), encrypted);

  EXPECT_EQ(EncryptHelper::AESFileByteDecrypt(file, "password"), ToBytes("audio"));
  EXPECT_EQ(EncryptHelper::AESFileByteDecrypt(file, "wrong"), std::nullopt);
  EncryptHelper::AESFileDecrypt(file, "wrong");
  EXPECT_EQ(ReadFile(file), encrypted);
  EncryptHelper::AESFileDecrypt(file, "password");
  EncryptHelper::AESFileDecrypt(file, "password");
  EXPECT_EQ(ReadFile(file), "audio");
  EXPECT_EQ(EncryptHelper::AESFileByteDecrypt(file, "password"), std::nullopt);

  EncryptHelper::AESFileEncrypt(folder / "missing", "password");
  EXPECT_EQ(folder.Names(), "a.bin");
}

TEST_F(EncryptHelperTest, DigestsAndEncodings) {
  TestFolder folder;
  WriteFile(folder / "a", "旧城");
  WriteFile(folder / "big", std::string(200'000, 'x'));
  EXPECT_EQ(EncryptHelper::MD5("旧城"), "cd574c1e782c4911d7b7683dc44808be");
  EXPECT_EQ(EncryptHelper::MD5File(folder / "a"), "CD574C1E782C4911D7B7683DC44808BE");
  EXPECT_EQ(EncryptHelper::FormatMD5(EncryptHelper::strToToHexByte(EncryptHelper::MD5File(folder / "big"))),
            EncryptHelper::MD5(std::string(200'000, 'x')));
  EXPECT_EQ(EncryptHelper::Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(EncryptHelper::HexString2BinString("0F"), "00001111");
  EXPECT_EQ(EncryptHelper::byteToHexStr(Bytes{10, 255}), "0AFF");
  for (auto path : {folder / "missing", folder / "."}) {
    try {
      EncryptHelper::MD5File(path);
      ADD_FAILURE();
    } catch (const std::exception& e) {
      EXPECT_THAT(e.what(), testing::StartsWith("GetMD5HashFromFile() fail,error:"));
    }
  }
}

TEST_F(EncryptHelperTest, TheAppIsDeliveredWithUsableKeys) {
  int errors = ErrorsLogged();
  ReadConfig(PACKED_FILES "/app/settings.json");
  EXPECT_EQ(EncryptHelper::AESDecryptByte(EncryptHelper::AESEncryptByte(AsBytes("text"))), ToBytes("text"));
  EncryptHelper::Test();
  EXPECT_EQ(ErrorsLogged(), errors);
}

}  // namespace
}  // namespace citywalk
