#pragma once
#include "app/ar/cards/pd_explore_figure_item.hpp"
#include "app/points/windows/poi_base_view.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "ui/text/hyperlink_text.hpp"

namespace citywalk {

// A station: its story, and the points around it as links.
class PoiSiteView : public PoiBaseView {
 public:
  void Init() override;

 protected:
  bool fill(const Args& record, Scope& shown) override;

 private:
  struct SitePlace {
    PointType Kind;
    int Id;
    std::string Name;
  };
  static std::vector<SitePlace> placesOf(const LineSite& site);
  void showPlaces();
  void openDetail();

  Ref<Label> stateName, introText, placeNums;
  Ref<HyperlinkText> places;
  Ref<Node> stateDetail;
  FIELDS(PoiSiteView, PoiBaseView, stateName, introText, placeNums, places, stateDetail)
  SharedSite data_;
  std::vector<SitePlace> places_;
};

// Somebody on the line who has something to tell.
class PoiExpertView : public PoiBaseView {
 protected:
  bool fill(const Args& record, Scope& shown) override;
  void onClose() override { Texture2DCacheTools::CleanTexture(cachedTextures_); }

 private:
  Task<> offerPages(Scope& shown, SharedExpert expert);
  void aimAt(const ExpertDto& expert, const std::string& again);

  Ref<Label> expertName, placeIntroduction;
  Ref<RawImage> headerImage;
  FIELDS(PoiExpertView, PoiBaseView, expertName, placeIntroduction, headerImage)
  Texture2DCacheTools::Names cachedTextures_;
};

// An exploration point: what is found there, or what is known of it before.
class PoiExploreView : public PoiBaseView {
 public:
  inline static Ref<PoiExploreView> Instance;
  static const std::string& NameOf(const ExploreDto& point);  // as far as the visitor may know it
  void Init() override;

 protected:
  bool fill(const Args& record, Scope& shown) override;
  void onClose() override { Texture2DCacheTools::CleanTexture(cachedTextures_); }

 private:
  void showCard(Scope& shown);
  void showAward(Scope& shown);
  void talk();
  void openSight();

  Ref<Label> placeName, placeIntroduction, typeText, goldNum, sightName;
  Ref<PdExploreFigureItem> figure;
  Ref<RawImage> goldIcon;
  std::shared_ptr<Material> defaultGray;  // of an award that is still to be won
  Ref<Node> type, goldItem, talkBtn, subPlaceType;
  FIELDS(PoiExploreView, PoiBaseView, placeName, placeIntroduction, typeText, goldNum, figure, goldIcon,
         defaultGray, type, goldItem, talkBtn, sightName, subPlaceType)
  SharedExplore exploreDto_;
  SharedPlace sight_;  // where this is found
  Texture2DCacheTools::Names cachedTextures_;
};

// A treasure box, opened or not.
class PoiBoxView : public PoiBaseView {
 protected:
  bool fill(const Args& record, Scope& shown) override;

 private:
  Task<> showBox(Scope& shown, std::string picture);

  Ref<Label> placeIntroduction;
  Ref<RawImage> boxImage;
  FIELDS(PoiBoxView, PoiBaseView, placeIntroduction, boxImage)
};

// A service point with its distance and address.
class PoiDistanceView : public PoiBaseView {
 protected:
  bool fill(const Args& record, Scope& shown) override;

 private:
  Ref<Label> placeName, placeIntroduction;
  FIELDS(PoiDistanceView, PoiBaseView, placeName, placeIntroduction)
};

}  // namespace citywalk
