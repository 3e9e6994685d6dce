#include "app/shell/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(VersionService);
}  // namespace citywalk
