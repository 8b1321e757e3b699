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

// None unless he holds the blaster.
std::optional<float> BoltForce(const PlayerRef& player, const Blaster* blaster) {
    if (!player || !player->gun->IsBlasterGun()) return {};
    const bool isCharged = blaster && blaster->currentDmgState == Blaster::DmgState::xDmg;
    return player->gun->gunConfig->ragdollForce * (isCharged ? 2.0f : 1.0f);
}

// Returns a bone to where it is now. No clip does that for the root bone.
std::function<void()> PutBack(const engine::Ref<engine::SceneObject>& bone) {
    if (!bone) return [] {};
    return [bone, position = bone->LocalPosition(), turn = bone->LocalTurn()] {
        if (!bone) return;
        bone->SetLocalPosition(position);
        bone->SetLocalTurn(turn);
    };
}

}  // namespace

// ---- The push of a killing skill

bool ZombieBase::ApplyRagdollForGun(GunType guntype) {
    using enum GunType;
    return IsOneOf(guntype, {Normal, ShotGun, AutoAim, MiniGun, Lightning, RocketLauncher, MultiRayLaser,
                             ChainSaw, BrokenThor});
}

void ZombieBase::ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                              Blaster* blaster) {
    if (PrepareSpecialStatePush(player, pointHit, dir, blaster) ||
        !Has(myRagdollState, RagdollState::DeadBySkill))
        return;
    using enum ZombieStateManager::Style;
    if (isRagdoll || (stateManager && IsOneOf(stateManager->style, {Ceiling, Dog, Desmodus})))
        PrepareKillingPush(player, pointHit, dir, blaster);
}

bool ZombieBase::PrepareSpecialStatePush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster) {
    if (!Has(myRagdollState, RagdollState::DeadSpecialState) || !isSpecicalState()) return false;
    myRagdollEff.emplace().SetForceEffect(dir.Normalized() * BoltForce(player, blaster).value_or(0),
                                          pointHit);
    return true;
}

void ZombieBase::PrepareKillingPush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster) {
    if (player && player->gun->Is(GunType::MiniGrenades) && ZOMBIE_TYPE() != ZombieModel::Humvee_1)
        return MakeRagdoll((pointHit - player->mainCamera->Position()).Normalized() * (5000 * PushFactor()),
                           pointHit);
    const Vec3 push = dir.Normalized() * (BoltForce(player, blaster).value_or(1500) * PushFactor());
    myRagdollEff.emplace().SetMixEffect(push, pointHit, 8000, pointHit, 100);
}

// ---- A ragdoll that is made when it is needed

void ZombieBase::MakeRagdoll(Vec3 force, Vec3 pointHit) {
    myRagdollEff.emplace().SetForceEffect(force, pointHit);
    ApplyRagdoll(GetRagDollBoneType(), false, false);
}

void ZombieBase::ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool) {
    if (boneType == RagdollBoneType::None || myRagdollState == RagdollState::None) return;
    if (!myRagdollEff) myRagdollEff.emplace();
    if (!myRagdoll) myRagdoll = ZombieRagdoll::Create(*this, boneType);
    if (!myRagdoll) return;
    if (shadowRenderer) shadowRenderer->SetEnabled(false);
    // Once: some ask for their fall again when they die of the blow that has flung them.
    myRagdoll->ApplyRagdollEffect(*std::exchange(myRagdollEff, RagdollEffect{}));
    SetEnableAnimation(false);
    timeDestroying =
        ZOMBIE_TYPE() == ZombieModel::Desmodus && GameHub::instance()->missiontype() == MissionType::AR ? 1
                                                                                                        : 4;
    if (despawn) DespawnAfter(RemainingRage() + timeDestroying);
}

bool ZombieBase::ApplyNormalRagdoll() {
    if (!isInRagdoll || myRagdoll) return false;
    ApplyRagdoll(RagdollBoneType::HumanBone, false, false);
    return true;
}

void ZombieBase::ApplyRagdollByGunForceInSecond(Vec3 direction, Vec3 pointHit, float duration, float force,
                                                bool reuseRagdoll) {
    if (IsBossType() || hasParasite() || (myRagdoll && !reuseRagdoll)) return;
    myRagdollEff.emplace().SetForceEffect(direction.Normalized() * (force * PushFactor()), pointHit);
    StartRoutine(ApplyRagdolWithDuration(GetRagDollBoneType(), duration));
}

Routine<> ZombieBase::ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) {
    const auto standUp = PutBack(myRagdoll ? nullptr : bipTransform);
    ApplyRagdoll(boneType, false, false);
    co_await engine::Seconds(duration);
    if (isDead()) co_return;
    RemoveRagdoll(true);
    standUp();
}

void ZombieBase::RemoveRagdoll(bool EnableAnim) {
    RemoveRagdollForce();
    RemoveRagdollWithEff(true);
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
    RemoveRagdollWithEff(true);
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

// ---- What skills and other enemies do to it

bool ZombieBase::StartZeroGravityEffect() {
    FreezeZombie("stun", nullptr);
    posStartZeroGravity = Position();
    rotStartZeroGravity = Turn();
    return isAffectZeroGravity = true;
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

float ZombieBase::BeSmash(int amountSmash, float duration,
                          std::function<void(ZombieBase&, int step)> onMoveDownComplete, bool isInvisible) {
    using engine::Ease, engine::Random, engine::Tween;
    _smashSequence.Kill();
    float total = 0.125f;
    engine::Sequence smash(Object());
    smash.Append(isInvisible ? Tween::Wait(Object(), total) : Tween::Move(*bipTransform, Position(), total));
    for (int step = 0; step < amountSmash; ++step) {
        const bool goesDown = step % 2 == 0;
        const float seconds = step == amountSmash - 1 ? 0.75f * duration : duration;
        total += seconds;
        if (isInvisible)
            smash.AppendWait(seconds);
        else
            smash.Append(Tween::Move(Object(), goesDown ? posStartZeroGravity : Position(), seconds)
                             .Ease(goesDown ? Ease::InBack : Ease::Linear));
        if (!goesDown) continue;
        if (!isInvisible) {
            const Vec3 angles{Random::Range(0, 2) == 0 ? 90.0f : -90.0f, Random::Range(0.0f, 90.0f),
                              Random::Range(0.0f, 90.0f)};
            smash.Join(Tween::TurnAngles(Object(), angles, seconds).Flash(Ease::Flash, 1));
        }
        if (onMoveDownComplete)
            smash.AppendCall([this, step, onMoveDownComplete] { onMoveDownComplete(*this, step); });
    }
    const auto standUp = PutBack(bipTransform);
    _smashSequence = smash.Play().OnEnd(standUp).OnKill(standUp);
    return total;
}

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
                                                                 Position(), this, true);
}

bool ZombieBase::CanAddAristocratEff() {
    return countAristocratEff < NUM_ARISTOCRAT_EFF * (IsBoss() ? 2 : 1);
}

void ZombieBase::AddAristocratEff() {
    ++countAristocratEff;
    StartRoutine(ExpireAristocratEff());
}

Routine<> ZombieBase::ExpireAristocratEff() {
    co_await engine::Seconds(6);
    if (IsLiving()) countAristocratEff = std::max(countAristocratEff - 1, 0);
}

Routine<> ZombieBase::CreateVisualGift() {
    if (IsBoss()) co_await engine::Seconds(_delayShowBoss());
}

}  // namespace Orvale
