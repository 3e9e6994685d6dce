#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace citywalk {

struct LaunchOptions {
  std::filesystem::path Journey;  // empty: a person uses the app
  std::filesystem::path Out = "out";
  bool Window = false;  // also for a journey
  int Width = 750, Height = 1334;
  std::optional<double> Speed;  // 0: as fast as it goes
  std::filesystem::path Data;   // empty: the user's data folder
  std::string Server;           // empty: the sample back end inside
  unsigned Seed = 1;
  unsigned PaintsEach = 1;
  bool Lines = false;  // the content team's line editor in place of the visitor's app
  bool Help = false;

  // Only for a journey that goes on after a restart
  int FirstStep = 0;
  double SecondsBefore = 0;
  bool ForgetData = false;          // the folder goes at the end
  std::vector<std::string> Orders;  // that the sample back end still had

  static LaunchOptions Read(const std::vector<std::string>& words);  // throws when they can't be understood
  static const char* const Usage;
};

}  // namespace citywalk
