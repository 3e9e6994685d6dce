#pragma once
#include "app/town/area/lbs_service.hpp"

namespace citywalk {

// Makes a city current, with one of its areas, and tells everybody, unless it is. False: all stays as it was,
// as its areas can't be had and the visitor has been told, or as they have chosen another one meanwhile. It
// also stays when the scope ends before the areas have come.
Task<bool> SwitchCity(SharedCity city, Scope& asking = HostScope());

}  // namespace citywalk
