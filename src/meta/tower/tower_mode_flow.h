#pragma once

#include <string>
#include <vector>

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Unlocks the tower on the world map: shows its icon, lets the guide introduce it, and loads the pictures of
// its screens.
class TowerModeFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static constexpr auto BUNDLE = "TowerMode";  // the bundle with the pictures
    // `FirstShow` is true until the guide has introduced the tower. `FirstDownload` is true until he has
    // pointed at the icon again after the download.
    static inline FirstTimeFlag FirstShow{"first_time_unlock_tower_mode"},
        FirstDownload{"first_time_download_tower"};

    TowerModeFlow();
    static bool IsUnlock();
    // Everything that the first floors need: scenes, enemies and guns.
    static std::vector<std::string> GetListBundleToDownload();
    // The part without which the tower's screen can't open: no enemies and no guns.
    static std::vector<std::string> GetMainBundleToDownload();

private:
    void OnCreate() override;
    int UnlockValue() const override;
    void ShowIcon(bool isUnlocked) override;
    bool IsContentReady() const override;
    void OnWaitAfterTutorial(engine::RoutineHandle wait) override;
    static engine::Routine<> LoadBundleData(engine::Ref<TowerModeFlow> flow);
};

}  // namespace Orvale
