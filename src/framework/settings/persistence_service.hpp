#pragma once
#include <boost/core/type_name.hpp>

#include "framework/kernel/service_manager.hpp"
#include "host/data/json.hpp"

namespace citywalk {

// Keeps one record of each class across runs, encrypted in the device's preferences.
class PersistenceService : public ServiceBase {
 public:
  // What was saved last; a new record when nothing is stored, none when what is stored can't be read.
  template <class T>
  std::shared_ptr<T> Load() const {
    std::string name = nameOf<T>();
    if (auto saved = cache_.find(name); saved != cache_.end())
      return std::static_pointer_cast<T>(saved->second);
    if (!stored(name)) return std::make_shared<T>();
    auto text = read(name);
    auto record = text ? FromJson<T>(*text) : std::nullopt;
    return record ? std::make_shared<T>(std::move(*record)) : nullptr;
  }
  template <class T>
  void Save(std::shared_ptr<T> data) {
    write(nameOf<T>(), ToJson(*data));
    cache_[nameOf<T>()] = std::move(data);
  }
  template <class T>
  void Clean() {
    cache_.erase(nameOf<T>());
    forget(nameOf<T>());
  }

  void Setup() override;

 private:
  template <class T>
  static std::string nameOf() {
    std::string name = boost::core::type_name<T>();
    return name.substr(name.rfind(':') + 1);
  }
  static std::string keyOf(const std::string& name);
  bool stored(const std::string& name) const;
  std::optional<std::string> read(const std::string& name) const;
  void write(const std::string& name, const std::string& json);
  void forget(const std::string& name);

  std::map<std::string, std::shared_ptr<void>> cache_;
};

}  // namespace citywalk
