#pragma once
#include "net/rest_service.hpp"

namespace citywalk {

// None when the server gave no list, which isn't an empty one.
template <class Record>
using SharedList = std::optional<std::vector<std::shared_ptr<Record>>>;

// The records that the server lists under this path, without gaps.
template <class Record>
Task<SharedList<Record>> AskList(std::string path, RestOptions options = {}) {
  auto answer = co_await RestService::Instance->HttpGet<std::vector<std::shared_ptr<Record>>>(path, options);
  if (!answer || !answer->status) co_return std::nullopt;
  if (answer->data) std::erase(*answer->data, nullptr);
  co_return std::move(answer->data);
}

}  // namespace citywalk
