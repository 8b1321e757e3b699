#pragma once

#include "config/tables/guns/config_static_bow_level.h"

// What the bow can do. It always has its highest level, whatever the player has made of the gun.
namespace Orvale::StaticBowHelper {

const StaticBowLevelRecord& CurrentLevelRecord();
bool CanCameraFollowArrow();  // in this battle's place

}  // namespace Orvale::StaticBowHelper
