#include "skills/beside_the_player/explosive_touch_skill.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "game/game_hub.h"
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

constexpr float TIME_EXPLOSE = 1.25f, kAlmostStill = 0.02f;

PerRun<std::vector<Ref<PlayerController>>> activeSkillPlayers;

}  // namespace

bool ExplosiveTouchSkill::IsActiveSkill(const PlayerController& player) {
    return IsOneOf(&player, *activeSkillPlayers, &Ref<PlayerController>::Get);
}

bool ExplosiveTouchSkill::MayStart(const ZombieBehitEvent& hit) const {
    return !hit.player->pow && !IsActiveSkill(*hit.player) && hit.player->gun->GunCanFire();
}

void ExplosiveTouchSkill::ActiveSkill(SkillManager& manager, const ZombieBehitEvent&) {
    launch->damage *= manager.GetDmgRate(DamageType());
    killHealthRate = manager.GetOtherValue(DamageType(), KILL_HEALTH_RATE_VAR);
    StartRoutine(RunActiveSkill());
}

Routine<> ExplosiveTouchSkill::RunActiveSkill() {
    constexpr float kPause = 0.2f, kAims = 0.3f, kEach = 0.1f, kMost = 0.8f, kFast = 0.1f;
    const TemplateRef mark = currentSkillSet.mark;
    Stop();
    Targets::Zombies visible = Targets::Visible(*player);
    // From left to right: a view that is thrown to and fro makes the picture flash.
    std::ranges::stable_sort(visible, {}, [&](const auto& enemy) {
        const SceneObject& eye = player->Object();
        return SignedAngle(eye.Forward().Flat(), (enemy->Position() - eye.Position()).Flat(), Vec3::Up());
    });
    const std::vector<ZombieHandle> seen(visible.begin(), visible.end());
    co_await Seconds(kPause);
    player->firingData->isFireBtnPressed = true;
    co_await Seconds(kAims);
    GunBuffs::SetPace(*gunController, "ExplosiveTouch", kFast);
    const auto count = static_cast<float>(std::max<std::size_t>(seen.size(), 1));
    const float each = std::min(kEach, kMost / count);
    Rhythm turns(each, each * count);
    co_await turns.Next();
    for (const ZombieHandle& enemy : seen) {
        if (!enemy.IsAlive()) continue;
        Vec3 aim = Targets::AimPoint(*enemy, ZombiePart::Head);
        if (!player->IsMain()) aim.y = player->Position().y;
        Tween::Turn(player->Object(), Rotation::Look(aim - player->Position()), each / 2);
        co_await turns.Next();
    }
    Restore();
    const SkillLaunch::MarkEnds burst = [this](Vec3 place, ZombieBase* enemy) {
        if (enemy && IsActive()) Explode(place, *enemy);
    };
    for (const ZombieHandle& enemy : seen)
        if (enemy.IsAlive()) launch->Spawn<SkillMark>(mark, enemy->Position(), enemy, burst, TIME_EXPLOSE);
}

void ExplosiveTouchSkill::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) Despawn();
}

void ExplosiveTouchSkill::Stop() {
    player->gun->StopShoting();
    activeSkillPlayers->push_back(player);
    Gameplay::instance()->SlowMotionZombie();
    player->cameraAnim->SetAnimationSpeed(kAlmostStill);
    player->ShowGrayScaleEffect(true);
}

void ExplosiveTouchSkill::Restore() {
    if (std::erase(*activeSkillPlayers, player) == 0 || !player) return;
    GunBuffs::SetPace(*player->gun, "ExplosiveTouch", 1);
    player->SetPlayerRotation(player->Turn());  // or the view would swing back
    if (const auto hud = MainUIEvent::Current()) hud->OnFireBtnPressEvent(hud->pressed, *player);
    if (player->pow) return;  // his rage goes on with the rest
    player->cameraAnim->SetAnimationSpeed(1);
    player->ShowGrayScaleEffect(false);
    if (activeSkillPlayers->empty()) Gameplay::instance()->ResumeAllZombie();
}

void ExplosiveTouchSkill::Explode(Vec3, ZombieBase& enemy) const {
    Effect::Play(_explosePrefab, Targets::AimPoint(enemy));
    shake.Play(*gunController);
    launch->Hit(enemy);
    if (!enemy.isDead() && !enemy.IsBoss() && enemy.CurTotalHP() / enemy.TotalHP() < killHealthRate)
        launch->Hit(enemy, 1, {.kills = true});
}

// ---- Its clocks

// Spins above a head, faster and faster.
class ExplosiveTouchItem : public SkillMark {
    DESCRIBED(SkillMark)
    void OnFrame() override {
        constexpr float kSlow = 1, kFast = 5, kHurries = 1.25f;  // turns a second, and seconds
        const float left = Clamp01(Left() / kHurries);
        tick->SetLocalTurn(tick->LocalTurn() *
                           Rotation::Euler(0, 360 * Lerp(kFast, kSlow, left) * Time::Delta(), 0));
    }
    void OnLateFrame() override {
        constexpr float kAbove = 0.5f, kAboveBoss = 0.8f;
        if (ZombieBase* const enemy = Enemy().Get())
            SetPosition(enemy->HeadPosition() + Vec3::Up() * (enemy->IsBoss() ? kAboveBoss : kAbove));
    }
    Ref<SceneObject> tick;
};
DESCRIBE(ExplosiveTouchItem, tick)

}  // namespace Orvale
