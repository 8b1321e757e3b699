#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "meta/boosters/booster_manager.h"

namespace Orvale {

class BoosterLevelUp;
class BoosterUI;

// The panel over the world map where boosters are claimed. It grows out of its icon, and shrinks back.
class SupplyBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<SupplyBox> Instance;
    static inline FirstTimeFlag FirstShow{"first_time_open_supply_box"},
        FirstClaimBooster{"first_claim_booster"};
    static bool IsOpen() { return Instance && Instance->panel->IsActiveSelf(); }

    void Show();
    void Hide();
    void UpdateBooster();
    void HideLevelUp();
    void ResetAds();

    static void Claim(BoosterType kind);           // today's free one, else for an ad
    static void OnWatchAdsDone(BoosterType kind);  // also when the panel has closed meanwhile

    engine::Ref<engine::Image> Screenshot;  // optional: shrinks in place of the sheet

private:
    void OnCreate() override;
    void OnFrame() override;
    static void Grant(BoosterType kind, BoosterManager::Payment payment);
    engine::Routine<> Celebrate(BoosterType kind, bool wasAtLastLevel, int newLevel);  // 0: none
    engine::Routine<> TutorialSteps();
    void SetupHide();
    void BeginHide();
    void ShrinkIntoIcon(engine::SceneObject& shown);
    void HidePanel();

    engine::Ref<engine::SceneObject> panel, sheet, bannerRemoveAds, btnCheat;
    engine::Ref<engine::Image> dim;
    engine::Ref<engine::CanvasGroup> groupNoMoreAds;
    engine::Ref<engine::Label> titleText;
    std::vector<engine::Ref<engine::Label>> txtSupplyBoxDesc;
    std::vector<engine::Ref<BoosterUI>> boosters;
    engine::Ref<BoosterLevelUp> panelLevelUp;

    engine::Tween zoom;
    bool isClosing = false;
};

}  // namespace Orvale
