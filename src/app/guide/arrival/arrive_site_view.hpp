#pragma once
#include "app/guide/arrival/arrival_panel.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// The number of a page in the strip below. "SitePop_ChangeImage" chooses one.
class SiteImageItem : public Component {
 public:
  void SetData(int index, const TriggerInfo& page);
  void ChangeStatus(bool chosen);
  void ChangeScale(bool smaller);

  void OnCreate() override;

 private:
  Ref<Image> selectBg;
  Ref<Label> indexText;
  Ref<Node> playImage;
  Color selected, unselected, selectedInk, unselectedInk;
  FIELDS(SiteImageItem, Component, selectBg, indexText, playImage, selected, unselected, selectedInk,
         unselectedInk)
  int indexNum_ = 0;  // from 1
  bool speaks_ = false, chosen_ = false, small_ = false;
};

// The pages of a station. Each is read out, then comes the next that wasn't heard; whoever only watches sees
// them turn by themselves.
class ArriveSiteView : public ArrivalPanel {
 public:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void show(Scope& opening) override;

  // Pages, numbered from 1
  int count() const { return static_cast<int>(heard_.size()); }
  void choose(int page, bool waits = true);
  void changeImage(const Args& args);
  void drawPage(const TriggerInfo& page);
  void audioEnded(int visit, int page);
  Task<> turnLater(Scope& page);

  // The strip: five numbers are seen at once, those at its ends smaller
  void showStrip();
  SiteImageItem& thumbnail(int index) const;
  void sizeThumbnails();
  void glideTo(int left);
  void stripMoved();

  Ref<Image> poster;  // the picture of a page without a title
  Ref<Node> ground;   // behind that of others
  Ref<ScrollArea> scrollRect, scrollView;
  Ref<ItemList> itemList;
  float delayTime = 30;
  FIELDS(ArriveSiteView, ArrivalPanel, poster, ground, scrollRect, scrollView, itemList, delayTime)

  std::vector<bool> heard_;
  int visit_ = 0, current_ = 0, left_ = 0;
  bool posterLow_ = false;
  Tween glide_;
  Scope page_{*this};
};

}  // namespace citywalk
