#include "app/shop/service/self_guide_tour_service.hpp"

namespace citywalk {

namespace {

struct TravellerBody {
  int id = 0;
  std::string name;
  int cert_type = 0;
  std::string cert_no;
};
BOOST_DESCRIBE_STRUCT(TravellerBody, (), (id, name, cert_type, cert_no))

std::string Number(auto value) { return std::to_string(static_cast<int>(value)); }
}  // namespace

// Food

Task<SharedList<FoodItemDto>> SelfGuideTourService::GetFoodList(FoodListParamsDto parameters) {
  return AskList<FoodItemDto>("/food/food-list", {.Parameters = {{"page", Number(parameters.page)},
                                                                 {"limit", Number(parameters.limit)},
                                                                 {"scenic", Number(parameters.scenic_id)},
                                                                 {"city", parameters.city_id},
                                                                 {"cate_id", Number(parameters.cate_id)},
                                                                 {"sort", Number(parameters.sort)}},
                                                  .Cache = true});
}

Task<FoodDetailDto> SelfGuideTourService::GetFoodDetailById(int goodId) {
  return Rest().Value<FoodDetailDto>(fmt::format("/food/food-detail?goods_id={}", goodId));
}

Task<SharedList<CategoryInfo>> SelfGuideTourService::GetCategorysByType(int type, int num) {
  return AskList<CategoryInfo>(fmt::format("/index/category-list?limit={}&type={}", num, type),
                               {.KeptAnywhere = true});
}

Task<SharedList<MyFoodDto>> SelfGuideTourService::GetMyFoods(int page, int limit) {
  return AskList<MyFoodDto>(fmt::format("/food/get-user-food-list?&limit={}&page={}", limit, page),
                            {.KeptAnywhere = true});
}

Task<SharedList<MyFoodDto>> SelfGuideTourService::GetMyFoodsByStatus(FoodStatus status, int page, int limit) {
  return AskList<MyFoodDto>(
      fmt::format("/food/get-user-food-list?status={}&limit={}&page={}", Number(status), limit, page),
      {.KeptAnywhere = true});
}

Task<std::shared_ptr<MyFoodInfoDto>> SelfGuideTourService::GetUserFoodDetail(int id) {
  return Rest().Value<std::shared_ptr<MyFoodInfoDto>>(
      "/food/get-user-food-detail", {.Parameters = {{"id", Number(id)}}, .KeptAnywhere = true});
}

// Tickets

Task<MyTicketInfoDto> SelfGuideTourService::GetMyTicketInfo(int id) {
  return Rest().Value<MyTicketInfoDto>("/ticket/get-user-ticket-info",
                                       {.Parameters = {{"id", Number(id)}}, .KeptAnywhere = true});
}

Task<SharedList<TicketStoreInfoDto>> SelfGuideTourService::GetTicketList(TicketConditionDto dto) {
  return AskList<TicketStoreInfoDto>("/ticket/place-list", {.Parameters = {{"city_id", dto.city},
                                                                           {"scenic_id", Number(dto.scenic)},
                                                                           {"limit", Number(dto.limit)},
                                                                           {"page", Number(dto.page)},
                                                                           {"orderby", Number(dto.orderby)}},
                                                            .Cache = true});
}

Task<TicketDetailDto> SelfGuideTourService::GetTicketDetail(int place_id) {
  return Rest().Value<TicketDetailDto>("/ticket/place-detail",
                                       {.Parameters = {{"place_id", Number(place_id)}}});
}

Task<SharedList<TicketCommentDto>> SelfGuideTourService::GetTicketComments(int place_id, int page,
                                                                           int maxLimit) {
  return AskList<TicketCommentDto>(
      "/ticket/user-ticket-comment-list",
      {.Parameters = {{"place_id", Number(place_id)}, {"page", Number(page)}, {"limit", Number(maxLimit)}},
       .KeptAnywhere = true});
}

Task<RestService::Result<TicketBookDto>> SelfGuideTourService::TicketOrder(TicketOrderDto order) {
  return Rest().HttpPost<TicketBookDto>("/ticket/place-order", ToJson(order));
}

Task<bool> SelfGuideTourService::GetCancelTicket(int id) {
  return Rest().Done("/ticket/refund-order", {.Parameters = {{"id", Number(id)}}, .New = false});
}

Task<std::optional<std::vector<ConditionData>>> SelfGuideTourService::GetTicketConditionData(
    std::string cityCode) {
  ScenicList scenics = co_await LBSService::Instance->GetScenicsByCity(cityCode);
  if (!scenics) co_return std::nullopt;
  ConditionData areas{.Key = TicketPlay.front().Key};
  CityScenicesLists.clear();
  for (int number = 1; auto& scenic : *scenics) {
    areas.Value[number] = scenic->name;
    CityScenicesLists[number++] = scenic;
  }
  co_return std::vector<ConditionData>{std::move(areas)};
}

// Travellers

Task<SharedList<RealNameDto>> SelfGuideTourService::GetRealNameInfoList() {
  return AskList<RealNameDto>("/realname/list", {.KeptAnywhere = true});
}

Task<std::shared_ptr<RealNameDto>> SelfGuideTourService::GetRealNameInfoById(int id) {
  return Rest().Value<std::shared_ptr<RealNameDto>>(fmt::format("/realname/info?id={}", id),
                                                    {.KeptAnywhere = true, .New = false});
}

Task<bool> SelfGuideTourService::DelRealNameInfoById(int id) {
  return Rest().Done(fmt::format("/realname/del?id={}", id));
}

Task<std::shared_ptr<RealNameDto>> SelfGuideTourService::SaveRealNameInfo(std::string name, int certType,
                                                                          std::string certNum, int id) {
  auto answer = co_await Rest().HttpPost<std::shared_ptr<RealNameDto>>(
      "/realname/save", ToJson(TravellerBody{id, name, certType, certNum}));
  co_return answer && answer->status && answer->data ? *answer->data : nullptr;
}

}  // namespace citywalk
