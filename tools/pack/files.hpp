#pragma once
#include <filesystem>
#include <string>

namespace citywalk::pack {

std::string Read(const std::filesystem::path& file);
void Write(const std::filesystem::path& file, std::string_view bytes);  // makes the folder too
std::string Md5(std::string_view bytes);                                // 32 upper-case digits

}  // namespace citywalk::pack
