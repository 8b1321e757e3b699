#pragma once

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// From a battle back to the world map.
class MapLoading : public Loading {
public:
    static constexpr int kLastKeptBattle = 10;  // up to this one, a battle's scene stays for the next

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
