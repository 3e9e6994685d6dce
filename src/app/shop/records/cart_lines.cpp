#include "app/shop/records/cart_lines.hpp"

#include <fmt/format.h>

#include <ranges>

namespace citywalk {

std::string MiddlePackageTicket::RealNameIds() const {
  return fmt::format("{}", fmt::join(TouristList | std::views::transform(&RealNameDto::id), ","));
}

}  // namespace citywalk
