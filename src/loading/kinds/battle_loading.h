#pragma once

#include <optional>
#include <string>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// From the map into a battle: brings the scene, lets the director set it up, and starts the battle when the
// player has touched the screen.
class BattleLoading : public Loading {
public:
    BattleLoading(LoadingManager& manager, std::string scenename, std::string scenenamedisplay,
                  std::string cdnbundle);
    void Update(int step) override;
    int StepAfter(int step) override;
    void Abandon();  // the battle will not start

    static void CollectZombieTypes(int battleInfoID);  // of a main mission, into DSystem::AllZbTypeInBattle

    const std::string scenename, scenenameStr;
    std::optional<engine::SceneLoad> asyncLoad;
    bool reuseResources = false;  // the scene was still there

private:
    void RunStep(int step);
    bool IsSceneIn() const { return reuseResources || (asyncLoad && asyncLoad->IsDone()); }
    void Announce();
    void Settle();
    bool AreGunsThere();
    void Finish();
    static void OnLoadedBattle();

    const std::string cdnbundle;
    float settledAt = 0;
};

}  // namespace Orvale
