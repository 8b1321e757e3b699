#pragma once

#include <cstdint>

namespace Orvale {

// The values of a new player's record, and a few numbers that apply to all players.
struct DataPlayerDefault {
    static constexpr int Default_Level = 1;
    static constexpr std::int64_t Default_GameMoney = 45000;
    static constexpr std::int64_t Default_PayMoney = 0;
    static constexpr int Default_LevelBossMission = 1;  // each boss mission that the player wins adds 1
    static constexpr int Default_CountBattleInit = 3;   // only stored
    static constexpr int Default_SlotEqui1 = 0;         // the numbers of the two gun slots
    static constexpr int Default_SlotEqui2 = 1;
    static constexpr int Default_Ammo = 90;          // bullets for each gun
    static constexpr int Default_LevelGetArmor = 5;  // the player's level at which he gets his first armour
    static constexpr int Default_MissionGetDrone = 39;  // only src/unused/ reads this
    // The per cent of its gold that a lost battle without a boss pays.
    static constexpr int Default_PercentGetMoneyLose = 20;
    static constexpr int Default_SaleInSeconds = 3600;        // not used
    static constexpr int GOLD_REPAIR_ARMOR = 50;              // gold for each lost point of armour
    static constexpr int GOLD_BATTLE_LOOP = 1000;             // only src/unused/ reads this
    static constexpr int MAX_GOLD_REWARD_IN_BATTLE = 300000;  // only src/unused/ reads this
    // If an old save lacks the time of the first start, this many days ago is taken.
    static constexpr int CHALLENGEMODE_UNLOCK_NUMOFDAY = 3;
    static constexpr int CUR_NEW_USER_VERSION = 79;  // the version of the game that new players start with
    static constexpr int BREAKCHANGE_USERDATA_VERSION = 1;  // the version of the save's layout; see UserData
};

}  // namespace Orvale
