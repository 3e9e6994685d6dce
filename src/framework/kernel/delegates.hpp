#pragma once
#include "framework/kernel/args.hpp"
#include "host/base/event.hpp"
#include "host/drawing/picture.hpp"

namespace citywalk {

class Node;
using NotifierParamsObject = Callback<const Args&>;

// The kinds of callbacks by their names.
struct Delegates {
  using Notifier = Callback<>;
  using NotifierBool = Callback<bool>;
  using NotifierBoolBool = Callback<bool, bool>;
  using NotifierInt = Callback<int>;
  using NotifierFloatFloat = Callback<float, float>;
  using NotifierString = Callback<const std::string&>;
  using NotifierObject = Callback<const AnyValue&>;
  using NotifierParamsObject = citywalk::NotifierParamsObject;
  using NotifierGoBool = Callback<Node*, bool>;
  using NotifierGoInt = Callback<Node*, int>;
  using NotifierGoIntBool = Callback<Node*, int, bool>;
  using NotifierNodeObjects = Callback<Node*, const Args&>;
  using NotifierTexture2D = Callback<SharedPicture>;
  using NotifierStrTexture2D = Callback<const std::string&, SharedPicture>;
};

}  // namespace citywalk
