#pragma once
#include <boost/json.hpp>
#include <filesystem>

namespace citywalk::backend {

// What people write: comments and closing commas may stand in it. A mistake is told with its file and line.
boost::json::value ReadJsonFile(const std::filesystem::path& file);

}  // namespace citywalk::backend
