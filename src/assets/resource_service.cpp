#include "assets/resource_service.hpp"

#include "host/host.hpp"
#include "host/scene.hpp"

namespace citywalk {
HOST_COMPONENT(ResourceService);

Task<Ref<Node>> ResourceService::LoadGuiAsync(std::string name) {
  auto made = BuiltIn::Instance->Layouts.Load(name);
  if (!made) co_return nullptr;
  made->SetActive(false);
  co_return host().Root.Add(std::move(made));
}

Task<std::shared_ptr<Node>> ResourceService::LoadTemplateAsync(std::string name) { co_return BuiltIn::Instance->Layouts.Load(name); }

void ResourceService::LoadScene(const std::string& name, Callback<> finish) {
  if (auto scene = BuiltIn::Instance->Layouts.Load(name)) OpenScene(std::move(scene));
  finish();
}

}  // namespace citywalk
