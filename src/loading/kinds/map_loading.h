#pragma once

#include <string_view>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// From a battle back to the world map.
class MapLoading : public Loading {
public:
    // Up to this battle its scene stays for the next one, if it is one of those that can be used again.
    static constexpr int kLastKeptBattle = 10;
    // In the order of `gameplays`.
    static constexpr std::string_view kReusedScenes[] = {"Jungle1", "ZombieHouse"};

    MapLoading(LoadingManager& manager, bool mayKeepBattleScene)
        : Loading(manager), mayKeepBattleScene(mayKeepBattleScene) {}
    void Update(int step) override;
    int StepAfter(int step) override { return step == 18 ? 97 : step + 1; }

    // A scene that stays behind the map is not to be heard there.
    static void PauseSoundsOf(const engine::Scene& scene, bool paused);

private:
    void BringMapScene() const;

    const bool mayKeepBattleScene;
};

}  // namespace Orvale
