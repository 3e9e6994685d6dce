#pragma once
#include <string>

namespace citywalk {

// Opens the start scene, whose kernel brings up everything else. The server stands for all addresses that the
// settings leave open. "MapLine" in place of "Start" is the content team's line editor.
void StartApp(const std::string& server, const std::string& scene = "Start");
bool AppUsable();  // a visitor can do something

}  // namespace citywalk
