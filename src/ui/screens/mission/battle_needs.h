#pragma once

#include <string>
#include <vector>

#include "terms/mission_type.h"
#include "terms/scene_id.h"

// What the player needs before a battle can start: enough power, and the bundles of the battle on his device.
// The mission card, the tower and the hijack use this.
namespace Orvale {

struct BattleConfig;

// The power that the player should have for this battle.
double RequiredPower(const BattleConfig& battle, MissionType type);
// The highest gun level that gives no more than this power, but at least the level `least`.
int GunLevelFor(double power, int least);

// Collects the bundles that still have to be downloaded: call the Add functions for everything that is
// needed. The names have no suffix, and no name is in a list twice.
struct MissingBundles {
    using Names = std::vector<std::string>;

    // Adds the enemies and the scene of a battle. If enemies are missing, the scene is added even if it has
    // been downloaded. For the battle that the player is about to start, pass true as `isNext`:
    // DSystem::AllZbTypeInBattle then gets the kinds of enemies in this battle.
    void AddBattle(const BattleConfig& battle, bool isNext);
    void AddSceneAt(int idPosition, bool evenIfCached = false);  // the scene behind a place on the map
    void AddScene(SceneID scene, bool evenIfCached = false);
    void AddGun(int gun);  // adds the gun and the skin that it wears
    void AddEquippedGuns();

    Names All() const;
    // Whether everything in the lists has been downloaded by now.
    bool HaveCome() const { return AreCached(All()); }
    static bool AreCached(const Names& bundles);

    Names scenes = {}, zombies = {}, guns = {};
};

}  // namespace Orvale
