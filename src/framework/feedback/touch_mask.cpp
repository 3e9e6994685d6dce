#include "framework/feedback/touch_mask.hpp"

#include "framework/feedback/tip_manager.hpp"

namespace citywalk {

void TouchMask::change(int by) {
  static int masks = 0;
  masks += by;
  TipManager* tips = TipManager::Instance;
  if (tips && tips->UIMaskGo) tips->UIMaskGo->SetActive(masks > 0);
}

}  // namespace citywalk
