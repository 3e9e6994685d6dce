#pragma once
#include "app/example/example_gui.hpp"
#include "app/guide/audio/music_play.hpp"
#include "app/guide/pages/theme_intro_images.hpp"
#include "app/map/overlays/map_landmark.hpp"
#include "ui/choices/add_num_ctr.hpp"
#include "ui/choices/comment_star.hpp"
#include "ui/choices/status_item.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/auto_adjust_grid_layout.hpp"
#include "ui/lists/irregular_table_view.hpp"
#include "ui/lists/label_item.hpp"
#include "ui/lists/loop_list.hpp"
#include "ui/media/carousel.hpp"
#include "ui/media/image_text_view.hpp"
#include "ui/media/qt_video_player.hpp"
#include "ui/text/fitter_by_text.hpp"
#include "ui/text/hyperlink_text.hpp"

namespace citywalk {

struct ToolkitShop {
  std::string name, address, icon, since;
};
struct ToolkitTale {
  std::string title, text;
};
struct ToolkitDto {
  std::vector<ToolkitShop> shops;
  std::vector<ToolkitTale> tales;
  std::vector<std::string> tastes;
  std::string intro;
};
BOOST_DESCRIBE_STRUCT(ToolkitShop, (), (name, address, icon, since))
BOOST_DESCRIBE_STRUCT(ToolkitTale, (), (title, text))
BOOST_DESCRIBE_STRUCT(ToolkitDto, (), (shops, tales, tastes, intro))

class ToolkitShopRow : public Component {
 public:
  void Show(const ToolkitShop& shop);
  void ShowSelected(bool selected) { check->SetActive(selected); }

 private:
  Ref<RawImage> icon;
  Ref<Label> title, note;
  Ref<Node> check;
  FIELDS(ToolkitShopRow, Component, icon, title, note, check)
};

class ToolkitNoteCell : public IrregularTableViewCell {
 public:
  void Show(const SharedNote& note, Scope& filling);

 private:
  Ref<Image> picture;
  Ref<Label> title, days, partner;
  FIELDS(ToolkitNoteCell, IrregularTableViewCell, picture, title, days, partner)
  Texture2DCacheTools::Names cachedTextures_;
};

class ToolkitTaleCell : public IrregularTableViewCell {
 public:
  void Show(const ToolkitTale& tale);

 private:
  Ref<Label> title, text;
  FIELDS(ToolkitTaleCell, IrregularTableViewCell, title, text)
};

// A page with every list and control that pages are made of: the town's shops, its visitors' notes, its
// tales, and an order.
class ToolkitGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void showTab(int position);

  // The guide
  void showGuide();
  Task<> watchFilm(Scope& paging);

  // The order
  void initOrder();
  void showOrder();
  void showPrice(int number, int before);
  void tooMany(int wanted);
  void order();

  Ref<ToggleGroupPanel> tabs;
  std::vector<Ref<Node>> panels;
  Ref<TableView> shops;
  Ref<PageTableView> notes;
  Ref<IrregularTableView> tales;
  Ref<ItemList> tastes;
  Ref<AddNumCtr> number;
  Ref<CommentStar> stars;
  Ref<StatusItem> favourite;
  Ref<Label> intro, price;
  Ref<Image> cake;
  Ref<SetCarousel> pictures;
  Ref<ThemeIntroImages> introImages;
  Ref<ImageTextView> article;
  Ref<FigureMusicPlay> audio;
  Ref<LoopList> headlines;
  Ref<FitterByText> unit;
  Ref<HyperlinkText> rules;
  Ref<MapLandmark> landmark;
  Ref<Node> quarter;
  FIELDS(ToolkitGui, BaseGui, tabs, panels, shops, notes, tales, tastes, number, stars, favourite, intro,
         price, cake, unit, rules, pictures, introImages, article, audio, headlines, landmark, quarter)

  ToolkitDto town_;
  std::vector<std::string> pictures_;  // of the server, shared with other screens while they are shown
  std::string taste_;
  Ref<QtVideoPlayer> film_;
  Scope paging_{*this};
};

}  // namespace citywalk
