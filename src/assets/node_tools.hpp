#pragma once
#include "host/base/ordered_map.hpp"
#include "host/stage/node.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Models that story and exploration show again and again: up to 16 stay, the oldest goes first. One that is
// there already is handed out as it stands.
class NodeTools {
 public:
  // At a place relative to the parent; these two stay
  static Task<Ref<Node>> RourseNodeLocal(std::string name, Ref<Node> parent, glm::vec3 pos, bool isActive);
  static Task<Ref<Node>> ResourseNodeArea(std::string assetName, std::string name, Ref<Node> parent,
                                          glm::vec3 pos, bool isActive);
  // At a place in the world, and where the model has its own
  static Task<Ref<Node>> RourseNode(std::string name, Ref<Node> parent, glm::vec3 pos, bool isActive);
  static Task<Ref<Node>> RourseNodeDefault(std::string name, Ref<Node> parent, bool isActive = true);

  static Node* ExistReourseNode(const std::string& name);
  static void RemoveReourseNode(const std::string& name);  // from here only: the node stays
  static void RemoveAllReourseNode();

 private:
  static Task<Ref<Node>> kept(std::string name, Task<Ref<Node>> making, Ref<Node> parent, glm::vec3 pos,
                              bool isActive);
  static void CheckResourceCountLimit();

  inline static OrderedMap<std::string, Ref<Node>> objs_;
};

}  // namespace citywalk
