#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

class ZombieBase;

// What the short-time event counts in its battles. There is no such event yet.
class EventShortTimeBattleController : public SingletonMono<EventShortTimeBattleController> {
    DESCRIBED(SingletonMono)
public:
    void HandleZombieDead(const ZombieBase&) { ++kills; }

    int kills = 0, TotalTokenDropInBattle = 0;
    bool isHiddenObjectDestroyed = false;
};

}  // namespace Orvale
