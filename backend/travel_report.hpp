#pragma once
#include "backend/desk.hpp"
#include "backend/files.hpp"

namespace citywalk::backend {

// The picture of a walk: the town's drawing with the line's name and a lantern for each station reached.
// There is none at other addresses.
std::string ReportAddress(const json::value& line, int stations);
std::optional<Reply> TravelReport(const Target& target, const Files& files, Desk& desk);

}  // namespace citywalk::backend
