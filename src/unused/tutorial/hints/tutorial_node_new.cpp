/*
 * Runs the tutorial steps of a battle, with idControl choosing how a step behaves. ShowMe goes on
 * only once PassCondition holds; for a step that waits, PassCondition starts a routine that later
 * sets isPassCondition and calls ShowMe again. OnFrame feeds the timer that the grenade routine
 * reads, and pulses the frame of a hint that is on screen. In the aiming step, drags mark the
 * moment the aim comes onto an enemy, and CountRest adds to useCount if it is still on one.
 */
#include "unused/tutorial/hints/tutorial_node_new.h"

#include "battle/gameplay.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/input_manager.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Routine, engine::Time;

DESCRIBE(TutorialNodeNew, HideAfterTutor)

namespace {

constexpr int kFirstShotId = 2, kGrenadeId = 7, kGrenadeStep = 7, kLastWaveWithoutGrenade = 2;
constexpr float kGrenadeWhenEmptyAfter = 8, kGrenadeAnywayAfter = 20, kSecondsBetweenPulses = 5,
                kRestSeconds = 0.5f;

// Without a battle, -1 equals no awaited wave and exceeds no limit, so the waiting routines simply
// go on.
int WaveInBattle() { return Gameplay::IsInstanceValid() ? Gameplay::instance()->currWaveBattle : -1; }
bool AimsAtEnemy() { return DSystem::instance()->player && DSystem::instance()->player->IsAimOnZombie(); }

bool IsMagazineEmpty() {
    const auto& player = DSystem::instance()->player;
    return player && player->bulletController->curBullet() < 1;
}

bool IsPlayerReloading() {
    const auto& player = DSystem::instance()->player;
    return player && player->gun->handStatus == TwoHandStatus::Reloading;
}

void EndAimingMove() {
    DTutorialManager::moveAtStep1 = false;
    if (const auto& input = DSystem::instance()->inputManager) input->ResetIdFinger();
}

}  // namespace

void TutorialNodeNew::OnSceneStart() {
    if (const auto picture = Object().GetBelow<engine::Image>(); picture && idControl == kAimingId)
        picture->SetEnabled(false);
    if (const auto area = Get<engine::TouchArea>(); area && idControl == kFirstShotId)
        area->SetEnabled(false);
}

void TutorialNodeNew::ShowMe() {
    // The order matters: WaitOutDelay is not asked before the condition has passed, so a delay
    // can't run out during the wait for a wave.
    if (!HasRow() || !PassCondition() || WaitOutDelay()) return;
    waitTime = 0;
    TutorialNodeOB::Style style = DecoratedStyle();
    style.name = "tutorialNodeOB_New_";
    style.hasFrame = HasFrame();
    style.seconds = myconfig->showInSecond;
    BeginShow(style);
    ShowDone();
}

void TutorialNodeNew::EndShow() {
    if (HideAfterTutor) Object().SetLocalScale({});
    if (idControl == kFirstShotId && Gameplay::IsInstanceValid())
        Gameplay::instance()->LimitForNewTutorial = false;
    TutorialNode::EndShow();
}

void TutorialNodeNew::OnFrame() {
    // The timer stands still outside these conditions but keeps what it has gathered.
    if (idControl == kGrenadeId && !isShowing && SavedStep() == kGrenadeStep &&
        WaveInBattle() > kLastWaveWithoutGrenade)
        waitTimeGrenadeTut += Time::Delta();
    if (!tutorialNodeUI || !HasFrame() || (idControl != kAimingId && myconfig->isShowFinger != 1)) return;
    if ((waitTime += Time::Delta()) < kSecondsBetweenPulses) return;
    waitTime = 0;
    tutorialNodeUI->PulseFrame();
}

// ---- When it may show

bool TutorialNodeNew::PassCondition() {
    // Steps 3 and 22 wait for wave 1, steps 5 and 23 for wave 2. Zero means no wave, and then only
    // the grenade step still has something to wait for.
    const int wave = idControl == 3 || idControl == 22 ? 1 : idControl == 5 || idControl == 23 ? 2 : 0;
    if (isPassCondition || (wave == 0 && idControl != kGrenadeId)) return true;
    // ShowMe may be called again during the wait; this check keeps one routine from becoming
    // several.
    if (!condition.IsRunning())
        condition = StartRoutine(wave ? CheckConditionWave(wave) : CheckConditionGrenade());
    return false;
}

Routine<> TutorialNodeNew::CheckConditionWave(int wave) {
    // The frame's wait puts the second ShowMe after the one that started this routine, even if the
    // wave is already on.
    co_await engine::NextFrame();
    while (WaveInBattle() != wave) co_await engine::Seconds(1);
    isPassCondition = true;
    ShowMe();
}

Routine<> TutorialNodeNew::CheckConditionGrenade() {
    co_await engine::NextFrame();
    while (!IsMomentForGrenade()) co_await engine::NextFrame();
    while (IsPlayerReloading()) co_await engine::NextFrame();
    isPassCondition = true;
    ShowMe();
}

bool TutorialNodeNew::IsMomentForGrenade() const {
    // With 10 seconds gathered, an empty magazine is enough; with rounds left, the hint waits
    // until 20.
    return (waitTimeGrenadeTut >= kGrenadeWhenEmptyAfter && IsMagazineEmpty()) ||
           (waitTimeGrenadeTut >= kGrenadeAnywayAfter && WaveInBattle() > kLastWaveWithoutGrenade);
}

// ---- Aiming

void TutorialNodeNew::OnDrag(engine::Vec2 delta) {
    if (!TakesInput() || idControl != kAimingId || delta == engine::Vec2{}) return;
    DTutorialManager::moveAtStep1 = true;
    // If the aim comes onto an enemy at 10.0 s, drags up to 10.5 s change nothing here. A later
    // drag looks again and counts, and the routine counts at 11.0 s even if no further drag
    // arrives.
    if (checkforcus && Time::Now() > timecheckforcus) {
        checkforcus = AimsAtEnemy();
        CountRest();
    } else if (!checkforcus && AimsAtEnemy()) {
        checkforcus = true;
        timecheckforcus = Time::Now() + kRestSeconds;
        StartRoutine(CheckAimZombie(1));
    }
}

void TutorialNodeNew::OnDragEnd() {
    if (!TakesInput() || idControl != kAimingId) return;
    EndAimingMove();
    CountRest();
}

Routine<> TutorialNodeNew::CheckAimZombie(float seconds) {
    co_await engine::Seconds(seconds);
    CountRest();
}

void TutorialNodeNew::CountRest() {
    if (!AimsAtEnemy()) return;
    EndAimingMove();
    ++useCount;
    if (const auto& marked = ZombieBase::zbHighlightForTutor()) marked->SetHighlightColor("");
}

}  // namespace Orvale
