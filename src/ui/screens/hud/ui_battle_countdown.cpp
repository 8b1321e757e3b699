#include "ui/screens/hud/ui_battle_countdown.h"

#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "loading/loading_manager.h"
#include "loading/transition_manager.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(UIBattleCountdown, label, Show, Hide)
DESCRIBE(UIBattleCountdownController, isActive)

void UIBattleCountdown::Show() {
    Object().SetActive(true);
    RaidBossController::SetupPlayers();
    StartRoutine(Countdown(3));
}

void UIBattleCountdown::PlayTween() {
    engine::Tween::Run(*label, 0.2f, [label = label](float t) {
        label->SetAlpha(t);
        label->Object().SetLocalScale(engine::Vec3::One() * (2 - t));
    });
}

// If the connection to the server is lost (`isDisconnectedDueToLock`), there are no numbers, and a message
// tells the player.
engine::Routine<> UIBattleCountdown::Countdown(int number) {
    TimeScaleManager::SetTimeScale(DSystem::instance()->battleTimeScale);
    if (RaidBossController::Instance().isDisconnectedDueToLock) {
        label->SetText("");
    } else {
        // The cover of the loading screen becomes transparent.
        TransitionManager::instance()->fadingTexture->SetColour(engine::Colour::Clear());
        for (; number >= 0; --number) {
            PlayTween();
            label->SetText(number > 0 ? std::to_string(number) : "FIGHT!");
            co_await engine::Seconds(1);
        }
    }
    LoadingManager::instance()->IsReadyPlay2();  // a command and no question: the player is ready
    RaidBossController::Instance().StartCountTime();
    if (!RaidBossController::Instance().isDisconnectedDueToLock) co_return;
    co_await engine::Seconds(1);
    GuiManager::instance()->ShowRaidbossDisconnectDialog();
}

engine::Ref<engine::SceneObject> UIBattleCountdownController::Init() {
    raidbossCountdown = PanelController::Init()->Get<UIBattleCountdown>();
    return guiObject;
}

void UIBattleCountdownController::Show(Params params) {
    raidbossCountdown->Show();
    isActive = true;
    GuiController::Show(params);
}

void UIBattleCountdownController::Hide(Params params) {
    GuiController::Hide(params);
    isActive = false;
    raidbossCountdown->Hide();
}

}  // namespace Orvale
