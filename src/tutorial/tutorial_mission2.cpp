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

// Numbers of the lesson's steps in the reports for analytics.
constexpr int kChangedGunStep = 16, kUsedSightsStep = 17;

// All in seconds:
constexpr float kBeforeChangeHint = 3;     // from the beginning of the battle
constexpr float kBeforeSightsHint = 13;    // from the first wave, or from the change of guns if it is later
constexpr float kWaitsForDistance = 10;    // how long the hint then waits at most until no enemy is near
constexpr float kOutOfSightsAtEnd = 0.5f;  // from leaving the sights to the end of the lesson

enum SecondLessonStage { kNoStage, kChangeHintShown, kGunChanged, kSightsHintShown, kSightsUsed };

struct SecondLesson {
    bool isDue = false;      // whether this battle has the lesson
    bool isRunning = false;  // whether the first hint has been shown
    int curStep = kNoStage;
};
engine::PerRun<SecondLesson> secondLesson;

// The sights are for distant enemies, so their hint waits while an enemy is near.
bool IsAnyoneNear() {
    constexpr float kNear = 8;  // metres
    return ZombiePoolManager::Instance()->IsZombieNearThisPos(GameHub::instance()->player->Position(), kNear);
}

}  // namespace

bool TutorialMission2::IsRunning() { return secondLesson->isRunning; }
int TutorialMission2::CurStep() { return secondLesson->curStep; }

// The player can't fire until he has changed guns, and while the hint about the sights shows.
bool TutorialMission2::HoldsFire() {
    return secondLesson->isDue && CurStep() != kGunChanged && CurStep() != kSightsUsed;
}

void TutorialMission2::OnDisable() {
    BattleLesson::OnDisable();
    secondLesson->isDue = false;
    secondLesson->isRunning = false;
}

void TutorialMission2::RunTutorial() {
    if (!IsDueAfter(/*missionsWon=*/1)) return Object().SetActive(false);
    secondLesson->isDue = true;
    btnChangeGun->clicked.Add(this, &TutorialMission2::OnTouchChangeGun);
    btnAimDownSights->clicked.Add(this, &TutorialMission2::OnTouchAimDownSight);
    // Each button appears again with its hint.
    btnChangeGun->SetActive(false);
    btnAimDownSights->SetActive(false);
    StartRoutine(Stages());
}

engine::Routine<> TutorialMission2::Stages() {
    // A player who has skipped the main tutorial has only one gun, and can't change it.
    if (GameHub::instance()->userData->EquipedItems().size() > 1) {
        co_await WaitFire();
        co_await WaitChangeGun();
    }
    secondLesson->curStep = kGunChanged;  // also for a player who has only one gun; he can fire now
    co_await WaitShowAimDownSight();
    co_await WaitTouchAimDownSight();
}

engine::Routine<> TutorialMission2::WaitFire() {
    co_await engine::Seconds(kBeforeChangeHint);
    co_await WaitForIdleGun();
    constexpr Tip kChangeGunTip{.finger = 27912, .mouse = 27917};
    ShowHint(*btnChangeGun, *tutorChangeGun, *fadeChangeGun, kChangeGunTip);
    secondLesson->curStep = kChangeHintShown;
}

engine::Routine<> TutorialMission2::WaitChangeGun() {
    co_await engine::Until([this] { return changedGun; });
    HideHint(*tutorChangeGun, *fadeChangeGun, kChangedGunStep);
}

engine::Routine<> TutorialMission2::WaitShowAimDownSight() {
    // The current wave is -1 before the first one comes.
    co_await engine::Until(
        [] { return Gameplay::IsInstanceValid() && Gameplay::instance()->GetCurrentWave() >= 0; });
    co_await engine::Seconds(kBeforeSightsHint);
    const float latest = engine::Time::Now() + kWaitsForDistance;
    co_await engine::Until([latest] { return engine::Time::Now() > latest || !IsAnyoneNear(); });
    co_await WaitForIdleGun();
    constexpr Tip kSightsTip{.finger = 21, .mouse = 27918};
    ShowHint(*btnAimDownSights, *tutorAimDownSights, *fadeAimDownSights, kSightsTip);
    secondLesson->curStep = kSightsHintShown;
}

engine::Routine<> TutorialMission2::WaitTouchAimDownSight() {
    co_await engine::Until([this] { return aimSightDown; });
    HideHint(*tutorAimDownSights, *fadeAimDownSights, kUsedSightsStep);
    secondLesson->curStep = kSightsUsed;
}

engine::Routine<> TutorialMission2::WaitForIdleGun() {
    fireBtnEvent->OnPress(/*isDown=*/false);
    // In GAME_STATE_ACTION_PHRASE the battle goes on. During a pause, the game has another state.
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
    // `isAds` is true while the player aims down the sights.
    const bool isOutOfSights = IsRunning() && CurStep() == kSightsUsed && !GameHub::instance()->player->isAds;
    countTimeBreakAds = isOutOfSights ? countTimeBreakAds + engine::Time::Delta() : 0;
    if (countTimeBreakAds > kOutOfSightsAtEnd) return Object().SetActive(false);
    BattleLesson::OnFrame();
}

}  // namespace Orvale
