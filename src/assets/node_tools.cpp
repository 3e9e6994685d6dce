/*
 * Makes model nodes through ResourceUtils unless the shared map objs_ already holds one under that
 * name. Each maker asks ExistReourseNode first, which also trims the map, then waits for the load
 * and lets Put attach the result. The makers that go through kept enter their node in the map; the
 * other two leave it to whoever asked.
 */
#include "assets/node_tools.hpp"

#include "assets/resource_utils.hpp"
#include "host/stage/component.hpp"

namespace citywalk {
namespace {

// Null when there is no such model, or nothing left to put it under.
Node* Put(Ref<Node> made, Ref<Node> parent, bool isActive) {
  // The node is already on the stage at this point, so without a parent it has to be destroyed
  // here: the caller only gets null.
  if (made && !parent) made->Destroy();
  if (!made || !parent) return nullptr;
  made->SetParent(*parent);
  made->SetActive(isActive);
  return made;
}

}  // namespace

Task<Ref<Node>> NodeTools::RourseNodeLocal(std::string name, Ref<Node> parent, glm::vec3 pos, bool isActive) {
  if (Node* known = ExistReourseNode(name)) co_return known;
  co_return co_await kept(name, ResourceUtils::SetTemplate(name), parent, pos, isActive);
}

Task<Ref<Node>> NodeTools::ResourseNodeArea(std::string assetName, std::string name, Ref<Node> parent,
                                            glm::vec3 pos, bool isActive) {
  if (Node* known = ExistReourseNode(name)) co_return known;
  co_return co_await kept(name, ResourceUtils::SetAreaTemplate(assetName, name), parent, pos, isActive);
}

Task<Ref<Node>> NodeTools::kept(std::string name, Task<Ref<Node>> making, Ref<Node> parent, glm::vec3 pos,
                                bool isActive) {
  Node* node = Put(co_await making, parent, isActive);
  if (!node) co_return nullptr;
  node->SetLocalPosition(pos);
  // An entry that is there stays: when two loads of one name overlap, the first to finish is kept,
  // and the second node is returned but not held here.
  objs_.try_emplace(name, node);
  co_return node;
}

Task<Ref<Node>> NodeTools::RourseNode(std::string name, Ref<Node> parent, glm::vec3 pos, bool isActive) {
  if (Node* known = ExistReourseNode(name)) co_return known;
  Node* node = Put(co_await ResourceUtils::SetTemplate(name), parent, isActive);
  if (node) node->SetPosition(pos);
  co_return node;
}

Task<Ref<Node>> NodeTools::RourseNodeDefault(std::string name, Ref<Node> parent, bool isActive) {
  if (Node* known = ExistReourseNode(name)) co_return known;
  co_return Put(co_await ResourceUtils::SetTemplate(name), parent, isActive);
}

// One that was destroyed elsewhere is forgotten.
Node* NodeTools::ExistReourseNode(const std::string& name) {
  CheckResourceCountLimit();
  auto known = objs_.find(name);
  if (known == objs_.end()) return nullptr;
  Node* node = known->second;
  if (!node) objs_.erase(known);
  return node;
}

void NodeTools::CheckResourceCountLimit() {
  // With 15 entries nothing goes, and the new one makes 16. The next lookup finds 16 and first
  // removes one.
  constexpr size_t kMost = 15;  // before one more is made
  if (objs_.size() <= kMost) return;
  // Copied out before the erase, which ends the entry that the iterator points to.
  Ref<Node> oldest = objs_.begin()->second;
  objs_.erase(objs_.begin());
  if (oldest) oldest->Destroy();
}

void NodeTools::RemoveReourseNode(const std::string& name) { objs_.erase(name); }
void NodeTools::RemoveAllReourseNode() { objs_.clear(); }

}  // namespace citywalk
