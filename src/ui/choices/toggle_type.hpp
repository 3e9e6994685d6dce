#pragma once
#include <boost/describe.hpp>

namespace citywalk {

// The tabs of the screens that have a strip of them, a range for each screen.
enum class ToggleType {
  None = 0,
  Play_Package = 1,
  Play_Ticket = 2,
  Play_Food = 3,
  Play_Max = 100,
  Figure_Building = 101,
  Figure_Person = 102,
  Figure_Object = 103,
  Figure_All = 104,
  Figure_Max = 200,
  Package_Store_Type01 = 201,
  Package_Store_Type02 = 202,
  Package_Store_Type03 = 203,
  Package_Store_Type04 = 204,
  Package_Store_Max = 300,
  Order_All = 301,
  Order_ReadyToPay = 302,
  Order_Paid = 303,
  Order_NonRate = 304,
  Order_Max = 400,
  FineFood_Type01 = 401,
  FineFood_Type02 = 402,
  FineFood_Type03 = 403,
  FineFood_Type04 = 404,
  FineFood_Max = 500,
  Collection_SetMeal = 501,
  Collection_Ticket = 502,
  Collection_Food = 503,
  Collection_Max = 600
};
BOOST_DESCRIBE_ENUM(ToggleType, None, Play_Package, Play_Ticket, Play_Food, Play_Max, Figure_Building,
                    Figure_Person, Figure_Object, Figure_All, Figure_Max, Package_Store_Type01,
                    Package_Store_Type02, Package_Store_Type03, Package_Store_Type04, Package_Store_Max,
                    Order_All, Order_ReadyToPay, Order_Paid, Order_NonRate, Order_Max, FineFood_Type01,
                    FineFood_Type02, FineFood_Type03, FineFood_Type04, FineFood_Max, Collection_SetMeal,
                    Collection_Ticket, Collection_Food, Collection_Max)

}  // namespace citywalk
