#include "host/device/device.hpp"

#include <SDL.h>

#include <random>

#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"

namespace citywalk {

// Where the phone is

void LocationSensor::Start() {
  running_ = true;
  tell();
}

void LocationSensor::Report(double longitude, double latitude, double heading) {
  here_ = {longitude, latitude};
  if (heading >= 0) onHeading(heading_ = heading);
  tell();
}

// As small as a frame's; a fix a second tells of them.
void LocationSensor::Step(glm::vec2 metres) {
  if (!here_) return;
  constexpr double kDegree = 111'320;  // metres
  here_->Latitude += metres.y / kDegree;
  here_->Longitude += metres.x / (kDegree * std::cos(glm::radians(here_->Latitude)));
  way_ += metres;
  if (way_ == glm::vec2(0) || host().Clock.Now() - told_ < 1) return;
  told_ = host().Clock.Now();
  double heading = glm::degrees(std::atan2(way_.x, way_.y));
  way_ = {};
  Report(here_->Longitude, here_->Latitude, heading < 0 ? heading + 360 : heading);
}

Task<> LocationSensor::Walk(TrackPoint to) {
  glm::dvec2 end(to.Longitude, to.Latitude),
      start = here_ ? glm::dvec2(here_->Longitude, here_->Latitude) : end;
  int fixes = static_cast<int>(std::clamp(to.Seconds, 1.0, 1e6));
  for (int i = 1; i <= fixes; ++i) {
    co_await Seconds(1);
    glm::dvec2 at = glm::mix(start, end, static_cast<double>(i) / fixes);
    Report(at.x, at.y, to.Heading);
  }
}

Task<> LocationSensor::Walk(std::vector<TrackPoint> track) {
  for (TrackPoint point : track) co_await Walk(point);
}

void LocationSensor::tell() {
  if (!running_ || !here_ || !answers_.LocationOn) return;
  last_ = here_;
  onFix(*last_);
}

// How it is held

void AttitudeSensor::Start() {
  running_ = true;
  direction_ = {static_cast<float>(location_.Heading()), 0};
}

void AttitudeSensor::Turn(glm::vec2 by) {
  constexpr float kSteepest = 80;
  direction_ = {direction_.x + by.x, std::clamp(direction_.y + by.y, -kSteepest, kSteepest)};
}

glm::quat AttitudeSensor::Attitude() const {
  constexpr float kUpright = 90;  // from lying flat
  return glm::angleAxis(glm::radians(-direction_.x), glm::vec3(0, 0, 1)) *
         glm::angleAxis(glm::radians(kUpright + direction_.y), glm::vec3(1, 0, 0));
}

// Messages from the system

void NativeMessages::Receive(const std::string& node, const std::string& method,
                             Callback<const std::string&> receiver) {
  receivers_[node + "." + method] = std::move(receiver);
}

void NativeMessages::Send(std::string node, std::string method, std::string text) {
  messages_.push_back({node + "." + method, std::move(text)});
}

// What a receiver sends waits for the next frame.
void NativeMessages::Deliver() {
  for (auto& message : std::exchange(messages_, {})) {
    auto receiver = receivers_.find(message.Place);
    if (receiver == receivers_.end() || !receiver->second)
      LogWarning("nobody receives {}", message.Place);
    else
      receiver->second(message.Text);
  }
}

// Web pages

void WebPage::Open(std::string address, glm::vec4 margins) {
  address_ = std::move(address);
  margins_ = margins;
  onChange();
}

void WebPage::SetShown(bool shown) {
  if (std::exchange(shown_, shown) != shown) onShown();
}

void WebPage::Close() {
  if (std::exchange(address_, "").empty()) return;
  onChange();
}

// The rest

std::string Device::Id() const {
  auto& store = host().Preferences();
  if (!store.Has("DeviceUid")) {
    std::random_device random;
    store.Set("DeviceUid", fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random()));
  }
  return store.Get("DeviceUid");
}

void Device::Dial(const std::string& number) { onNotice("拨打电话：" + number); }

// Addresses come from the server; anything else would open whatever the system knows, files too.
void Device::Browse(const std::string& address) {
  if (!address.starts_with("https://") && !address.starts_with("http://"))
    return LogWarning("no page of the web: {}", address);
  auto* painter = host().Screen.Painter();
  bool opened = painter && painter->Window() && SDL_OpenURL(address.c_str()) == 0;
  if (!opened) onNotice("请在浏览器里打开 " + address);
}

void Device::MoveToBackground() {
  auto* painter = host().Screen.Painter();
  if (painter && painter->Window()) SDL_MinimizeWindow(painter->Window());
}

std::filesystem::path Device::Desktop() const {
  const char *desktop = getenv("XDG_DESKTOP_DIR"), *home = getenv("HOME");
  std::filesystem::path folder = Answers.Desktop;
  if (folder.empty()) folder = desktop ? desktop : std::filesystem::path(home ? home : ".") / "Desktop";
  std::error_code ignored;  // whoever writes there is told
  create_directories(folder, ignored);
  return folder;
}

void Device::Vibrate() { LogInfo("the phone vibrates"); }

bool Device::SaveToGallery(std::string_view png, const std::string& album, const std::string& name) {
  if (!Answers.GallerySaves || host().DataFolder.empty()) return false;
  try {
    auto folder = PathInside(host().DataFolder / "Gallery", album);
    std::size_t place = name.find("{0}");
    std::filesystem::path file;
    for (int number = 1; file.empty() || exists(file); ++number)
      file = PathInside(folder, place == name.npos
                                    ? fmt::format("{} {}", number, name)
                                    : std::string(name).replace(place, 3, std::to_string(number)));
    create_directories(folder);
    WriteFile(file, png);
    return true;
  } catch (const std::exception& error) {
    LogError("the gallery can't keep {}: {}", name, error.what());
    return false;
  }
}

}  // namespace citywalk
