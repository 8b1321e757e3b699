#pragma once

#include <string>

#include "core/singleton_behaviour.h"
#include "engine/render/picture.h"
#include "meta/cards/card_activity.h"
#include "terms/card_rarity.h"
#include <map>

namespace Orvale {

class PlayerController;
class ZombieBase;
struct ConfigCardRecord;

// The player's ability cards.
class CardSystemController : public SingletonBehaviour<CardSystemController> {
    DESCRIBED(SingletonBehaviour)
public:
    // No card puts anything into a battle yet.
    void PoolObjectInBattle() {}
    void DespawnAll() {}

    // Presents the first card that this mission unlocks and that the player lacks; false without one.
    static bool ShowCardUnlockedAt(int /*mission*/, std::function<void()> /*onNext*/) { return false; }
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);  // of the cards' atlas
    static std::string GetCardRarity_Localized(CardRarity rarity);

    struct CardInfo {
        int Level = 0;
    };
    bool Unlocked = false;
    std::map<int, CardInfo> DicActiveCard() const { return {}; }
    float CardPowerBonusPercent() const { return 0; }

    // What the player has to do first to get this card; empty for one that boxes can already hold.
    std::string IsUnlocked(const ConfigCardRecord& card) const;

    // ---- In battle, where no card acts yet: nothing starts, and what a card would add is 0.
    static bool ContainCard(CardStat) { return false; }
    static bool GetCardActivated(CardStat) { return false; }
    static engine::Ref<CardActivity> ActiveCard(CardStat, PlayerController*, ZombieBase*) { return {}; }
    static engine::Ref<CardActivity> ActiveCardImmediate(CardStat, PlayerController*, ZombieBase*) {
        return {};
    }
    static engine::Ref<CardAwakenActivity> ActiveCardAwaken(CardStat, PlayerController*, ZombieBase*) {
        return {};
    }
    static double ActiveCard(CardStat, double /*inputValue*/) { return 0; }
    static double ActiveCardAwaken(CardStat) { return 0; }
};

}  // namespace Orvale
