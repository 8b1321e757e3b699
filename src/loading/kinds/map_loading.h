#pragma once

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

private:
    void BringMapScene() const;

    const bool mayKeepBattleScene;
};

}  // namespace Orvale
