#pragma once
#include "app/shop/records/ticket_dto.hpp"

namespace citywalk {

// A ticket that can be ordered with a package.
struct MiddlePackageTicket {
  int id = 0, goods_id = 0, place_id = 0;
  std::string name, code, place_name;
  float price = 0;  // yuan
  std::string image, order_start_date, order_end_date;
  int min_order_num = 0, max_order_num = 0;
  bool is_buy_num = false;  // as many as packages

  // What the buyer chose
  int CurBuyNum = 0;
  std::string SelectTime;
  std::vector<RealNameDto> TouristList;
  std::string RealNameIds() const;  // "5,9"
};
BOOST_DESCRIBE_STRUCT(MiddlePackageTicket, (),
                      (id, goods_id, place_id, name, code, place_name, price, image, order_start_date,
                       order_end_date, min_order_num, max_order_num, is_buy_num))
using SharedPackageTicket = std::shared_ptr<MiddlePackageTicket>;

// Lines of an order
struct ShoopingCart {
  int id = 0;         // of the goods
  int parent_id = 0;  // of the package that they are a variant of
  int num = 0;
};
BOOST_DESCRIBE_STRUCT(ShoopingCart, (), (id, parent_id, num))

struct TicketCart {
  int goods_id = 0, buy_num = 0;
  std::string start_date, mobile, id_card_no, buyer, real_name_ids;
};
BOOST_DESCRIBE_STRUCT(TicketCart, (),
                      (goods_id, buy_num, start_date, mobile, id_card_no, buyer, real_name_ids))

// What the buyer writes about one of the goods.
struct TourCommentData {
  int goods_id = 0, star = 0;
  std::string content;
};
BOOST_DESCRIBE_STRUCT(TourCommentData, (), (goods_id, star, content))

}  // namespace citywalk
