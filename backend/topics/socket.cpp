#include "backend/modes.hpp"

namespace citywalk::backend {

const Modes channel{
    {"", "heart", [](Frame& frame) { frame.Answer("heart"); }},
    {"room", "room_check", [](Frame& frame) { frame.Answer("b_room_check"); }},
};

}  // namespace citywalk::backend
