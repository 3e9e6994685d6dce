#pragma once
#include <any>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace citywalk {

// Keeps plain objects for another use. A capacity below 1 takes back any number and hands out new ones only.
template <class T>
class ClassObjectPool {
 public:
  explicit ClassObjectPool(int capacity) : maxCount(capacity) {
    for (int i = 0; i < capacity; ++i) pool.push_back(std::make_shared<T>());
  }
  std::shared_ptr<T> Spawn(bool createIfPoolEmpty) {
    std::shared_ptr<T> object;
    if (maxCount >= 1 && !pool.empty()) {
      object = std::move(pool.back());
      pool.pop_back();
    } else if (createIfPoolEmpty) {
      object = std::make_shared<T>();
    }
    if (object) ++noRecycleCount;
    return object;
  }
  bool Recycle(std::shared_ptr<T> object) {
    if (!object) return false;
    --noRecycleCount;
    if (maxCount >= 1 && static_cast<int>(pool.size()) >= maxCount) return false;
    pool.push_back(std::move(object));
    return true;
  }
  void Reset() {
    pool.clear();
    maxCount = 0;
  }

  std::vector<std::shared_ptr<T>> pool;
  int maxCount;
  int noRecycleCount = 0;  // handed out and not yet returned
};

// A plain object that exists once.
template <class T>
class Singleton {
 public:
  static T& Instance() {
    static T instance;
    return instance;
  }
};

// The same for who must know whether it has been made.
template <class T>
class BaseSingle {
 public:
  static T& GetInstance() {
    if (!instance) instance = std::make_unique<T>();
    return *instance;
  }
  static bool hasInstance() { return instance != nullptr; }

 private:
  inline static std::unique_ptr<T> instance;
};

// The pools by class; the first caller chooses the capacity.
class ObjectManager : public Singleton<ObjectManager> {
 public:
  template <class T>
  ClassObjectPool<T>& GetOrCreateClassObjectPool(int capacity) {
    auto& pool = pools_[typeid(T)];
    if (!pool) pool = std::make_shared<ClassObjectPool<T>>(capacity);
    return *std::static_pointer_cast<ClassObjectPool<T>>(pool);
  }

 private:
  std::unordered_map<std::type_index, std::shared_ptr<void>> pools_;
};

}  // namespace citywalk
