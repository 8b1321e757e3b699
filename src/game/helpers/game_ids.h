#pragma once

#include <string_view>

#include "game/helpers/d_define.h"

// Tells what an id or a name from the game's data means.
namespace Orvale::DUtil {

// A wave lists what it spawns by ids: enemies have the lowest ones, then come crates, then eggs.
constexpr bool IsCrateId(int id) { return id >= DDefine::MinCrateId && id < DDefine::MinEggId; }
constexpr bool IsEggId(int id) { return id >= DDefine::MinEggId; }

bool IsBossBattle(int battle);
int GetBossInBattle(int battle);  // the boss's id; 0 for a battle without one, -1 for an unknown battle

// "Easy" for 1, "Medium" for 2, else "Hard".
std::string_view getMissionDifficulty(int difficulty);
std::string_view GetCardInfoImage(CardRarity rarity);
inline std::string_view GetBossChallengeSpriteName() { return "event_frank"; }

// The names that analytics uses for an item that the player has bought. "FB" is the social network.
std::string_view GetFBTrackingItemGroup(int item);
std::string GetFBTrackingItemName(int item, std::string_view name, int amount);

// All guns and drones share one level, so the id is ignored.
int GetGunLevel(int gun);
inline int GetLevelDrone(int drone) { return GetGunLevel(drone); }

int GetEventMoneyDaily();  // the cash that a daily login pays during an event

std::string_view CurrentPlatformToString();  // always "ANDROID", as the game's servers know this build
// Whether a list such as "1.47.0|1.47.1" contains the version of this build.
bool IsExcludeThisVersion(std::string_view versions);

// These three ignore their arguments: achievements have no names, and the picture atlases in which the older
// screens looked for a sprite ("Atlat", "AtlasGlove") don't exist.
inline std::string_view GetNameAchievement(int /*nameId*/, int /*id*/, int /*skulls*/) { return ""; }
template <class Widget>
bool CheckAtlatHaveSprite(const Widget&, bool) {
    return false;
}
template <class Widget>
bool CheckAtlasGloveHaveSprite(const Widget&) {
    return false;
}

}  // namespace Orvale::DUtil
