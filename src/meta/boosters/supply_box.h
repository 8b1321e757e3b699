#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "meta/boosters/booster_manager.h"

namespace Orvale {

class BoosterLevelUp;
class BoosterUI;

// The panel over the world map in which the player claims boosters. Players call it "Supplies". It grows out
// of its icon on the map, and shrinks back into it. The rules of the boosters are in BoosterManager.
class SupplyBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<SupplyBox> Instance;
    // True until the introduction inside the panel has begun. SupplyBoxFlow has a flag for that
    // of the icon.
    static inline FirstTimeFlag FirstShow{"first_time_open_supply_box"};
    static inline FirstTimeFlag FirstClaimBooster{"first_claim_booster"};  // saved, but nothing uses it
    static bool IsOpen() { return Instance && Instance->panel->IsActiveSelf(); }

    void Show();
    void Hide();
    void UpdateBooster();  // draws all boosters anew
    void HideLevelUp();
    void ResetAds();  // the cheat button: boosters can be claimed for ads again

    // Claims the booster: free if today's free claim is left, and otherwise for an ad.
    static void Claim(BoosterType kind);
    // Gives the booster after an ad, even if the panel is closed by now.
    static void OnWatchAdsDone(BoosterType kind);

    engine::Ref<engine::Image> Screenshot;  // optional: a picture of the panel, which shrinks in its place

private:
    static constexpr int kNoNewLevel = 0;

    void OnCreate() override;
    void OnFrame() override;
    static void Grant(BoosterType kind, BoosterManager::Payment payment);  // gives the booster now
    engine::Routine<> Celebrate(BoosterType kind, bool wasAtLastLevel, int newLevel);
    engine::Routine<> TutorialSteps();
    void SetupHide();  // first takes a picture of the panel, if `Screenshot` can show it
    void BeginHide();  // lets this picture shrink
    void ShrinkIntoIcon(engine::SceneObject& shown);
    void HidePanel();  // at once, without an animation

    // `panel` contains everything. `sheet` is the part of it that grows and shrinks. `bannerRemoveAds` leads
    // to the pack that removes all ads.
    engine::Ref<engine::SceneObject> panel, sheet, bannerRemoveAds, btnCheat;
    engine::Ref<engine::Image> dim;
    engine::Ref<engine::CanvasGroup> groupNoMoreAds;  // tells that no claim is left today
    engine::Ref<engine::Label> titleText;
    std::vector<engine::Ref<engine::Label>> txtSupplyBoxDesc;
    std::vector<engine::Ref<BoosterUI>> boosters;
    engine::Ref<BoosterLevelUp> panelLevelUp;

    engine::Tween zoom;  // out of the icon, or back into it
    bool isClosing = false;
};

}  // namespace Orvale
