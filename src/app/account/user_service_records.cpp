#include "app/account/user_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {

namespace {

struct ChangeUserInfoGradeDto {
  int amount = 0, is_enable = 0;
  std::string gold_name, gold_image, gold_unit;
};
BOOST_DESCRIBE_STRUCT(ChangeUserInfoGradeDto, (), (amount, is_enable, gold_name, gold_image, gold_unit))

struct VisitorsDto {
  std::string enable;
};
BOOST_DESCRIBE_STRUCT(VisitorsDto, (), (enable))

template <class T>
Task<T> Fetch(std::string path, RestParameters parameters = {}) {
  return RestService::Instance->Value<T>(std::move(path), {.Parameters = std::move(parameters)});
}

}  // namespace

Task<bool> UserService::IsVisit() {
  co_return (co_await Fetch<VisitorsDto>("/account/get_visitor")).enable == "true";
}

Task<UserService::Page<PackageCommentDto>> UserService::GetPackageComments(std::string goodIds, int page,
                                                                           int nums) {
  return Rest().Value<Page<PackageCommentDto>>(
      "/goods/comments",
      {.Parameters = {{"goods_id", goodIds}, {"page", std::to_string(page)}, {"limit", std::to_string(nums)}},
       .KeptAnywhere = true});
}

Task<std::optional<GiveTourDto>> UserService::GetGiveInfo(int id) {
  return Fetch<std::optional<GiveTourDto>>("/goods/give-package-info", {{"id", std::to_string(id)}});
}

Task<UserService::Page<GradeTaskDto>> UserService::GetGradeTask() {
  return Fetch<Page<GradeTaskDto>>("/task/get-task-list");
}

Task<bool> UserService::GetGradeTaskAward(int gradeTaskId) {
  return RestService::Instance->Done("/task/get-task-award",
                                     {.Parameters = {{"id", std::to_string(gradeTaskId)}}});
}

Task<UserService::Page<LotteryRecordDto>> UserService::GetGradeRecordsHph() {
  return Fetch<Page<LotteryRecordDto>>("/luckdraw/get-award-record");
}

Task<int> UserService::SpendGoldFunction(int type) {
  auto price = co_await Fetch<ChangeUserInfoGradeDto>("/gold/get-gold-spend", {{"id", std::to_string(type)}});
  co_return price.is_enable == 1 ? price.amount : 0;
}

Task<std::vector<LevelNameDto>> UserService::GetAllLevelNames() {
  return Fetch<List<LevelNameDto>>("/level/get-level-names");
}

Task<UserService::Page<PlayLevelDto>> UserService::GetUserLevelDatas() {
  return Fetch<Page<PlayLevelDto>>("/level/get-user-level-data");
}

}  // namespace citywalk
