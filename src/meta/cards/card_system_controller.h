#pragma once

#include <string>

#include "core/singleton_behaviour.h"

namespace Orvale {

struct ConfigCardRecord;

// The player's ability cards.
class CardSystemController : public SingletonBehaviour<CardSystemController> {
    DESCRIBED(SingletonBehaviour)
public:
    // No card puts anything into a battle yet.
    void PoolObjectInBattle() {}
    void DespawnAll() {}

    // What the player has to do first to get this card; empty for one that boxes can already hold.
    std::string IsUnlocked(const ConfigCardRecord& card) const;
};

}  // namespace Orvale
