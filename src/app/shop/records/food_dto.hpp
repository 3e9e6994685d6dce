#pragma once
#include "app/shop/records/package_tour_dto.hpp"
#include "app/shop/records/ticket_dto.hpp"

namespace citywalk {

using FoodStatus = TicketStatus;
using FoodFromType = TicketFromType;

struct CategoryInfo {
  int id = 0;
  std::string name, icon;
};
BOOST_DESCRIBE_STRUCT(CategoryInfo, (), (id, name, icon))

// Which vouchers a list of food asks for.
struct FoodListParamsDto {
  int page = 0, limit = 0;
  int scenic_id = 0;
  std::string city_id, keyword;
  int cate_id = 0;  // -1: all
  int is_recom = 0, is_hot = 0;
  PackageTourConditionSortType sort{};
};

// A voucher in a list. Prices are in yuan.
struct FoodItemDto {
  int id = 0;
  std::string name, image;
  int sale_num = 0, stock = 0;
  std::vector<std::string> tag;
  int scenic_id = 0;
  bool is_recom = false, is_hot = false;
  int supplier_id = 0, cate_id = 0;
  float price = 0, market_price = 0;
  std::string supplier, category_name;
  float sale_price = 0;
};
BOOST_DESCRIBE_STRUCT(FoodItemDto, (),
                      (id, name, image, sale_num, stock, tag, scenic_id, is_recom, is_hot, supplier_id,
                       cate_id, price, market_price, supplier, category_name, sale_price))
using SharedFood = std::shared_ptr<FoodItemDto>;

// The same as its own page tells of it.
struct FoodDetailDto {
  int id = 0, cate_id = 0;
  std::string code, name, intro;
  float price = 0, market_price = 0;
  std::string image;
  std::vector<std::string> gallery, tag;
  std::string use_rule;
  bool is_sale = false, is_user_favorite = false;
  int stock = 0, sale_num = 0;
  std::string comment_num, category_name, purchase_note, desc, detail_img;
  std::string store_name, store_opening_hours, store_address, store_contact;
  float sale_price = 0;
};
BOOST_DESCRIBE_STRUCT(FoodDetailDto, (),
                      (id, cate_id, code, name, intro, price, market_price, image, gallery, tag, use_rule,
                       is_sale, is_user_favorite, stock, sale_num, comment_num, category_name, purchase_note,
                       desc, detail_img, store_name, store_opening_hours, store_address, store_contact,
                       sale_price))

// What a voucher of the user is for.
struct FoodGoood {
  int id = 0, goods_id = 0;
  std::string goods_name;
  int num = 0;
  std::string goods_img;
};
BOOST_DESCRIBE_STRUCT(FoodGoood, (), (id, goods_id, goods_name, num, goods_img))

// A voucher of the user.
struct MyFoodDto {
  int id = 0, uid = 0, scenic_id = 0;
  std::string code, order_no;
  FoodStatus status{};
  float order_money = 0;
  FoodFromType order_status{};
  FoodGoood goods;
  std::optional<ServerDate> start_time, end_time;
};
BOOST_DESCRIBE_STRUCT(MyFoodDto, (),
                      (id, uid, scenic_id, code, order_no, status, order_money, order_status, goods,
                       start_time, end_time))
using SharedMyFood = std::shared_ptr<MyFoodDto>;

struct MyFoodGoodDto {
  int id = 0, order_id = 0, goods_id = 0, goods_type = 0, goods_num = 0, refund_num = 0;
  std::string goods_name, goods_price, goods_img, goods_code, goods_spec;
  int refund_status = 0;
};
BOOST_DESCRIBE_STRUCT(MyFoodGoodDto, (),
                      (id, order_id, goods_id, goods_type, goods_num, refund_num, goods_name, goods_price,
                       goods_img, goods_code, goods_spec, refund_status))

struct MyFoodInfoDto {
  int id = 0, uid = 0, goods_id = 0, order_id = 0;
  std::string code, store_name, store_address, order_no;
  FoodFromType order_status{};
  float order_money = 0;
  FoodStatus status{};
  std::string status_text;
  std::optional<ServerDate> created_at, updated_at, end_time, start_time;
  MyFoodGoodDto goods;
};
BOOST_DESCRIBE_STRUCT(MyFoodInfoDto, (),
                      (id, uid, goods_id, order_id, code, store_name, store_address, order_no, order_status,
                       order_money, status, status_text, created_at, updated_at, end_time, start_time, goods))

}  // namespace citywalk
