#pragma once
#include "app/map/overlays/bubble.hpp"
#include "app/points/layers/item_point_base.hpp"
#include "assets/texture_2d_cache_tools.hpp"

namespace citywalk {

// A point of the chosen line. It keeps its name and picture to itself until the visitor has been there, and
// calls them with a speech bubble.
class RouteMarker : public ItemPointBase {
 public:
  void Say(const Room& room) const override;
  void SayOnOverview(const Room& room) const override { bubble->SayOnOverview(room); }

 protected:
  struct Progress {
    bool Done = false;
    std::string Name, LockedName;
    std::string Bubble;
    Color NameColor;
  };
  void show(const Progress& progress);

  Ref<Node> complete, imComplete;
  Ref<citywalk::Bubble> bubble;
  FIELDS(RouteMarker, ItemPointBase, complete, imComplete, bubble)
};

// An exploration point, or a group of them with their number.
class ViewExplore : public RouteMarker {
 public:
  void InitData() override;
  void doneExplore() { InitData(); }

  void Loaded() override;

 protected:
  std::string posInMapUI() const override;
  ClickPoiDto click() override;

 private:
  void showGroup(const DataExplore& data);
  void showPoint(const ExploreDto& explore);
  void refreshPoiExplore(const Args& args);

  Ref<Label> togetherNum;
  Ref<RawImage> headImage, box;
  Ref<Node> single, together, areaIcon;
  FIELDS(ViewExplore, RouteMarker, togetherNum, headImage, box, single, together, areaIcon)
  Texture2DCacheTools::Names cachedTextures_;
};

// A station, with its number. Without room over its pin its bubble's words stand in place of the name, which
// isn't told yet.
class ViewSite : public RouteMarker {
 public:
  void Say(const Room& room) const override;
  void InitData() override;
  void Loaded() override;

 protected:
  std::string posInMapUI() const override { return record().PosInMapUI(); }
  ClickPoiDto click() override;

 private:
  LineSite& record() const { return *point<DataSite>().lineSite; }
  void refreshPoiSite(const Args& args);

  Ref<Label> num, bubbleBelow;
  FIELDS(ViewSite, RouteMarker, num, bubbleBelow)
};

// Somebody who has something to tell.
class ViewExpert : public RouteMarker {
 public:
  void InitData() override;

 protected:
  std::string posInMapUI() const override { return record().PosInMapUI(); }
  ClickPoiDto click() override;

 private:
  ExpertDto& record() const { return *point<DataExpert>().expertDto; }
  FIELDS(ViewExpert, RouteMarker)
};

}  // namespace citywalk
