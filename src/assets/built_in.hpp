#pragma once
#include <map>

#include "host/bundle.hpp"
#include "host/layout.hpp"

namespace citywalk {

// The bundles that come with the app, open from the start: the first scene needs them before any service exists.
class BuiltIn {
 public:
  BuiltIn();
  ~BuiltIn();
  inline static BuiltIn* Instance = nullptr;
  std::optional<std::string> Load(AssetKind kind, const std::string& name) const;
  citywalk::Layouts Layouts;

 private:
  std::map<std::string, std::shared_ptr<const Bundle>> bundles_;
};

}  // namespace citywalk
