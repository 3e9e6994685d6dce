#pragma once
#include "app/guide/audio/music_play.hpp"
#include "app/town/records/figure_dto.hpp"
#include "app/town/records/place_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/image_text_view.hpp"

namespace citywalk {

// What is known of a place. Each filling sets all of it, so that nothing stays of the place before.
class PlaceInfoMainView : public Component {
 public:
  void SetPlace(const SharedPlace& place, int exploreId, Scope& showing);
  void SetPublicPlace(const SharedPublicPlace& place, Scope& showing);
  void SetCard(const std::optional<std::vector<SharedFigure>>& figures);
  // Whether facts and an article are all that there is of this kind
  static bool OnlyInfoAndNoteView(PublicPlaceType type) {
    return type == PublicPlaceType::Hot || type == PublicPlaceType::Cate;
  }
  void HideSomeGo();                                           // what only sights have
  static void ShowLabel(const std::string& label, Node& row);  // in a Tag

  void OnCreate() override;

 private:
  struct Fact {
    const char* Caption;
    std::string Text;
  };
  void showArticle(const std::string& file, Scope& showing);
  void show(const auto& place, std::vector<Fact> facts, Scope& showing);

  Ref<RawImage> topImage;
  Ref<Label> placeNameText, introText;
  std::vector<Ref<Image>> hots;
  std::shared_ptr<Material> grayMat;  // of those that it doesn't reach
  Ref<ItemList> labels, infos, cards;
  Ref<Node> phoneBtn, cardArea;
  std::vector<Ref<Node>> unNeedGos;
  Ref<MusicPlayFrameGui> audio;
  Ref<ImageTextView> noteView;
  Ref<ListNote> noArticle;
  FIELDS(PlaceInfoMainView, Component, topImage, placeNameText, introText, hots, grayMat, labels, infos,
         cards, phoneBtn, cardArea, unNeedGos, audio, noteView, noArticle)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
