#pragma once
#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/kernel/controller_base.hpp"
#include "records/goods.hpp"

namespace citywalk {

// An order of packages as it was placed.
struct MemberPackageOrder {
  int Id = 0;
  std::string Name, Sum;
  float Price = 0;
  std::string OrderNo;
};

// A group of the costs of an order.
struct PackageAddingDetailItem {
  int GoodId = 0;
  std::string Name;
  float UnitPrice = 0;
  int Num = 0;

  std::string PriceStr() const;
};
struct PackageAddingDetail {
  std::string Title;
  std::vector<PackageAddingDetailItem> Items;

  float Price() const;
};

// What the pages of the shop share: the package that is looked at, what is ordered, and what the visitor
// owns.
class SelfGuidePackageCtrl : public ControllerBase {
 public:
  inline static Ref<SelfGuidePackageCtrl> Instance;
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  void OnCreate() override;

  // A page of packages
  Task<SharedList<PackageTourDto>> LoadData(PackageTourConditionDto condition);

  // The package that is looked at; the pages hear of it by notifications
  SharedPackageInfo PackageInfo;
  int SelectMiddlePackageId = 0, SelectMiddlePackageGoodId = 0;  // its chosen variant
  std::vector<PackageCommentDto> Comments;
  Task<std::optional<std::vector<PackageCommentDto>>> LoadPackageComment(int curPage, int maxNum);

  Task<bool> LoadImageText(int id);  // what a variant contains, or all of a package; false: it failed

  // Favourites, as far as they are known. Both end when the server has answered.
  bool GetCollectStatus(int id) const;
  Task<> CollectPackage();
  Task<> CancelCollect();

  // The order
  int PackageBuyNum = 0;
  int SelectTripPackageId = 0;  // the ordered variant
  std::string BuyerName, BuyerIdCardNum, BuyerPhone;
  SharedList<MiddlePackageTicket> allTickets, addTickets;  // that are offered, and those with number and date
  const ChildPackage* ChooseChildePackage() const;
  bool NoStock() const;
  bool HasTicket() const { return addTickets && !addTickets->empty(); }
  bool ContainsUnselectedDateTicket() const;
  bool VisitorInfoUnField() const;
  bool InfoIsFeildIn() const;  // tells the buyer what is missing
  SharedList<MiddlePackageTicket> GetAddTickets();
  float CurPackageMoney() const;
  float AllPackageMoney() const;
  float AllTicketMoney() const;
  float AllMoney() const { return AllPackageMoney() + AllTicketMoney(); }
  std::vector<PackageAddingDetail> PackageAddingDetails() const;

  // What the visitor has bought, the record of the chosen line first
  std::vector<SharedRecord> RecordDatas;
  Task<bool> LoadRecords(int recordPage, int limit);  // false: it failed

  // The codes of the item that was asked for last
  int UserPackageItemId = 0;
  std::optional<std::vector<PackageCodeDetails>> Codes;
  Task<> GetCodeDetails(int userPackageItemId);
  const PackageCodeDetails* GetUnUseCode() const;

  // Presents
  int UserSaleItemId = 0;
  std::shared_ptr<citywalk::SaleCodeDto> SaleCodeDto;
  Task<std::shared_ptr<citywalk::SaleCodeDto>> GetPackageCode(int userSaleItemId);
  std::vector<SharedReceived> MyPackages;
  Task<> LoadData(int curPage, int maxDataNum);

 private:
  Task<> loadInfo(int id);
  Task<> loadInfoDelay(int id);
  Task<> refreshPrice();
  Task<> chooseVariant();
  void loadLine();
  Task<> loadComments(int page, int limit);
  void forgetFavourites(const Args& args);

  void loadTripLine();
  Task<> loadTickets();
  Task<> order();
  Task<> placeOrder();
  Task<> fetchLines(std::vector<SharedRecord> records);

  std::map<int, bool> favourites_;  // by package
  bool foundTheTop_ = false;
  int recordList_ = 0;  // counts the first pages
};

}  // namespace citywalk
