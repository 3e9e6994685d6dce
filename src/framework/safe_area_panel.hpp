#pragma once

namespace citywalk {

// What screens leave free at the top and the bottom, in canvas units.
struct SafeAreaPanel {
  inline static float BottomLineMagin = 0, TopLineMagin = 0;
};

}  // namespace citywalk
