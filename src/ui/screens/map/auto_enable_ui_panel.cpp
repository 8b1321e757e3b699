#include "ui/screens/map/auto_enable_ui_panel.h"

#include "core/is_one_of.h"
#include "engine/ui/canvas.h"

namespace Orvale {

DESCRIBE(AutoEnableUIPanel, panels)

namespace {
// Battles use these panels, so they stay on.
constexpr std::string_view kPanelsOfBattles[] = {"ShotPopup(Clone)", "PiggyBankUI(Clone)",   "EndlessProcess",
                                                 "ARScore",          "DetectPlaneCountdown", "Challenge",
                                                 "WaveRewardPanel",  "RewardRandom",         "CutScenePanel",
                                                 "-1NPCGirl",        "-1NPCGirl_New",        "AllGO",
                                                 "TestLevelDesign",  "BoostBonusPanel",      "UIPanelStatic"};
}  // namespace

void AutoEnableUIPanel::DisableAllUIPanel() {
    disable.clear();
    for (const auto& panel : panels) {
        if (!panel || !panel->IsEnabled() || IsOneOf(panel->Name(), kPanelsOfBattles)) continue;
        disable.push_back(panel);
        panel->SetEnabled(false);
    }
}

void AutoEnableUIPanel::Undo() {
    for (const auto& panel : disable)
        if (panel) panel->SetEnabled(true);
}

}  // namespace Orvale
