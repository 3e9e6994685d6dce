#pragma once
#include "framework/kernel/args.hpp"
#include "framework/kernel/notification_core.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

class Core;

// Base of the named controllers, which answer string commands. What a controller doesn't handle gives none.
class ControllerBase : public Component {
 public:
  virtual void Reset() {}
  virtual AnyValue ExecuteCommand(const std::string& command, const Args& args) { return {}; }
  virtual Task<AnyValue> ExecuteCommandAsync(std::string command, Args args);

  bool cache = true;  // registered under its name; Reset leaves it alone
  bool resetEnable = true;

 protected:
  Core& CoreMgr() const;
  void SendCommand(const std::string& controller, const std::string& command, AnyValue body) const;
  void PostNotification(const std::string& name, const Args& args = {}) const;
  void AddObserver(const std::string& name, NotifierParamsObject callback) const;
  void RemoveObserver(const std::string& name, const NotifierParamsObject& callback) const;
  bool ObserverExist(const std::string& name, const NotifierParamsObject& callback) const;
};

}  // namespace citywalk
