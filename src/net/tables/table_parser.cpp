#include "net/tables/table_parser.hpp"

#include "host/base/files.hpp"
#include "host/base/ordered_map.hpp"

namespace citywalk {
namespace {

using Cells = OrderedMap<std::string, JsonValue>;

}  // namespace

std::vector<JsonValue> TableParser::CheckedRows(std::string_view text) {
  auto rows = FromJson<std::vector<JsonValue>>(text);
  if (!rows) throw std::runtime_error("not a list of rows");
  for (auto& row : *rows) {
    auto cells = row.As<Cells>();
    if (!cells) throw std::runtime_error("a row is no object");
    auto id = cells->find("Id");
    if (id != cells->end() && id->second && !id->second.As<int>())
      throw std::runtime_error("an Id is no whole number");
  }
  return std::move(*rows);
}

std::vector<std::string> TableParser::GetTableHeaders(const std::string& path) {
  std::vector<std::string> headers;
  if (!std::filesystem::exists(path + ".json")) return headers;
  auto rows = CheckedRows(ReadFile(path + ".json"));
  auto first = rows.empty() ? Cells() : *rows[0].As<Cells>();
  for (auto& [header, cell] : first) headers.push_back(header);
  return headers;
}

bool TableParser::IsInt(double a) { return a - std::trunc(a) < 1e-10; }

}  // namespace citywalk
