#include "skills/beside_the_player/explosive_touch_skill.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/firing_data.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_item.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ExplosiveTouchSkillSet, mark)
DESCRIBE(ExplosiveTouchSkill, _skillSets, _explosePrefab, shake)

namespace {

constexpr float TIME_EXPLOSE = 1.25f;  // seconds from the clock on an enemy's head to its explosion
constexpr float kAlmostStill = 0.02f;  // speed of the camera's animation, as a part of the usual speed
constexpr const char* kBuffName = "ExplosiveTouch";

// The players whose view jumps from enemy to enemy at the moment.
PerRun<std::vector<Ref<PlayerController>>> activeSkillPlayers;

}  // namespace

bool ExplosiveTouchSkill::IsActiveSkill(const PlayerController& player) {
    return IsOneOf(&player, *activeSkillPlayers, &Ref<PlayerController>::Get);
}

bool ExplosiveTouchSkill::MayStart(const ZombieBehitEvent& hit) const {
    const bool isInRage = hit.player->pow;  // in a rage, the enemies almost stand still anyway
    return !isInRage && !IsActiveSkill(*hit.player) && hit.player->gun->GunCanFire();
}

void ExplosiveTouchSkill::ActiveSkill(SkillManager& manager, const ZombieBehitEvent&) {
    launch->damage *= manager.GetDmgRate(DamageType());
    killHealthRate = manager.GetOtherValue(DamageType(), KILL_HEALTH_RATE_VAR);
    StartRoutine(RunActiveSkill());
}

// 1. The world almost stops, and the gun begins to fire.
// 2. The view turns to each enemy who is not behind a wall, and the gun fires ten times as fast.
// 3. The world goes on. Each of these enemies gets a clock over his head, which explodes.
Routine<> ExplosiveTouchSkill::RunActiveSkill() {
    constexpr float kPause = 0.2f, kAims = 0.3f;  // seconds before the gun fires, and before the first turn
    constexpr float kLongestTurn = 0.1f, kAllTurns = 0.8f;  // seconds for one enemy, and for all together
    constexpr float kFast = 0.1f;                           // times the usual pause between two shots
    const TemplateRef mark = currentSkillSet.mark;
    HoldWorldStill();
    Targets::Zombies visible = Targets::Visible(*player);
    // The view turns from left to right. If it jumped to and fro, the picture would flash.
    std::ranges::stable_sort(visible, {}, [&](const auto& enemy) {
        const SceneObject& eye = player->Object();
        return SignedAngle(eye.Forward().Flat(), (enemy->Position() - eye.Position()).Flat(), Vec3::Up());
    });
    const std::vector<ZombieHandle> seen(visible.begin(), visible.end());
    co_await Seconds(kPause);
    player->firingData->isFireBtnPressed = true;  // fires as if the player held the button
    co_await Seconds(kAims);
    GunBuffs::SetInterval(*gunController, kBuffName, kFast);
    const auto count = static_cast<float>(std::max<std::size_t>(seen.size(), 1));
    const float secondsPerTurn = std::min(kLongestTurn, kAllTurns / count);
    Rhythm turns(secondsPerTurn, secondsPerTurn * count);
    co_await turns.Next();  // the first beat, which comes at once
    for (const ZombieHandle& enemy : seen) {
        if (!enemy.IsAlive()) continue;
        Vec3 aim = Targets::AimPoint(*enemy, ZombiePart::Head);
        if (!player->IsMain()) aim.y = player->Position().y;  // the body of another player must stay upright
        Tween::Turn(player->Object(), Rotation::Look(aim - player->Position()), secondsPerTurn / 2);
        co_await turns.Next();  // in the second half of this time, the view stays on the enemy
    }
    Restore();
    // `enemy` is null if he has died before his clock explodes.
    const SkillLaunch::MarkEnds burst = [this](Vec3, ZombieBase* enemy) {
        if (enemy && IsActive()) Explode(*enemy);
    };
    for (const ZombieHandle& enemy : seen)
        if (enemy.IsAlive()) launch->Spawn<SkillMark>(mark, enemy->Position(), enemy, burst, TIME_EXPLOSE);
}

void ExplosiveTouchSkill::HoldWorldStill() {
    player->gun->StopShoting();
    activeSkillPlayers->push_back(player);
    Gameplay::instance()->SlowMotionZombie();
    player->cameraAnim->SetAnimationSpeed(kAlmostStill);
    player->ShowGrayScaleEffect(true);
}

void ExplosiveTouchSkill::Restore() {
    if (std::erase(*activeSkillPlayers, player) == 0 || !player) return;
    constexpr double kUsualInterval = 1;
    GunBuffs::SetInterval(*player->gun, kBuffName, kUsualInterval);
    player->SetPlayerRotation(player->Turn());  // otherwise the view would swing back to where it was before
    // The gun goes on firing only if the player really holds the fire button.
    if (const auto hud = MainUIEvent::Current()) hud->OnFireBtnPressEvent(hud->pressed, *player);
    if (player->pow) return;  // a rage also makes the world slow and grey, and ends that itself
    player->cameraAnim->SetAnimationSpeed(1);
    player->ShowGrayScaleEffect(false);
    if (activeSkillPlayers->empty()) Gameplay::instance()->ResumeAllZombie();
}

void ExplosiveTouchSkill::Explode(ZombieBase& enemy) const {
    Effect::Play(_explosePrefab, Targets::AimPoint(enemy));
    shake.Play(*gunController);
    launch->Hit(enemy);
    if (enemy.isDead() || enemy.IsBoss()) return;
    const bool isNearlyDead = enemy.CurTotalHP() / enemy.TotalHP() < killHealthRate;
    if (isNearlyDead) launch->Hit(enemy, /*factor=*/1, {.kills = true});
}

// ---- The clocks

// A clock that spins above an enemy's head, faster and faster, until it explodes.
class ExplosiveTouchItem : public SkillMark {
    DESCRIBED(SkillMark)
    void OnFrame() override {
        constexpr float kSlow = 1, kFast = 5;  // turns a second, at the start and at the end
        const float shareLeft = Clamp01(Left() / TIME_EXPLOSE);
        const float degrees = 360 * Lerp(kFast, kSlow, shareLeft) * Time::Delta();
        tick->SetLocalTurn(tick->LocalTurn() * Rotation::Euler(0, degrees, 0));
    }
    void OnLateFrame() override {
        constexpr float kAbove = 0.5f, kAboveBoss = 0.8f;  // metres from the middle of the head
        if (ZombieBase* const enemy = Enemy().Get())
            SetPosition(enemy->HeadPosition() + Vec3::Up() * (enemy->IsBoss() ? kAboveBoss : kAbove));
    }
    Ref<SceneObject> tick;  // the clock itself
};
DESCRIBE(ExplosiveTouchItem, tick)

}  // namespace Orvale
