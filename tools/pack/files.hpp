#pragma once
#include "host/base/files.hpp"

namespace citywalk::pack {

// People's JSON may have comments and a comma too many, their list of words blanks, line breaks and Chinese
// commas; the app's have none of these.
std::string Read(const std::filesystem::path& file);
void Write(const std::filesystem::path& file, std::string_view bytes);  // makes its folder too
std::string Md5(std::string_view bytes);                                // 32 upper-case digits

}  // namespace citywalk::pack
