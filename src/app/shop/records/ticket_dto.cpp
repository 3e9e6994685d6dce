/*
 * Hides the middle of a number, keeping its first and last four characters.
 */
#include "app/shop/records/ticket_dto.hpp"

namespace citywalk {

std::string RealNameDto::GetStarNo(const std::string& no) {
  // The size is unsigned, so without this test size() - 8 would wrap round for a short text.
  if (no.size() < 9) return no;
  return no.substr(0, 4) + std::string(no.size() - 8, '*') + no.substr(no.size() - 4);
}

}  // namespace citywalk
