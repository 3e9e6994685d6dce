#include "app/town/records/figure_dto.hpp"

#include "app/town/area/map_pos_service.hpp"

namespace citywalk {

std::optional<glm::vec2> FigureResultDto::Pos() const { return TwoNumbers(pos_in_unity); }
std::optional<glm::vec2> FigureExploreResultDto::Pos() const { return TwoNumbers(pos_in_unity); }

}  // namespace citywalk
