#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// Stands beside the kernel and starts a crash reporter once somebody is logged in. None is connected:
// ReportManager tells the server of errors.
class CrashReportMgr : public Component {
 public:
  virtual void InitCrashReport() {}
};

}  // namespace citywalk
