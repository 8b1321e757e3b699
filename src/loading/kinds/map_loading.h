#pragma once

#include <string_view>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// The load from a battle back to the world map. It removes what belongs to the battle, and shows the map.
class MapLoading : public Loading {
public:
    // After these battles the scene stays in memory if it is one of kReusedScenes, so that the next battle
    // can use it again.
    static constexpr int kLastKeptBattle = 10;
    // LoadingManager::gameplays must have the battle directors for these scenes, in the same order.
    static constexpr std::string_view kReusedScenes[] = {"Jungle1", "ZombieHouse"};

    MapLoading(LoadingManager& manager, bool mayKeepBattleScene)
        : Loading(manager), mayKeepBattleScene(mayKeepBattleScene) {}
    void Update(int step) override;
    int StepAfter(int step) override { return step == 18 ? 97 : step + 1; }  // 19 to 96 have no work

    // Pauses or resumes the looping sounds of a scene. While the player is on the map, a scene that stays in
    // memory must be silent.
    static void SetSoundsPaused(const engine::Scene& scene, bool paused);

private:
    void BringMapScene() const;  // loads the scene of the map, or shows it again if it is still in memory

    const bool mayKeepBattleScene;  // false after a battle that could not be loaded
};

}  // namespace Orvale
