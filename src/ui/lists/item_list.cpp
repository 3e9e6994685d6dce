#include "ui/lists/item_list.hpp"

namespace citywalk {
HOST_COMPONENT(ItemList);
HOST_COMPONENT(RowFilling);
}  // namespace citywalk
