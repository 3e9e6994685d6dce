#pragma once
#include "framework/kernel/service_manager.hpp"
#include "framework/text/comma_list.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// What there is to know about an area.
struct GeneralSituationDto {
  int id = 0, scenic_id = 0;
  std::string name, cover, intro, address, open_time, video;
  std::string json;  // its article
};
BOOST_DESCRIBE_STRUCT(GeneralSituationDto, (),
                      (id, scenic_id, name, cover, intro, address, open_time, video, json))

struct ScenicSpotPlaceDto {
  int id = 0;
  std::string name, ticket_cover, labels;
  std::vector<std::string> Labels() const { return SplitAtCommas(labels); }
};
BOOST_DESCRIBE_STRUCT(ScenicSpotPlaceDto, (), (id, name, ticket_cover, labels))

// Areas as a whole.
class ScenicSpotService : public ServiceBase {
 public:
  inline static Ref<ScenicSpotService> Instance;

  // Fetched once for each area; null when it can't be had
  Task<std::shared_ptr<GeneralSituationDto>> GetGeneralSituationById(int scenicId);
  Task<SharedList<ScenicSpotPlaceDto>> GetPlacesByCount(int startIndex, int count);  // of the current area
};

}  // namespace citywalk
