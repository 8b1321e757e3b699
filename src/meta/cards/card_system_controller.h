#pragma once

#include <string>

#include "core/singleton_behaviour.h"
#include "engine/render/picture.h"
#include "terms/card_rarity.h"

namespace Orvale {

struct ConfigCardRecord;

// The player's ability cards.
class CardSystemController : public SingletonBehaviour<CardSystemController> {
    DESCRIBED(SingletonBehaviour)
public:
<<<<<<< HEAD
    // No card puts anything into a battle yet.
    void PoolObjectInBattle() {}
    void DespawnAll() {}
=======
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);  // of the cards' atlas
    static std::string GetCardRarity_Localized(CardRarity rarity);
>>>>>>> join

    // What the player has to do first to get this card; empty for one that boxes can already hold.
    std::string IsUnlocked(const ConfigCardRecord& card) const;
};

}  // namespace Orvale
