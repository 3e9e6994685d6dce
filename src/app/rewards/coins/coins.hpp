#pragma once
#include "app/account/user_info_service.hpp"

namespace citywalk {

// The app's own coins that a visitor has; 0 while nobody is known.
inline int CoinsOf(const SharedUser& user) {
  if (!user) return 0;
  auto coins = std::ranges::find(user->golds, 1, &UserGold::gold_id);
  return coins == user->golds.end() ? 0 : coins->amount;
}

}  // namespace citywalk
