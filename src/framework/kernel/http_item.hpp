#pragma once
#include "framework/kernel/args.hpp"
#include "host/net/http.hpp"

namespace citywalk {

struct HttpItem;
using ActionRef = Callback<const std::string&, HttpItem&>;

// One request of a group.
struct HttpItem {
  int ItemType = 0, tag = 0;  // the screen's own labels
  Task<HttpReply> www;        // of RestService::RawHttpGet
  ActionRef actionDecode;  // reads the answer and leaves what it took in Data; until then it is asked again
  AnyValue Data;           // still none when the group is done: the request failed
};

// Requests that run side by side; the kernel tells when the last has ended, well or not.
//
//   auto& group = Core::Instance->httpItemActionList.emplace_back();
//   group.httpItemList.push_back({1, 1, RestService::Instance->RawHttpGet(path), {this, &MyGui::takeAreas}});
//   group.action = {this, &MyGui::fill};
struct HttpItemAction {
  std::vector<HttpItem> httpItemList;
  Callback<> action;
  bool allDone = false;
};

}  // namespace citywalk
