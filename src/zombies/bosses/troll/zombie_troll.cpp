#include "battle/gameplay.h"
#include "battle/level/route_managers.h"
#include "core/is_one_of.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/soaking_armour.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_classic.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The Troll. He comes down one of two routes, safe from everything, and strikes. Then he charges a blow of
// double weight, and whoever breaks his head and his long arm in time sends him back without it.
//
// He runs by tables (the set "Troll"); they lead from the blow to the charge.
class ZombieTroll final : public SoaksDamage<ZombieClassic> {
    DESCRIBED(ZombieClassic)
public:
    static constexpr BossEnd kEnd{.blast = 3.5f, .removal = 8};
    static constexpr float kChargeSeconds = 4, kRestSeconds = 3;
    static constexpr float kHowlsAt = 0.4f;  // of his route

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Troll; }
    void CacheStateManager() override { SetStateManager<ZombieTrollStateManager>(); }
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    bool isImmune() override;
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    void AttackDone() override;
    void PowHitDone() override;
    void UnlockZombie() override;

private:
    void PrepareStates() override;
    void Enter(AppearanceType) override;
    void OnFrame() override;
    void OnDisable() override;

    void Act(float seconds);
    void SetRoute(int index);
    void ResetRoute();
    void Advance(float seconds, float speedFactor);
    void CallServants();
    void UpdateIdle();
    void UpdateMoveBack(float seconds);
    void Charge(float seconds);
    void EndCharge();
    void OnBreakWeakPoint();
    bool IsIn(ZombieState state) const { return stateManager && stateManager->currentState == state; }

    engine::TemplateRef _baseUIWeakpoint;
    std::vector<ZombiePart> weakPointParts{ZombiePart::RightArmBelow, ZombiePart::Head};
    ObjectRef effectIncrease, positionBossTrollAttack;

    engine::Ref<DRoute> route;
    int currentRoute = 0;
    float routeFactor = 0, timeResetRoute = 0, timeIncrease = 0;
    bool targetReached = false, howlBack = false, isCharging = false;
    engine::Ref<engine::SoundSource> trollIncrease;
};
DESCRIBE(ZombieTroll, _baseUIWeakpoint, effectIncrease, positionBossTrollAttack)

// ---- A life

void ZombieTroll::PrepareStates() {
    CacheStateManager();
    soaking.Fill(armor);
    BossFrame::Join(*this);
}

void ZombieTroll::Enter(AppearanceType) {
    if (!weakpoint) {
        weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, 1.6f);
        weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    }
    SetRoute(0);
    routeFactor = timeResetRoute = 0;
    targetReached = howlBack = isCharging = false;
    Appear(AnimAppearType::None);
    Advance(0, 0);
    SetMoveSpeed(originalSpeed);
    Move();
    BossFrame::Tread(*this);
}

void ZombieTroll::OnFrame() {
    if (!StepTowardsAction()) return;
    ZombieBase::OnFrame();
    if (!isDead() && soaking.Update(Time::Delta(), 0)) {
        stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, false);
        SoundManager::instance()->PlayAudio2D(EffectID::TrollBehit);
    }
    if (stateManager) Act(Time::Delta());
    UpdateAnimation();
}

void ZombieTroll::OnDisable() {
    ZombieClassic::OnDisable();
    EndCharge();
}

// ---- His states

bool ZombieTroll::isImmune() {
    using enum ZombieState;
    return stateManager && IsOneOf(stateManager->currentState, {Move, Howl, Run});
}

void ZombieTroll::Act(float seconds) {
    using enum ZombieState;
    if (isDead()) stateManager->currentState = Dead;
    if (!IsIn(Increase)) EndCharge();
    if (isAnimPause || beLocked) seconds = 0;
    switch (stateManager->currentState) {
        case Idle:
            return UpdateIdle();
        case Move:
            Advance(seconds, 1);
            if (routeFactor >= kHowlsAt) CallServants();
            return;
        case BeHit:
            return Advance(seconds, -2);
        case ZombieState::Howl:
            return stateManager->Run();
        case Run:
            Advance(seconds, 3);
            if (routeFactor >= 1) stateManager->WaitingToAttack();
            return;
        case WaitingToAttack:
            targetReached = true;
            return ZombieBase::Idle();
        case Increase:
            return Charge(seconds);
        case PowFail:
        case HowlBack:
            return stateManager->MoveBack();
        case MoveBack:
            return UpdateMoveBack(seconds);
        case Dead:
            if (std::exchange(stateManager->prevState, Dead) != Dead) BossFrame::Fall(*this, kEnd);
            return;
        default:
            return;
    }
}

// After a flinch he stands a little way back, and runs up again.
void ZombieTroll::UpdateIdle() {
    if (!targetReached) return Move();
    if (routeFactor < 1) return stateManager->Run();
    if (!stateManager->IsLock() && IsReadyForAttack() && IsSafeToChangeState())
        Attack(GetTarget(), ZombieModel::None);
}

void ZombieTroll::UpdateMoveBack(float seconds) {
    Advance(seconds, -3);
    if (routeFactor <= 0) {
        if ((timeResetRoute += seconds) < kRestSeconds) return;
        timeResetRoute = 0;
        ResetRoute();
        stateManager->ResetRoute();
    } else if (routeFactor <= kHowlsAt && !std::exchange(howlBack, true)) {
        stateManager->HowlBack();
        CallServants();
    }
}

// ---- His routes

void ZombieTroll::SetRoute(int index) {
    currentRoute = index;
    route = TrollRouteManager::instance()->GetRoute(index);
}

void ZombieTroll::ResetRoute() {
    targetReached = howlBack = false;
    soaking.Fill(armor);
    SetRoute((currentRoute + 1) % 2);
}

void ZombieTroll::Advance(float seconds, float speedFactor) {
    routeFactor = engine::Clamp01(routeFactor + seconds * moveSpeed * speedFactor / route->GetLength());
    Object().SetPlace(route->GetPositionOnRoute(routeFactor), route->GetOrientationOnRoute(routeFactor));
}

// By a howl.
void ZombieTroll::CallServants() {
    if (IsIn(ZombieState::Move)) stateManager->Howl();
    GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::TrollHowl);
    Gameplay::instance()->TrollCallServant();
    SoundManager::instance()->PlayAudio2D(EffectID::TrollHowl, 0.5f);
}

// ---- His blows

void ZombieTroll::AttackDone() {
    ZombieBase::AttackDone();
    ParticleEffects::instance()->BossTrollAttack(positionBossTrollAttack->Position());
    SoundManager::instance()->PlayAudio2D(EffectID::TrollAttackFinish);
}

void ZombieTroll::PowHitDone() {
    if (!targetPlayer()) return;
    targetPlayer()->BeHit(2 * damage, ZombieModel::None, this);
    ParticleEffects::instance()->BossTrollPowAttack(positionBossTrollAttack->Position());
    SoundManager::instance()->PlayAudio2D(EffectID::TrollPowAttackFinish);
}

void ZombieTroll::Charge(float seconds) {
    if (!std::exchange(isCharging, true)) {
        timeIncrease = 0;
        rightAimBoss = totalHP / 10;
        weakpoint->SetWeakPoints(rightAimBoss, weakPointParts);
        if (effectIncrease) effectIncrease->SetActive(true);
        trollIncrease = SoundManager::instance()->PlayAudio2DHaveControl("Sound/Boss/Charge", true);
    }
    if (trollIncrease) IsInAction() ? trollIncrease->Resume() : trollIncrease->Pause();
    if ((timeIncrease += seconds) >= kChargeSeconds) stateManager->PowHit();
}

void ZombieTroll::EndCharge() {
    if (!std::exchange(isCharging, false)) return;
    weakpoint->Deactive(false);
    if (effectIncrease) effectIncrease->SetActive(false);
    if (const auto sound = std::exchange(trollIncrease, nullptr)) sound->Object().Destroy();
}

void ZombieTroll::OnBreakWeakPoint() {
    if (!IsIn(ZombieState::Increase)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::TrollBehit);
    stateManager->PowFail();
}

void ZombieTroll::UnlockZombie() {
    isAnimPause = false;
    if (!GameHub::instance()->player->IsPow()) ZombieClassic::UnlockZombie();
}

}  // namespace Orvale
