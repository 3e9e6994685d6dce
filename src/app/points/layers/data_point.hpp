#pragma once
#include "app/town/lines/line_info.hpp"
#include "app/town/lines/route_dto.hpp"

namespace citywalk {

enum class ResidentType { Resident = 1, Part, None };

// On which levels of the map a marker stays.
struct ResidentInfo {
  ResidentType resident = ResidentType::Resident;
  std::string lvl;  // those of a `Part`, counted from 1, with commas
};

// What one marker of the map stands for: a point, or a group of them.
struct DataPoint {
  PlaceType placeType = PlaceType::None;
  PointType pointType{};
  int layer = 0;       // level of the map
  int pointIndex = 0;  // of a station among its kind
  std::optional<ResidentInfo> residentInfo;

  virtual ~DataPoint() = default;
  virtual bool IsShow() const = 0;
  virtual bool Is(int id) const = 0;  // this very point; never one of a group
  virtual void SetGetResInfo() { residentInfo = ResidentInfo(); }
  virtual PlaceType KindOfPlace() const = 0;
  virtual std::vector<std::shared_ptr<DataPoint>> Members() const { return {}; }  // of a group, each alone
  int GetResInfoType() const;  // 0: shown on this level, 1: on others, 2: only while its kind is asked for
};
using SharedPoint = std::shared_ptr<DataPoint>;
using PointItems = std::vector<SharedPoint>;

struct DataExplore : DataPoint {
  std::shared_ptr<RouteExploreTogetherDto> exploreTogetherDto;  // none for a single point
  ExploreList exploreDto;
  PlaceType otherPlaceType = PlaceType::Explore;  // `Place`: this marker also stands for
  SharedPlace dataDto;                            // the sight at the same spot

  bool IsShow() const override;
  bool Is(int id) const override;
  std::vector<SharedPoint> Members() const override;
  PlaceType KindOfPlace() const override { return PlaceType::Explore; }
};

struct DataPlace : DataPoint {
  std::shared_ptr<PlaceTogetherDto> placeTogetherDto;  // none for a single sight
  PlaceList placeDto;

  bool IsShow() const override;
  bool Is(int id) const override;
  std::vector<SharedPoint> Members() const override;
  void SetGetResInfo() override;
  PlaceType KindOfPlace() const override { return PlaceType::Place; }
};

struct DataPublic : DataPoint {
  SharedPublicPlace publicPlaceDto;

  explicit DataPublic(SharedPublicPlace point) : publicPlaceDto(std::move(point)) {}
  bool IsShow() const override { return publicPlaceDto->IsShow(); }
  bool Is(int id) const override { return publicPlaceDto->id == id; }
  void SetGetResInfo() override;
  PlaceType KindOfPlace() const override { return publicPlaceDto->placeType; }
};

struct DataSite : DataPoint {
  SharedSite lineSite;

  explicit DataSite(SharedSite site) : lineSite(std::move(site)) {}
  bool IsShow() const override { return lineSite->IsShow(); }
  bool Is(int id) const override { return lineSite->tourism_site_id == id; }
  PlaceType KindOfPlace() const override { return PlaceType::Site; }
};

struct DataExpert : DataPoint {
  SharedExpert expertDto;

  explicit DataExpert(SharedExpert expert) : expertDto(std::move(expert)) {}
  bool IsShow() const override { return expertDto->IsShow(); }
  bool Is(int id) const override { return expertDto->id == id; }
  PlaceType KindOfPlace() const override { return PlaceType::Expert; }
};

}  // namespace citywalk
