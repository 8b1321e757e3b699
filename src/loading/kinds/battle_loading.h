#pragma once

#include <optional>
#include <string>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// The load from the map into a battle. These are its steps; those without work are left out:
//
//    1        tell analytics and crash reports which battle begins
//    3, 4     request the bundles of the guns, and wait for the bundle of the scene
//    5 to 48  load the scene. As soon as it is loaded, step 49 follows.
//   51 to 67  prepare the waves, the enemies, the weather and the routes in the scene
//   97, 98    enter the game state for battles, give slow devices some time, and wait for the guns' bundles
//   99        wait until the player touches the screen (LoadingManager)
//  100        the last preparations
//
// When the screen is uncovered, OnLoadedBattle starts the battle.
class BattleLoading : public Loading {
public:
    BattleLoading(LoadingManager& manager, std::string scenename, std::string scenenamedisplay,
                  std::string cdnbundle);
    void Update(int step) override;
    int StepAfter(int step) override;
    void Abandon();  // has to be called if the load fails

    // Notes in DSystem::AllZbTypeInBattle which kinds of enemies a main mission has. The missions of the
    // Outbreak count as main missions here.
    static void CollectZombieTypes(int battleInfoID);

    const std::string scenename;                 // the file of the scene
    const std::string scenenameStr;              // the name of its SceneID, for the log
    std::optional<engine::SceneLoad> asyncLoad;  // absent until the scene begins to load
    bool reuseResources = false;                 // the scene is still in memory, and is used again

private:
    void RunStep(int step);
    bool IsSceneIn() const { return reuseResources || (asyncLoad && asyncLoad->IsDone()); }
    void Announce();               // step 1
    void Settle();                 // step 97
    bool AreGunsThere();           // also lets the load fail if the bundle of a gun can't be loaded
    void Finish();                 // step 100
    static void OnLoadedBattle();  // starts the battle

    const std::string cdnbundle;  // the bundle with the scene; empty if the scene is not in a bundle
    float settledAt = 0;          // the real time before which step 98 doesn't end
};

}  // namespace Orvale
