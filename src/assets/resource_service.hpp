#pragma once
#include "assets/built_in.hpp"
#include "framework/service_manager.hpp"
#include "host/event.hpp"

namespace citywalk {

// Hands out what was delivered with the app, by name.
class ResourceService : public ServiceBase {
 public:
  inline static Ref<ResourceService> Instance;

  Task<Ref<Node>> LoadGuiAsync(std::string name);                    // a new screen on the stage; none when it's missing
  Task<std::shared_ptr<Node>> LoadTemplateAsync(std::string name);   // to be copied
  static void LoadScene(const std::string& name, Callback<> finish = {});

  void OnCreate() override { Instance = this; }
};

}  // namespace citywalk
