#pragma once
#include "framework/controller_base.hpp"

namespace citywalk {

// "AssetDownLoadCtrl": opens the built-in bundles at the start.
class AssetBundleLoadCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  void initAssetBundle();
};

}  // namespace citywalk
