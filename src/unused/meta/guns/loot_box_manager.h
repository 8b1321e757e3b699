#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "config/tables/cards/config_loot_box.h"
#include "engine/scene/component.h"

namespace Orvale {

// Boxes that take their time to open. The feature is off, and its screens are empty.

enum class LootBoxStatus { Locked = 0, Waiting = 1, Open = 2, Empty = 1000 };
enum class LootBoxGiftType { Cash, Gold, Boost, Consumable, SkinPart };
enum class eTypeBoost { Damage, Critical, FireRate, NoReloadLimited, InfityBulletLimited };
enum class eTypeConsumable { Grenades, AidKit };

struct LootBox {
    LootBoxType Type;
    std::int64_t TimeOpen;  // of a waiting one: ticks of the local clock
    LootBoxStatus Status;
};

struct LootBoxGift {
    LootBoxGiftType Type;
    int Number;
    int RewardId = 0;      // the kind of boost or consumable, or the gun
    int RewardDetail = 0;  // the skin
};

class LootBoxManager {
public:
    static constexpr bool ENABLE_LOOTBOX = false;
    static constexpr int MaxLootBox = 5;

    static const ConfigLootBoxRecord* GetLootBoxByType(int type);
    static int GetLootBoxTimeWaitingByType(int type);                // minutes
    static std::string GetLootBoxStringTimeWaitingByType(int type);  // "1D2H30M"
    static int GetGoldForceOpenBox(const LootBox& box);
    static int DropLootBox();
    static std::vector<LootBoxGift> GetRewards(int boxtype);
};

class UILootBox : public engine::Component {
    DESCRIBED(engine::Component)
};
class UILootBoxDetail : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
