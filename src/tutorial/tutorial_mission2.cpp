#include "tutorial/tutorial_mission2.h"

#include "battle/gameplay.h"
#include "engine/ui/widgets.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/screens/hud/fire_btn_event.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(TutorialMission2, tutorChangeGun, fadeChangeGun, tutorAimDownSights, fadeAimDownSights, btnChangeGun,
         btnAimDownSights, fireBtnEvent, OnTouchChangeGun, OnTouchAimDownSight)

namespace {

constexpr int kChangedGunStep = 16, kUsedSightsStep = 17;
constexpr float kBeforeChangeHint = 3, kBeforeSightsHint = 13, kWaitsForRoom = 10;  // seconds
constexpr float kOutOfSightsAtEnd = 0.5f;                                           // seconds

enum SecondLessonStage { kNoStage, kChangeHintShown, kGunChanged, kSightsHintShown, kSightsUsed };

struct SecondLesson {
    bool isDue = false;  // in this battle
    bool isRunning = false;
    int curStep = kNoStage;
};
engine::PerRun<SecondLesson> secondLesson;

// Sights are for those who are far away.
bool IsAnyoneNear() {
    constexpr float kNear = 8;  // metres
    return ZombiePoolManager::Instance()->IsZombieNearThisPos(GameHub::instance()->player->Position(), kNear);
}

}  // namespace

bool TutorialMission2::IsRunning() { return secondLesson->isRunning; }
int TutorialMission2::CurStep() { return secondLesson->curStep; }
bool TutorialMission2::HoldsFire() {
    return secondLesson->isDue && CurStep() != kGunChanged && CurStep() != kSightsUsed;
}

void TutorialMission2::OnDisable() {
    BattleLesson::OnDisable();
    secondLesson->isDue = secondLesson->isRunning = false;
}

void TutorialMission2::RunTutorial() {
    if (!IsDueAfter(1)) return Object().SetActive(false);
    secondLesson->isDue = true;
    btnChangeGun->clicked.Add(this, &TutorialMission2::OnTouchChangeGun);
    btnAimDownSights->clicked.Add(this, &TutorialMission2::OnTouchAimDownSight);
    btnChangeGun->SetActive(false);
    btnAimDownSights->SetActive(false);
    StartRoutine(Stages());
}

engine::Routine<> TutorialMission2::Stages() {
    // He has only one gun after a main tutorial that was cut short.
    if (GameHub::instance()->userData->EquipedItems().size() > 1) {
        co_await WaitFire();
        co_await WaitChangeGun();
    }
    secondLesson->curStep = kGunChanged;
    co_await WaitShowAimDownSight();
    co_await WaitTouchAimDownSight();
}

engine::Routine<> TutorialMission2::WaitFire() {
    co_await engine::Seconds(kBeforeChangeHint);
    co_await WaitForIdleGun();
    ShowHint(*btnChangeGun, *tutorChangeGun, *fadeChangeGun, {27912, 27917});
    secondLesson->curStep = kChangeHintShown;
}

engine::Routine<> TutorialMission2::WaitChangeGun() {
    co_await engine::Until([this] { return changedGun; });
    HideHint(*tutorChangeGun, *fadeChangeGun, kChangedGunStep);
}

engine::Routine<> TutorialMission2::WaitShowAimDownSight() {
    co_await engine::Until(
        [] { return Gameplay::IsInstanceValid() && Gameplay::instance()->GetCurrentWave() >= 0; });
    co_await engine::Seconds(kBeforeSightsHint);
    const float latest = engine::Time::Now() + kWaitsForRoom;
    co_await engine::Until([latest] { return engine::Time::Now() > latest || !IsAnyoneNear(); });
    co_await WaitForIdleGun();
    ShowHint(*btnAimDownSights, *tutorAimDownSights, *fadeAimDownSights, {21, 27918});
    secondLesson->curStep = kSightsHintShown;
}

engine::Routine<> TutorialMission2::WaitTouchAimDownSight() {
    co_await engine::Until([this] { return aimSightDown; });
    HideHint(*tutorAimDownSights, *fadeAimDownSights, kUsedSightsStep);
    secondLesson->curStep = kSightsUsed;
}

engine::Routine<> TutorialMission2::WaitForIdleGun() {
    fireBtnEvent->OnPress(false);
    co_await engine::Until([] {
        const GameHub& game = *GameHub::instance();
        return game.player->gun->handStatus == TwoHandStatus::Idle && !game.isGameEnded &&
               game.gameNextState == GameState::GAME_STATE_ACTION_PHRASE;
    });
}

void TutorialMission2::ShowHint(engine::Button& button, engine::SceneObject& hint, engine::SceneObject& fade,
                                Tip tip) {
    secondLesson->isRunning = true;
    button.SetActive(true);
    fade.SetActive(true);
    fade.Get<engine::CutOut>()->SetHole(&button.Box());
    PointAt(button.Object(), hint, tip);
    hold.SetTimeScale(0);
    hold.LockCamera();
}

void TutorialMission2::HideHint(engine::SceneObject& hint, engine::SceneObject& fade, int step) {
    pointedAt = nullptr;
    hint.SetActive(false);
    fade.SetActive(false);
    hold.Release();
    AppsflyerEventTracking::TrackEventFinishMainTutorial(step);
}

void TutorialMission2::OnFrame() {
    const bool isOutOfSights = IsRunning() && CurStep() == kSightsUsed && !GameHub::instance()->player->isAds;
    countTimeBreakAds = isOutOfSights ? countTimeBreakAds + engine::Time::Delta() : 0;
    if (countTimeBreakAds > kOutOfSightsAtEnd) return Object().SetActive(false);
    BattleLesson::OnFrame();
}

}  // namespace Orvale
