#pragma once

#include "engine/core/routine.h"

namespace Orvale {

// What the map's order ShowRecommend starts, where DSystem::useNoticePanelForQuest is set: the older bar on
// the map that suggests a quest puts itself here. None in players' builds.
inline engine::Routine<> (*showQuestSuggestion)() = nullptr;

}  // namespace Orvale
