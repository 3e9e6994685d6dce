#include "framework/kernel/notification_core.hpp"

#include "framework/developer/debugger.hpp"

namespace citywalk {
namespace {

struct Posting {
  explicit Posting(int& posts) : Posts(posts) { ++Posts; }
  Posting(const Posting&) = delete;
  ~Posting() { --Posts; }
  int& Posts;
};

}  // namespace

void NotificationCore::AddObserver(const std::string& name, NotifierParamsObject callback) {
  if (!callback) return Debugger::LogError("无效观察者");
  if (name.empty()) return Debugger::LogError("无效通知");
  if (ObserverExist(name, callback)) return Debugger::LogError("重复添加观察者,notificationName={}", name);
  observers_.push_back({name, std::move(callback)});
}

bool NotificationCore::ObserverExist(const std::string& name, const NotifierParamsObject& callback) const {
  return std::ranges::any_of(
      observers_, [&](auto& each) { return each.notificationName == name && each.func == callback; });
}

bool NotificationCore::ObserverExist(const std::string& name) const {
  return std::ranges::any_of(observers_,
                             [&](auto& each) { return each.notificationName == name && each.func; });
}

void NotificationCore::RemoveObserver(const std::string& name, const NotifierParamsObject& callback) {
  auto found = std::ranges::find_if(
      observers_, [&](auto& each) { return each.notificationName == name && each.func == callback; });
  if (found != observers_.end()) observers_.erase(found);
}

void NotificationCore::RemoveObserver(const std::string& name) {
  auto found = std::ranges::find(observers_, name, &NotificationObserver::notificationName);
  if (found != observers_.end()) observers_.erase(found);
}

// Over the live list: an observer added by another is called in the same round. An ended owner leaves an
// empty entry behind, which no post drops inside another, since that one would miss somebody.
void NotificationCore::PostNotification(const std::string& name, const Args& args) {
  if (posts_ == 0) std::erase_if(observers_, [](auto& each) { return !each.func; });
  Posting posting(posts_);
  for (size_t i = 0; i < observers_.size(); ++i)
    if (observers_[i].notificationName == name) NotifierParamsObject(observers_[i].func)(args);
}

}  // namespace citywalk
