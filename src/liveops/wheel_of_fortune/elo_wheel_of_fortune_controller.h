#pragma once

#include "core/singleton.h"
#include "terms/quest_type.h"

namespace Orvale {

// The event whose quests earn spins of a wheel. It never runs yet, so nothing is counted.
class ELOWheelOfFortuneController : public Singleton<ELOWheelOfFortuneController> {
public:
    void Counter(DailyQuestType) {}
};

}  // namespace Orvale
