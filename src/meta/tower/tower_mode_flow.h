#pragma once

#include <string>
#include <vector>

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Opens the tower on the world map, and loads the pictures of its screens.
class TowerModeFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static constexpr auto BUNDLE = "TowerMode";
    static inline FirstTimeFlag FirstShow{"first_time_unlock_tower_mode"},
        FirstDownload{"first_time_download_tower"};

    TowerModeFlow();
    static bool IsUnlock();
    static std::vector<std::string> GetListBundleToDownload();  // for the first floors
    static std::vector<std::string> GetMainBundleToDownload();  // without these the screen stays shut

private:
    void OnCreate() override;
    int UnlockValue() const override;
    void ShowIcon(bool isUnlocked) override;
    bool IsContentReady() const override;
    void OnWaitAfterTutorial(engine::RoutineHandle wait) override;
    static engine::Routine<> LoadBundleData(engine::Ref<TowerModeFlow> flow);
};

}  // namespace Orvale
