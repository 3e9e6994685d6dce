#pragma once
#include <functional>

#include "host/base/event.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"

namespace citywalk {

// Reads local tables: a JSON list of objects, one for each row, whose members are the cells. A row's record
// names its columns by its described fields; the column "Id" is the row's key.
class TableParser {
 public:
  // Gives the text asset of a name, whenever it arrives. Set by the asset service.
  inline static std::function<void(std::string name, Callback<std::string> callback)> LoadTxt;

  // `callback` isn't called when there is no such table, or a text that is none.
  template <class T>
  static void Parse(const std::string& tableName, Callback<std::vector<T>> callback) {
    if (!LoadTxt) return;
    auto read = [callback](std::string text) { Guard("a local table", [&] { callback(Rows<T>(text)); }); };
    LoadTxt("ModelConfigData/" + tableName, {callback.Owner(), read});
  }
  template <class T>
  static std::vector<T> Rows(std::string_view text) {
    std::vector<T> rows;
    for (auto& row : CheckedRows(text)) rows.push_back(*row.As<T>());
    return rows;
  }

  // The columns of the table file `path`.json; none when there is no such file.
  static std::vector<std::string> GetTableHeaders(const std::string& path);
  static bool IsInt(double a);  // true for every negative number

 private:
  // Throws unless all are objects, and every Id is a whole number.
  static std::vector<JsonValue> CheckedRows(std::string_view text);
};

}  // namespace citywalk
