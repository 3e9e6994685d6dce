#include "framework/developer/crash_report_mgr.hpp"

namespace citywalk {
HOST_COMPONENT(CrashReportMgr);
}  // namespace citywalk
