#include "app/rewards/guides/guide_ctrl.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCtrl);
}
