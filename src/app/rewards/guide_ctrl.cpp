#include "app/rewards/guide_ctrl.hpp"

namespace citywalk {
HOST_COMPONENT(GuideCtrl);
}
