#pragma once
#include <unordered_map>

#include "net/tables/table_parser.hpp"

namespace citywalk {

template <class T>
concept ITableModel = requires(const T& row) {
  row.Key();
};

// Base of the managers that hold one local table each: `T` is the record of a row, `M` the manager itself.
// Empty until Init has run and the table has arrived.
template <ITableModel T, class M>
class TableManager : public Object {
 public:
  inline static Ref<M> Ins;

  virtual std::string TableName() const = 0;
  void Init() { Reload(); }
  void Reload() { TableParser::Parse<T>(TableName(), {this, &TableManager::onLoaded}); }

  const T* GetModelById(int key) const {
    auto place = places_.find(key);
    if (place != places_.end()) return &rows_[place->second];
    LogWarning("本地{}表， 不存在Id为{}的数据！！", TableName(), key);
    return nullptr;
  }
  const std::vector<T>& GetAllModel() const { return rows_; }
  const std::vector<T>& TableData() const { return rows_; }
  template <class Wanted>
  std::vector<T> GetAllModel(Wanted comp) const {
    std::vector<T> found;
    std::copy_if(rows_.begin(), rows_.end(), std::back_inserter(found), comp);
    return found;
  }

 private:
  void onLoaded(std::vector<T> rows) {
    rows_ = std::move(rows);
    places_.clear();
    for (size_t i = 0; i < rows_.size(); ++i) places_[rows_[i].Key()] = i;
  }

  std::vector<T> rows_;
  std::unordered_map<int, size_t> places_;  // of two rows with one key, the last
};

}  // namespace citywalk
