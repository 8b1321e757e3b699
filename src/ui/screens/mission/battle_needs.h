#pragma once

#include <string>
#include <vector>

#include "terms/mission_type.h"
#include "terms/scene_id.h"

// What a battle asks for before it can start, on the mission card, in the tower and in the farm mode.
namespace Orvale {

struct BattleConfig;

double RequiredPower(const BattleConfig& battle, MissionType type);
// The highest level whose guns have no more than this power, but at least `least`.
int GunLevelFor(double power, int least);

// Content that is still to be fetched, by names without a suffix. Each stands in its list once.
struct MissingBundles {
    using Names = std::vector<std::string>;

    // Adds its enemies and its scene. While enemies are missing the scene is listed even if it is cached. Of
    // the battle that `isNext` the kinds of enemies are remembered (DSystem::AllZbTypeInBattle).
    void AddBattle(const BattleConfig& battle, bool isNext);
    void AddSceneAt(int idPosition, bool evenIfCached = false);
    void AddScene(SceneID scene, bool evenIfCached = false);
    void AddGun(int gun);  // with the skin that it wears
    void AddEquippedGuns();

    Names All() const;
    bool HaveCome() const { return AreCached(All()); }
    static bool AreCached(const Names& bundles);

    Names scenes = {}, zombies = {}, guns = {};
};

}  // namespace Orvale
