#pragma once

#include <cstdint>

namespace Orvale {

// What a new player starts with, and a few numbers for everybody.
struct DataPlayerDefault {
    static constexpr int Default_Level = 1;
    static constexpr std::int64_t Default_GameMoney = 45000;
    static constexpr std::int64_t Default_PayMoney = 0;
    static constexpr int Default_LevelBossMission = 1;
    static constexpr int Default_CountBattleInit = 3;
    static constexpr int Default_SlotEqui1 = 0;  // the slots of the two guns
    static constexpr int Default_SlotEqui2 = 1;
    static constexpr int Default_Ammo = 90;
    static constexpr int Default_LevelGetArmor = 5;
    static constexpr int Default_MissionGetDrone = 39;
    static constexpr int Default_PercentGetMoneyLose = 20;
    static constexpr int Default_SaleInSeconds = 3600;
    static constexpr int GOLD_REPAIR_ARMOR = 50;  // for each point
    static constexpr int GOLD_BATTLE_LOOP = 1000;
    static constexpr int MAX_GOLD_REWARD_IN_BATTLE = 300000;
    static constexpr int CHALLENGEMODE_UNLOCK_NUMOFDAY = 3;
    static constexpr int CUR_NEW_USER_VERSION = 79;
    static constexpr int BREAKCHANGE_USERDATA_VERSION = 1;  // of the save's layout
};

}  // namespace Orvale
