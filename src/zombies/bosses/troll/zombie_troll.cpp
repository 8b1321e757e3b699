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

// The Troll. His fight is a circle:
// 1. He walks along a route to the player (Move). On the way he stops, calls helpers with a howl, and then
//    runs (Run). Nothing hurts him until he has arrived.
// 2. He strikes (Attack), and then charges a blow with twice the damage (Increase). Now his head and his long
//    arm are open. If the player breaks both in time, the blow fails (PowFail). Else it lands (PowHit).
// 3. He runs back (MoveBack), calls helpers again, rests, and takes the other one of his two routes.
//
// When his armour is used up, he staggers backwards on his route, and then runs up again.
//
// The tables Animation/Troll_* decide which clip he plays. They also lead from Attack to Increase, so there
// is no code for that step.
class ZombieTroll final : public SoaksDamage<ZombieClassic> {
    DESCRIBED(ZombieClassic)
public:
    static constexpr BossEnd kEnd{.blast = 3.5f, .removal = 8};  // seconds after his death
    static constexpr float kChargeSeconds = 4, kRestSeconds = 3;
    static constexpr float kHowlsAt = 0.4f;  // the part of his route after which he howls

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Troll; }
    void CacheStateManager() override { SetStateManager<ZombieTrollStateManager>(); }
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    bool isImmune() override;
    // Hits on single parts don't make him flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    void AttackDone() override;  // the boss's usual blow lands
    void PowHitDone() override;  // the boss's charged blow lands
    void UnlockZombie() override;

private:
    void PrepareStates() override;
    void Enter(AppearanceType) override;
    void OnFrame() override;
    void OnDisable() override;

    void Act(float seconds);  // does what belongs to his state
    void SetRoute(int index);
    void ResetRoute();                               // begins the next circle
    void Advance(float seconds, float speedFactor);  // along his route; backwards with a factor below 0
    void CallServants();
    void UpdateIdle();
    void UpdateMoveBack(float seconds);
    void Charge(float seconds);
    void EndCharge();
    void OnBreakWeakPoint();
    bool IsIn(ZombieState state) const { return stateManager && stateManager->currentState == state; }

    engine::TemplateRef _baseUIWeakpoint;
    std::vector<ZombiePart> weakPointParts{ZombiePart::RightArmBelow, ZombiePart::Head};
    ObjectRef effectIncrease, positionBossTrollAttack;  // the charge's effect, and where his blows land

    engine::Ref<DRoute> route;
    int currentRoute = 0;
    float routeFactor = 0;       // the boss's place on the route, from 0 at its start to 1 at the player
    float timeResetRoute = 0;    // seconds that he has rested
    float timeIncrease = 0;      // seconds that he has charged
    bool targetReached = false;  // whether he has been at the end of the route
    bool howlBack = false;       // whether he has howled on his way back
    bool isCharging = false;
    engine::Ref<engine::SoundSource> trollIncrease;  // the sound of the charge
};
DESCRIBE(ZombieTroll, _baseUIWeakpoint, effectIncrease, positionBossTrollAttack)

// ---- From his entrance to his end

void ZombieTroll::PrepareStates() {
    CacheStateManager();
    soaking.Fill(armor);
    BossFrame::Join(*this);
}

void ZombieTroll::Enter(AppearanceType) {
    constexpr float kMarkerSize = 1.6f;
    if (!weakpoint) {
        weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, kMarkerSize);
        weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    }
    SetRoute(0);
    routeFactor = timeResetRoute = 0;
    targetReached = howlBack = isCharging = false;
    Appear(AnimAppearType::None);
    Advance(/*seconds=*/0, /*speedFactor=*/0);  // puts him at the start of his route
    SetMoveSpeed(originalSpeed);
    Move();
    BossFrame::Tread(*this);
}

void ZombieTroll::OnFrame() {
    if (!StepTowardsAction()) return;
    ZombieBase::OnFrame();
    const bool isArmourUsedUp = !isDead() && soaking.Update(Time::Delta(), /*regained=*/0);
    if (isArmourUsedUp) {
        // He has only the clip for a hit by fire, so he uses it for every reason.
        stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, /*isExplode=*/false);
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

// The tables report his state to `stateManager`. This code moves him, and asks for the next state.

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
            Advance(seconds, /*speedFactor=*/1);
            if (routeFactor >= kHowlsAt) CallServants();
            return;
        case BeHit:
            return Advance(seconds, /*speedFactor=*/-2);
        case ZombieState::Howl:
            return stateManager->Run();
        case Run:
            Advance(seconds, /*speedFactor=*/3);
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
        case Dead: {
            const ZombieState before = std::exchange(stateManager->prevState, Dead);
            if (before != Dead) BossFrame::Fall(*this, kEnd);
            return;
        }
        default:
            return;
    }
}

// If he has staggered backwards, he runs up to the player again.
void ZombieTroll::UpdateIdle() {
    if (!targetReached) return Move();
    if (routeFactor < 1) return stateManager->Run();
    if (!stateManager->IsLock() && IsReadyForAttack() && IsSafeToChangeState())
        Attack(GetTarget(), ZombieModel::None);
}

void ZombieTroll::UpdateMoveBack(float seconds) {
    Advance(seconds, /*speedFactor=*/-3);
    if (routeFactor <= 0) {
        timeResetRoute += seconds;
        if (timeResetRoute < kRestSeconds) return;
        timeResetRoute = 0;
        ResetRoute();
        stateManager->ResetRoute();  // in spite of its name, this only lets him walk again
    } else if (routeFactor <= kHowlsAt && !howlBack) {
        howlBack = true;
        stateManager->HowlBack();
        CallServants();
    }
}

// ---- His routes

void ZombieTroll::SetRoute(int index) {
    currentRoute = index;
    route = TrollRouteManager::instance()->GetRoute(index);
}

// The next circle begins, with whole armour and on the other route.
void ZombieTroll::ResetRoute() {
    constexpr int kRoutes = 2;
    targetReached = howlBack = false;
    soaking.Fill(armor);
    SetRoute((currentRoute + 1) % kRoutes);
}

void ZombieTroll::Advance(float seconds, float speedFactor) {
    routeFactor = engine::Clamp01(routeFactor + seconds * moveSpeed * speedFactor / route->GetLength());
    Object().SetPlace(route->GetPositionOnRoute(routeFactor), route->GetOrientationOnRoute(routeFactor));
}

// He calls helpers with a howl. On his way back, UpdateMoveBack has already asked for the clip of the howl.
void ZombieTroll::CallServants() {
    if (IsIn(ZombieState::Move)) stateManager->Howl();
    GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::TrollHowl);
    Gameplay::instance()->TrollCallServant();
    SoundManager::instance()->PlayAudio2D(EffectID::TrollHowl, /*delay=*/0.5f);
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
    if (!isCharging) {
        isCharging = true;
        timeIncrease = 0;
        rightAimBoss = totalHP / 10;  // in spite of its name, the health of each weak point
        weakpoint->SetWeakPoints(rightAimBoss, weakPointParts);
        if (effectIncrease) effectIncrease->SetActive(true);
        // With `isControl`, the sound belongs to the Troll, who can pause and end it.
        trollIncrease =
            SoundManager::instance()->PlayAudio2DHaveControl("Sound/Boss/Charge", /*isControl=*/true);
    }
    if (trollIncrease) {
        if (IsInAction())
            trollIncrease->Resume();
        else
            trollIncrease->Pause();
    }
    timeIncrease += seconds;
    if (timeIncrease >= kChargeSeconds) stateManager->PowHit();
}

void ZombieTroll::EndCharge() {
    if (!isCharging) return;
    isCharging = false;
    weakpoint->Deactive(/*playBreak=*/false);  // the markers disappear without an effect
    if (effectIncrease) effectIncrease->SetActive(false);
    const auto sound = std::exchange(trollIncrease, nullptr);
    if (sound) sound->Object().Destroy();
}

void ZombieTroll::OnBreakWeakPoint() {
    if (!IsIn(ZombieState::Increase)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::TrollBehit);
    stateManager->PowFail();
}

// While the player rages (`IsPow`), all enemies almost stand still. Then the Troll stays locked.
void ZombieTroll::UnlockZombie() {
    isAnimPause = false;
    if (!GameHub::instance()->player->IsPow()) ZombieClassic::UnlockZombie();
}

}  // namespace Orvale
