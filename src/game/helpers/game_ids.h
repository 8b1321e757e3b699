#pragma once

#include <string_view>

#include "game/helpers/d_define.h"

// What an id, or a name out of data, means.
namespace Orvale::DUtil {

// What a wave spawns besides enemies.
constexpr bool IsCrateId(int id) { return id >= DDefine::MinCrateId && id < DDefine::MinEggId; }
constexpr bool IsEggId(int id) { return id >= DDefine::MinEggId; }

bool IsBossBattle(int battle);
int GetBossInBattle(int battle);  // -1 for an unknown battle

std::string_view getMissionDifficulty(int id);  // "Easy", "Medium", "Hard"
std::string_view GetCardInfoImage(CardRarity rarity);
inline std::string_view GetBossChallengeSpriteName() { return "event_frank"; }

// How analytics calls what is sold.
std::string_view GetFBTrackingItemGroup(int item);
std::string GetFBTrackingItemName(int item, std::string_view name, int amount);

// All guns have one level, and drones have it too.
int GetGunLevel(int gun);
inline int GetLevelDrone(int drone) { return GetGunLevel(drone); }

int GetEventMoneyDaily();

std::string_view CurrentPlatformToString();            // as the game's servers call it
bool IsExcludeThisVersion(std::string_view versions);  // "1.47.0|1.47.1"

// Achievements have no names, and no atlas of the older screens is there to look into.
inline std::string_view GetNameAchievement(int, int, int) { return ""; }
template <class Widget>
bool CheckAtlatHaveSprite(const Widget&, bool) {
    return false;
}
template <class Widget>
bool CheckAtlasGloveHaveSprite(const Widget&) {
    return false;
}

}  // namespace Orvale::DUtil
