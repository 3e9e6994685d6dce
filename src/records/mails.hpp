#pragma once
#include "records/awards.hpp"

namespace citywalk {

enum class EmailType { System, Manual };
BOOST_DESCRIBE_ENUM(EmailType, System, Manual)

struct EmailDto {
  std::string id, title;
  EmailType type{};
  std::optional<ServerDate> send_time;
  bool is_read = false;
  bool is_get = false;  // its awards have been claimed
};
BOOST_DESCRIBE_STRUCT(EmailDto, (), (id, title, type, send_time, is_read, is_get))

struct EmailAwardDto {
  int id = 0;
  std::string name, image;
  ExchangeItemType type{};
  int num = 0;
};
BOOST_DESCRIBE_STRUCT(EmailAwardDto, (), (id, name, image, type, num))

struct EmailDetailDto {
  std::string id, title, content;
  EmailType type{};
  std::vector<EmailAwardDto> awards;
  std::optional<ServerDate> send_time, expiry_time;
  bool is_get = false, is_read = false;
};
BOOST_DESCRIBE_STRUCT(EmailDetailDto, (),
                      (id, title, content, type, awards, send_time, expiry_time, is_get, is_read))

}  // namespace citywalk
