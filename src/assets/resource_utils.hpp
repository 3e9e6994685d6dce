#pragma once
#include "host/drawing/image.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// The loads that feature screens use all the time.
class ResourceUtils {
 public:
  using Nodes = std::map<std::string, Ref<Node>>;

  // Pictures into their controls. Nothing changes when there is none.
  static Task<Ref<Image>> ShowIcon(Ref<Image> image, std::string imageName);    // of the resource server
  static Task<Ref<Image>> ShowABIcon(Ref<Image> image, std::string imageName);  // delivered with the app

  // Materials
  static Task<std::shared_ptr<Material>> GetGrayMaterialAsync();
  static Task<std::shared_ptr<Material>> GetDefaultMaterialAsync();
  static Task<std::shared_ptr<Material>> GetGrayShaderAsync();

  // New nodes of layouts, from the app's own models or an area's bundle; none when there is no such layout
  static Task<Ref<Node>> SetTemplate(std::string name);
  static Task<Ref<Node>> SetAreaTemplate(std::string assetBundleName, std::string name);
  static Task<> LoadObjectAsync(Scope& scope, std::string assetBundleName, std::string assetName,
                                Ref<Node> parent, Nodes& dicts);
};

}  // namespace citywalk
