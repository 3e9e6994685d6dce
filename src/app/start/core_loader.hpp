#pragma once

namespace citywalk {

// The app's services and controllers: one line for each.
struct CoreLoader {
  static void InitService();     // in the order in which they are set up
  static void InitController();  // once more for the next visitor, who mustn't meet what the last one saw
};

}  // namespace citywalk
