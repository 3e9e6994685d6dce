#pragma once
#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

namespace citywalk {

enum class GoodType { SetMeal = 1, Ticket, FineFood, Other };
enum class SearchType { SetMeal, Ticket, FineFood, Hotel };
enum class PayType { ExplainPackage, MemberPackage, Ticket, Food };

// An order as the server prepared it for WeChat's payment.
struct WxPayOrderDto {
  std::string AppId, PartnerId, PrepayId, Package, Noncestr, Timestamp, Sign;
};
BOOST_DESCRIBE_STRUCT(WxPayOrderDto, (), (AppId, PartnerId, PrepayId, Package, Noncestr, Timestamp, Sign))

struct CollectionInfoDto {
  int id = 0;
  std::string name, lables, image;
  float price = 0, sale_price = 0, min_price = 0;
  std::vector<std::string> tag;
};
BOOST_DESCRIBE_STRUCT(CollectionInfoDto, (), (id, name, lables, image, price, sale_price, min_price, tag))

// A favourite of the user.
struct CollectionItemDto {
  int id = 0;
  int id_value = 0;  // of the goods
  int type = 0;
  CollectionInfoDto info;
};
BOOST_DESCRIBE_STRUCT(CollectionItemDto, (), (id, id_value, type, info))

// What a search begins with.
struct SearchDto {
  std::vector<std::string> recom, hot, history_searchword;
};
BOOST_DESCRIBE_STRUCT(SearchDto, (), (recom, hot, history_searchword))

struct SearchResultItemDto {
  int id = 0;
  std::string name, title, image;
  int place_id = 0;
};
BOOST_DESCRIBE_STRUCT(SearchResultItemDto, (), (id, name, title, image, place_id))

struct SearchResultDto {
  std::string city_name;
  std::vector<SearchResultItemDto> list;
};
BOOST_DESCRIBE_STRUCT(SearchResultDto, (), (city_name, list))

struct TravelNoteResutlDto {
  int id = 0;
  std::string note_name, note_picture, json_path, days_num, start_time, per_capita_consume, partner;
};
BOOST_DESCRIBE_STRUCT(TravelNoteResutlDto, (),
                      (id, note_name, note_picture, json_path, days_num, start_time, per_capita_consume,
                       partner))

// What a visitor wrote about a package or a voucher.
struct PackageCommentDto {
  int id = 0, user_id = 0;
  std::string user_name, icon_name, content;
  int star = 0;
  std::string created_at;
};
BOOST_DESCRIBE_STRUCT(PackageCommentDto, (), (id, user_id, user_name, icon_name, content, star, created_at))

// The code with which a friend gets a received package.
struct GiveTourDto {
  std::string exchange_code;
  int is_use = 0;
};
BOOST_DESCRIBE_STRUCT(GiveTourDto, (), (exchange_code, is_use))

}  // namespace citywalk
