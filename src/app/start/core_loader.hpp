#pragma once

namespace citywalk {

// The app's services and controllers: one line for each.
struct CoreLoader {
  static void InitService();  // in the order in which they are set up
  static void InitController();
};

}  // namespace citywalk
