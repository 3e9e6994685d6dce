#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

const Requests map{
    {"/map/map-list", [](Call& call) { return call.Data(fmt::format("areas/{}/levels", call.Number("scenic_id"))); }},
};

}  // namespace
}  // namespace citywalk::backend
