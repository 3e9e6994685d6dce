#pragma once
#include <string>
#include <vector>

#include "framework/kernel/delegates.hpp"

namespace citywalk {

// Broadcasts named events. Observers are called at once, in the order of their registration, on the live
// list.
class NotificationCore {
 public:
  void AddObserver(const std::string& name, NotifierParamsObject callback);
  bool ObserverExist(const std::string& name, const NotifierParamsObject& callback) const;
  bool ObserverExist(const std::string& name) const;  // somebody listens
  void RemoveObserver(const std::string& name, const NotifierParamsObject& callback);
  void RemoveObserver(const std::string& name);  // the first one only
  void PostNotification(const std::string& name, const Args& args);
  void Dispose() { observers_.clear(); }

 private:
  struct NotificationObserver {
    std::string notificationName;
    NotifierParamsObject func;
  };
  std::vector<NotificationObserver> observers_;
  int posts_ = 0;  // under way, one inside the other
};

}  // namespace citywalk
