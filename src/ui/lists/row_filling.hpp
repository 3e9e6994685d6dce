#pragma once
#include <type_traits>

#include "host/stage/component.hpp"

namespace citywalk {

// Rows are used again for other records. What fills one may take some time, a picture for instance; it runs
// in the row's present filling, which ends as soon as the row is filled anew or put aside.
class RowFilling final : public Component {
 public:
  static Scope& Of(Node& row) { return row.GetOrAdd<RowFilling>().filling_; }
  static Scope& Begin(Node& row) {
    Scope& filling = Of(row);
    filling.End();
    return filling;
  }

 private:
  Scope filling_{*this};
};

namespace row_detail {
template <class T>
struct RowClass;
template <class T, class R, class... A>
struct RowClass<R (T::*)(A...)> {
  using Type = T;
};
template <class Draw, class... Data>
consteval bool Draws() {
  if constexpr (std::is_member_function_pointer_v<Draw>)
    return std::is_invocable_v<Draw, typename RowClass<Draw>::Type&, const Data&...> ||
           std::is_invocable_v<Draw, typename RowClass<Draw>::Type&, const Data&..., Scope&>;
  else
    return std::is_invocable_v<const Draw&, const Data&..., Node&> ||
           std::is_invocable_v<const Draw&, const Data&..., Node&, Scope&>;
}
}  // namespace row_detail

// Whether DrawRow can give a `draw` these data.
template <class Draw, class... Data>
concept DrawsRow = row_detail::Draws<Draw, Data...>();

// Fills a row. `draw` is a method of the row's own component, or any call that takes the data, the row and,
// if it likes, the filling's scope.
template <class Draw, class... Data>
void DrawRow(Node& row, const Draw& draw, const Data&... data) {
  Scope& filling = RowFilling::Begin(row);
  if constexpr (std::is_member_function_pointer_v<Draw>) {
    auto* component = row.Get<typename row_detail::RowClass<Draw>::Type>();
    if (!component) AnyRef().Missing();
    if constexpr (std::is_invocable_v<Draw, decltype(*component), const Data&..., Scope&>)
      (component->*draw)(data..., filling);
    else
      (component->*draw)(data...);
  } else if constexpr (std::is_invocable_v<const Draw&, const Data&..., Node&, Scope&>) {
    draw(data..., row, filling);
  } else {
    draw(data..., row);
  }
}

}  // namespace citywalk
