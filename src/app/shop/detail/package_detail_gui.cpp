#include "app/shop/detail/package_detail_gui.hpp"

#include "app/main/main_footer.hpp"
#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/detail/package_comment_item.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_header.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(PackageDetailGui);

void PackageDetailGui::Init() {
  BaseGui::Init();
  table->MaxLoadDataNum = 15;
  select->InitData();
  select->ChooseChange = {this, &PackageDetailGui::choose};
  IntroView->OutLineView->OnClick = {this, [this] { select->ChooseTitle(TitleType::Line); }};
  IntroView->IntroView->OnNoticeClick = {NoticeView.Get(), &SelfGuideNoticeView::Open};
  OnClick("MapBtn", [] { MainFooter::LeadToLines(); });
  OnClick("ServiceBtn", [] { TipManager::Instance->ShowMessagePanel(); });
  observe();
}

void PackageDetailGui::observe() {
  auto withInfo = [this](const char* name, Callback<const PackageTourInfoDto&> show) {
    AddObserver(name, {this, [show](const Args& args) {
                         if (auto info = args.Get<SharedPackageInfo>(0)) show(*info);
                       }});
  };
  AddObserver(NotificationName::Package_RefreshInfo,
              {this, [this](const Args& args) { refreshInfo(args.Need<SharedPackageInfo>(0)); }});
  withInfo(NotificationName::Package_RefreshInfoDelay, {IntroView.Get(), &PackageIntroView::SetDataDelay});
  withInfo(NotificationName::Package_RefreshPrice, {BottomView.Get(), &SelfGuideBottomView::RefreshPrice});
  AddObserver(NotificationName::Package_RefreshMasterInfo,
              {this, [this](const Args& args) {
                 IntroView->IntroView->RefreshMasterView(args.Get<SharedMaster>(0));
               }});
  AddObserver(NotificationName::Package_HasNoStock,
              {this, [this](const Args&) { BottomView->RefreshStock(); }});
  AddObserver(NotificationName::Package_RefreshLine,
              {this, [this](const Args& args) {
                 LineInfoView->RefreshLineView(args.Get<std::vector<ChildPackage>>(0));
               }});
  AddObserver(NotificationName::Package_RefreshMiddlePackage,
              {this, [this](const Args& args) {
                 auto contents = args.Get<std::vector<SharedMiddlePackage>>(1);
                 lineLoaded_ = !contents.empty();
                 LineInfoView->ChooseMiddlePackage(args.Get<int>(0), contents, args.Get<std::string>(3));
               }});
}

// A package

void PackageDetailGui::SetArgs() {
  showRecord(false);
  showTour(args.Get<std::string>(1), args.Get<std::string>(2));
  NoticeView->RefreshView({});
  load(CmdName::Package_LoadInfo);
}

void PackageDetailGui::OnInitDataEnd() {
  BaseGui::OnInitDataEnd();
  load(CmdName::Package_LoadInfoDelay);
}

void PackageDetailGui::load(const char* command) {
  if (args.Count() > 0) SendCommand(CtrlName::SelfGuidePackageCtrl, command, {args.Need<int>(0)});
}

void PackageDetailGui::showRecord(bool known) {
  known_ = known;
  lineLoaded_ = false;
  table->ResetData(true);
  table->node().SetActive(known);
  empty->SetActive(!known);
  BottomView->node().SetActive(known);
  showHeader(!known);
}

// All that is known without a record.
void PackageDetailGui::showTour(const std::string& name, const std::string& picture) {
  if (!name.empty()) Header->SetTitle(TextLineExtensions::AstrictText(name, 14));
  tourImage->node().SetActive(!picture.empty());
  pictures_.Show(Opening(), picture, tourImage);
}

void PackageDetailGui::refreshInfo(const SharedPackageInfo& info) {
  name_ = info->name;
  showRecord(true);
  TopView->SetData(*info);
  select->SetCommentNum(info->comment_count);
  IntroView->SetData(*info);
  BottomView->RefreshView(*info);
  NoticeView->RefreshView(*info);
  select->SetDefaultTitle(TitleType::Product);
  choose(select->GetTitleType());
}

// Its sections

void PackageDetailGui::choose(TitleType type) {
  IntroView->node().SetActive(type == TitleType::Product);
  LineInfoView->node().SetActive(type == TitleType::Line);
  table->ResetData(false);
  // A page that was read far down shows the next section from its beginning.
  Node& content = *table->WaterfallTableView->ScrollRect->content;
  float above = selectPlace->Position().y - selectBar->Position().y;
  if (above > 0) content.SetAnchoredPosition({0, content.AnchoredPosition().y - above});
  if (type == TitleType::Line && !lineLoaded_)
    SendCommand(CtrlName::SelfGuidePackageCtrl, CmdName::Package_LoadLine);
  if (type == TitleType::Comment)
    table->Show(
        [](int page, int limit) { return SelfGuidePackageCtrl::Instance->LoadPackageComment(page, limit); },
        &PackageCommentItem::SetData);
}

// The title bar covers the pictures only once they have been scrolled away, and the titles of the sections
// stay below it.
void PackageDetailGui::OnLateUpdate() {
  if (!known_) return;
  constexpr float kPictures = 244;
  float at = table->WaterfallTableView->ScrollRect->content->AnchoredPosition().y;
  if (at >= kPictures != scrolled_) showHeader(!scrolled_);
  Node& place = selectPlace->Position().y > selectBar->Position().y ? *selectBar : *selectPlace;
  if (select->node().Parent() != &place) select->node().SetParent(place);
}

void PackageDetailGui::showHeader(bool scrolled) {
  scrolled_ = scrolled;
  Header->SetIsTransparentBackground(!scrolled);
  Header->SetBackType(scrolled ? GuiHeader::BackType::Normal : GuiHeader::BackType::Round);
  Header->SetTitle(!scrolled ? "" : known_ ? TextLineExtensions::AstrictText(name_, 14) : "行程详情");
}

}  // namespace citywalk
