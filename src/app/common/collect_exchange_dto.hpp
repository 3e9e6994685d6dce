#pragma once
#include "app/town/records/explore_dto.hpp"
#include "records/awards.hpp"

namespace citywalk {

struct CollectExchangeResultDto {
  std::string key;
  int id = 0, route_id = 0, level = 0;
  CollectExchangeState state{};
  ItemResultDto award;
  ExploreList exploration;  // the points whose cards are needed
};
BOOST_DESCRIBE_STRUCT(CollectExchangeResultDto, (), (key, id, route_id, level, state, award, exploration))

}  // namespace citywalk
