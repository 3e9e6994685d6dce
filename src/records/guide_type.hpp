#pragma once
#include <boost/describe/enum.hpp>

namespace citywalk {

// The newcomer guides. The settings keep the numbers of those that are done.
enum class GuideType {
  First,
  Map,
  Explore,
  NovicePopWin,
  ObjectFigure,
  PlayingMethod,
  Lottery,
  Mine,
  Hint,
  ReceiveAward,
  PlayPackage,
  PackageCode,
  NoviceExperience,
  AllFigure,
  FigureSetMeal,
  SetMealDetail,
  CollectExchange,
  Experience,
  StartJourney,
  ArriveRemind,
  Novice,
  SwitchMap,
  StartRouteFinger,
  SimulationTravel,
  PrvacyPermit
};
BOOST_DESCRIBE_ENUM(GuideType, First, Map, Explore, NovicePopWin, ObjectFigure, PlayingMethod, Lottery, Mine,
                    Hint, ReceiveAward, PlayPackage, PackageCode, NoviceExperience, AllFigure, FigureSetMeal,
                    SetMealDetail, CollectExchange, Experience, StartJourney, ArriveRemind, Novice, SwitchMap,
                    StartRouteFinger, SimulationTravel, PrvacyPermit)

}  // namespace citywalk
