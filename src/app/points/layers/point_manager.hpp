#pragma once
#include <map>

#include "app/points/layers/item_poi.hpp"
#include "app/points/layers/point_layer.hpp"
#include "framework/kernel/args.hpp"
#include "ui/scrolling/my_scroll_rect.hpp"

namespace citywalk {

// Makes markers of the points that the map's controller has gathered. The first of several levels has none;
// on the others the server joins some points into groups.
//
// "MapUpdateItems" brings new points. When the layers are ready it posts "MapUpdateItemsComplete", and the
// map draws its levels.
class PointManager : public BaseComponent {
 public:
  inline static Ref<PointManager> Instance;

  // The nodes that hold the markers, one for each level
  void SetLayerSum(std::vector<Ref<Node>> mapPosStateList);
  int LayerSum() const { return static_cast<int>(containers_.size()); }

  std::map<int, PointLayer> PointLayers;  // by level
  void AddPointLayer(int layer, PointType kind, const PointItems& items);
  SharedPoint Find(PlaceType placeType, int itemId) const;  // on the first level that has it

  // Drawing
  void DrawPoiItem(bool noneClick, int level);
  void ResetObject();                // no markers are drawn any more
  void MapPointsScale(float scale);  // of every marker, so that it keeps its size on the screen
  void RefleshPoints(float scale);   // switches off what lies outside the view; the map's scale on this level
  Rect GetRect() const;              // what is seen of the map

  void CleanGOMultSiteStart();

  Ref<Node> mapContent;
  Ref<MyScrollRect> mapScrollRect;
  FIELDS(PointManager, BaseComponent, mapContent, mapScrollRect)

  void OnCreate() override { Instance = this; }
  void Loaded() override;
  void OnLateUpdate() override;

 private:
  void resetData();
  void clearItems(const Args&);
  void drawAll(const Args& = {});
  void onUpdateItems(const Args&);
  Task<> updateItems();
  void gather();
  void updatePlaceType(const Args& args);
  void clearPlaceType(const Args&);
  void updatePlaceHaveLine(const Args& args);

  // One kind of points anew on all levels
  template <class Make>
  void rebuild(PointType kind, const Make& make);
  void updateArea();
  void updateLine();
  void updateExploreItem();
  void updatePlaceItem();
  void updatePublicPlaceItem();
  void updateSiteItem();
  void updateExpertItem();
  Task<> createStartSite(std::string place);

  Node& container(int level) const;  // for the markers of this level
  void add(const SharedPoint& item, int level, ShownAt zooms, bool noneClick);
  Task<> onPointItem(SharedPoint item, Ref<ItemPoi> marker, bool noneClick);
  void makeRoom();

  std::vector<Ref<Node>> containers_;
  std::vector<Ref<ItemPoi>> posStateItems_;  // all that are drawn
  float scale_ = 0, markerScale_ = 1;
  int crowded_ = 0;      // frames until the words around the markers make room for each other
  bool isLine_ = false;  // the services of its stations are shown
  std::vector<Ref<Node>> startSites_;
  Task<> updating_, starting_;
};

}  // namespace citywalk
