#pragma once
#include <string>

namespace citywalk {

// Opens the start scene, whose kernel brings up everything else. The server stands for all addresses that the
// settings leave open.
void StartApp(const std::string& server);
bool AppUsable();  // a visitor can do something

}  // namespace citywalk
