#pragma once

#include "config/tables/guns/config_static_bow_level.h"

// The abilities of the charge bow. They are always those of its highest level, whatever level the player's
// bow has.
namespace Orvale::StaticBowHelper {

const StaticBowLevelRecord& CurrentLevelRecord();
bool CanCameraFollowArrow();  // whether the view may ride after an arrow in this battle's place

}  // namespace Orvale::StaticBowHelper
