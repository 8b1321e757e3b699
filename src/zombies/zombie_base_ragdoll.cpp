#include "core/is_one_of.h"
#include "engine/animation/animated.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "engine/render/visual.h"
#include "game/game_hub.h"
#include "guns/blaster/blaster.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "zombies/body/zombie_ragdoll.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Routine, engine::Vec3;

namespace {

// How hard the bolt of a blaster pushes a body. Empty if the player holds another gun.
std::optional<float> BoltForce(const PlayerRef& player, const Blaster* blaster) {
    if (!player || !player->gun->IsBlasterGun()) return {};
    const bool isCharged = blaster && blaster->currentDmgState == Blaster::DmgState::xDmg;
    const float factor = isCharged ? 2 : 1;
    return player->gun->gunConfig->ragdollForce * factor;
}

// Returns a function that puts the bone back to its present place. A ragdoll moves the root bone, and no clip
// would put that bone back.
std::function<void()> PutBack(const engine::Ref<engine::SceneObject>& bone) {
    if (!bone) return [] {};
    return [bone, position = bone->LocalPosition(), turn = bone->LocalTurn()] {
        if (!bone) return;
        bone->SetLocalPosition(position);
        bone->SetLocalTurn(turn);
    };
}

}  // namespace

// ---- The push of a killing skill. These functions prepare `myRagdollEff`, and the fall uses it.

bool ZombieBase::ApplyRagdollForGun(GunType guntype) {
    using enum GunType;
    return IsOneOf(guntype, {Normal, ShotGun, AutoAim, MiniGun, Lightning, RocketLauncher, MultiRayLaser,
                             ChainSaw, BrokenThor});
}

// This overload only prepares the push. The overload in the next section lets the enemy fall.
void ZombieBase::ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                              Blaster* blaster) {
    if (PrepareSpecialStatePush(player, pointHit, dir, blaster) ||
        !Has(myRagdollState, RagdollState::DeadBySkill))
        return;
    // These kinds always fall as a ragdoll.
    using enum ZombieStateManager::Style;
    const bool alwaysFallsLimply = stateManager && IsOneOf(stateManager->style, {Ceiling, Dog, Desmodus});
    if (isRagdoll || alwaysFallsLimply) PrepareKillingPush(player, pointHit, dir, blaster);
}

// An enemy who dies in an entrance, or in another movement that nothing may break off, drops where he is.
// Only the bolt of a blaster pushes him. Returns false for all other enemies.
bool ZombieBase::PrepareSpecialStatePush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster) {
    if (!Has(myRagdollState, RagdollState::DeadSpecialState) || !isSpecicalState()) return false;
    myRagdollEff.emplace().SetForceEffect(dir.Normalized() * BoltForce(player, blaster).value_or(0),
                                          pointHit);
    return true;
}

// Grenades of the launcher throw the body at once, straight away from the player. All other skills prepare a
// push that is mixed with a blast at the same point.
void ZombieBase::PrepareKillingPush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster) {
    constexpr float kGrenadeForce = 5000, kUsualForce = 1500, kBlastForce = 8000;
    constexpr float kBlastRadius = 100;  // metres; so large that no part of the body is beyond the blast
    if (player && player->gun->Is(GunType::MiniGrenades)) {
        const Vec3 awayFromPlayer = (pointHit - player->mainCamera->Position()).Normalized();
        return MakeRagdoll(awayFromPlayer * (kGrenadeForce * PushFactor()), pointHit);
    }
    const Vec3 push = dir.Normalized() * (BoltForce(player, blaster).value_or(kUsualForce) * PushFactor());
    myRagdollEff.emplace().SetMixEffect(push, pointHit, kBlastForce, pointHit, kBlastRadius);
}

// ---- The ragdoll of a classic enemy, which is made for each fall. Newer kinds have a ragdoll on their
// template.

void ZombieBase::MakeRagdoll(Vec3 force, Vec3 pointHit) {
    myRagdollEff.emplace().SetForceEffect(force, pointHit);
    ApplyRagdoll(GetRagDollBoneType(), /*despawn=*/false, /*reuseRagdoll=*/false);
}

void ZombieBase::ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool) {
    if (boneType == RagdollBoneType::None || myRagdollState == RagdollState::None) return;
    if (!myRagdollEff) myRagdollEff.emplace();
    if (!myRagdoll) myRagdoll = ZombieRagdoll::Create(*this, boneType);
    if (!myRagdoll) return;
    if (shadowRenderer) shadowRenderer->SetEnabled(false);
    // This function can run twice for one fall: when a blow throws the enemy, and when he dies of it. The
    // push must only count once, so an empty one takes its place.
    const std::optional<RagdollEffect> push = std::exchange(myRagdollEff, RagdollEffect{});
    myRagdoll->ApplyRagdollEffect(*push);
    SetEnableAnimation(false);
    // Seconds until the body dissolves.
    const bool vanishesSoon =
        ZOMBIE_TYPE() == ZombieModel::Desmodus && GameHub::instance()->missiontype() == MissionType::AR;
    timeDestroying = vanishesSoon ? 1 : 4;
    if (despawn) DespawnAfter(RemainingRage() + timeDestroying);
}

// Makes the ragdoll of an enemy who is marked as lying, but has none yet.
bool ZombieBase::ApplyNormalRagdoll() {
    if (!isInRagdoll || myRagdoll) return false;
    ApplyRagdoll(RagdollBoneType::HumanBone, /*despawn=*/false, /*reuseRagdoll=*/false);
    return true;
}

// Knocks a living enemy down for some seconds. With `reuseRagdoll`, this also works while the enemy lies.
void ZombieBase::ApplyRagdollByGunForceInSecond(Vec3 direction, Vec3 pointHit, float duration, float force,
                                                bool reuseRagdoll) {
    if (IsBossType() || hasParasite() || (myRagdoll && !reuseRagdoll)) return;
    myRagdollEff.emplace().SetForceEffect(direction.Normalized() * (force * PushFactor()), pointHit);
    StartRoutine(ApplyRagdolWithDuration(GetRagDollBoneType(), duration));
}

Routine<> ZombieBase::ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) {
    // If the enemy lies already, the first call of this function will put his bone back.
    const auto standUp = PutBack(myRagdoll ? nullptr : bipTransform);
    ApplyRagdoll(boneType, /*despawn=*/false, /*reuseRagdoll=*/false);
    co_await engine::Seconds(duration);
    if (isDead()) co_return;
    RemoveRagdoll(/*EnableAnim=*/true);
    standUp();
}

void ZombieBase::RemoveRagdoll(bool EnableAnim) {
    RemoveRagdollForce();
    RemoveRagdollWithEff(/*keepEff=*/true);
    SetEnableAnimation(EnableAnim);
}

void ZombieBase::RemoveRagdollWithEff(bool keepEff) {
    if (const auto ragdoll = std::exchange(myRagdoll, nullptr)) {
        ragdoll->Cleanup();
        if (!keepEff) SetEnableAnimation(true);
    }
    if (!keepEff) myRagdollEff.reset();
}

void ZombieBase::RemoveRagdollForce() {
    if (myRagdoll) myRagdoll->RemoveForce();
    myRagdollEff.reset();
}

void ZombieBase::FreezeRagdoll() {
    if (myRagdoll) myRagdoll->FreezeRagdoll();
}

Routine<> ZombieBase::RemoveRagdollDelay(float delay) {
    co_await engine::Seconds(delay);
    RemoveRagdollWithEff(/*keepEff=*/true);
}

Routine<> ZombieBase::RemoveRagdollForceDelay(float delay) {
    co_await engine::Seconds(delay);
    RemoveRagdollForce();
}

Routine<> ZombieBase::FreezeRagdollDelay(float delay) {
    co_await engine::Seconds(delay);
    FreezeRagdoll();
}

void ZombieBase::SetEnableAnimation(bool enabled) {
    if (const auto animated = Get<engine::Animated>()) animated->SetEnabled(enabled);
}

// ---- The skill ZeroGravity, which lets enemies float

// Always returns true, and nothing reads the result.
bool ZombieBase::StartZeroGravityEffect() {
    FreezeZombie("stun", /*stunEffect=*/nullptr);
    posStartZeroGravity = Position();
    rotStartZeroGravity = Turn();
    isAffectZeroGravity = true;
    return true;
}

void ZombieBase::EndZeroGravityEffect() {
    isAffectZeroGravity = false;
    Object().SetPlace(posStartZeroGravity, rotStartZeroGravity);
    UnfreezeZombie("stun");
}

void ZombieBase::FloatingInAir(bool isFloating) {
    if (isFloating) return;
    if (bipTransform) engine::Tween::KillAllOf(*bipTransform);
    engine::Tween::KillAllOf(Object());
    _smashSequence.Kill();
}

// Even steps lead down to the place from which the enemy began to float, and odd steps up again. Invisible
// enemies don't move, and only the time passes.
float ZombieBase::BeSmash(int amountSmash, float duration,
                          std::function<void(ZombieBase&, int step)> onMoveDownComplete, bool isInvisible) {
    using engine::Ease, engine::Random, engine::Tween;
    // Seconds before the first fall, in which the body moves back to its object.
    constexpr float kGathers = 0.125f;
    constexpr float kLastMove = 0.75f;  // times the usual duration
    _smashSequence.Kill();
    float total = kGathers;
    engine::Sequence smash(Object());
    smash.Append(isInvisible ? Tween::Wait(Object(), total) : Tween::Move(*bipTransform, Position(), total));
    for (int step = 0; step < amountSmash; ++step) {
        const bool goesDown = step % 2 == 0, isLast = step == amountSmash - 1;
        const float seconds = isLast ? kLastMove * duration : duration;
        total += seconds;
        if (isInvisible)
            smash.AppendWait(seconds);
        else
            smash.Append(Tween::Move(Object(), goesDown ? posStartZeroGravity : Position(), seconds)
                             .Ease(goesDown ? Ease::InBack : Ease::Linear));
        if (!goesDown) continue;
        if (!isInvisible) {
            // On his way down, the enemy topples on his face or on his back.
            const Vec3 angles{Random::Range(0, 2) == 0 ? 90.0f : -90.0f, Random::Range(0.0f, 90.0f),
                              Random::Range(0.0f, 90.0f)};
            smash.Join(Tween::TurnAngles(Object(), angles, seconds).Flash(Ease::Flash, /*strokes=*/1));
        }
        if (onMoveDownComplete)
            smash.AppendCall([this, step, onMoveDownComplete] { onMoveDownComplete(*this, step); });
    }
    const auto standUp = PutBack(bipTransform);
    _smashSequence = smash.Play().OnEnd(standUp).OnKill(standUp);
    return total;
}

// ---- Other enemies and gun skins

// For attacks, `buffRate` is damage that is added to each blow, and every cry adds more. For the speed, it is
// a share that is added only once.
void ZombieBase::Shouted(BuffType buffType, float buffRate) {
    if (buffType == BuffType::Atk) {
        damage += buffRate;
    } else if (buffType == BuffType::Speed && !IsOneOf(buffType, lstBuff)) {
        lstBuff.push_back(buffType);
        SetOriginalSpeed(originalSpeed + originalSpeed * buffRate);
        if (!rushAttack && !BeingCC()) SetMoveSpeed(originalSpeed * animSpeed);
    } else {
        return;
    }
    GuiManager::instance()->showDamageController->ShowZombieBuff(engine::ToInt(moveSpeed), buffType,
                                                                 Position(), this, /*isMain=*/true);
}

// The skin Aristocrat leaves marks on enemies. Each mark lasts a few seconds, and a boss can have twice as
// many.
bool ZombieBase::CanAddAristocratEff() {
    return countAristocratEff < NUM_ARISTOCRAT_EFF * (IsBoss() ? 2 : 1);
}

void ZombieBase::AddAristocratEff() {
    ++countAristocratEff;
    StartRoutine(ExpireAristocratEff());
}

Routine<> ZombieBase::ExpireAristocratEff() {
    constexpr float kMarkLasts = 6;  // seconds
    co_await engine::Seconds(kMarkLasts);
    if (IsLiving()) countAristocratEff = std::max(countAristocratEff - 1, 0);
}

// Shows nothing, in spite of its name.
Routine<> ZombieBase::CreateVisualGift() {
    if (IsBoss()) co_await engine::Seconds(_delayShowBoss());
}

}  // namespace Orvale
