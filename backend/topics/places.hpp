#pragma once
#include "backend/requests.hpp"

namespace citywalk::backend {

// A sight or a service point: where a dish is to be had, or a voucher to be used. Both share their numbers.
const json::object& PlaceOf(Call& call, const json::object& goods);

}  // namespace citywalk::backend
