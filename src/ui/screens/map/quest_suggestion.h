#pragma once

#include "engine/core/routine.h"

namespace Orvale {

// Suggests a quest in a bar on the map. ControlMapHelper::ShowRecommend starts this function. At present
// nothing happens: DSystem::useNoticePanelForQuest is false, and the bar, which sets this pointer, is in
// src/unused.
inline engine::Routine<> (*showQuestSuggestion)() = nullptr;

}  // namespace Orvale
