#include "zombies/kinds/parasite/zombie_parasite_new.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "skills/frame/targets.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Navigation, engine::Time, engine::Vec3;

// A spray of venom. Its object stays at the parasite's mouth, and only the drops of its effect fly.
class ParasiteAttack final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        constexpr float kSecondsUntilItHurts = 0.5f;
        des = from;
        return kSecondsUntilItHurts;
    }
};
DESCRIBE(ParasiteAttack)

DESCRIBE(ZombieParasiteNew, FindTargetRange, ParasiticRange, ParasiteSpeed, TimeWaiting, AttackPos, TailTip,
         ParasiteAttack)

namespace {
// Whether a parasite can ride on this enemy. CanParasitic asks whether his kind, his legs and his gear allow
// it.
bool CanCarry(ZombieBase& zombie) { return zombie.IsLiving() && !zombie.isDead() && zombie.CanParasitic(); }
}  // namespace

bool ZombieParasiteNew::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                    float zombieRotate) {
    myState = MyState::MoveToTarget;
    ParasiticTarget = nullptr;
    return BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
}

void ZombieParasiteNew::BeHit(PartHit hit) {
    if (CanAffect()) BurstingZombie::BeHit(std::move(hit));
}

void ZombieParasiteNew::BeHitSkill(SkillHit hit) {
    if (CanAffect()) BurstingZombie::BeHitSkill(hit);
}

void ZombieParasiteNew::UpdateRotation() {
    if (myState == MyState::MoveToTarget) BurstingZombie::UpdateRotation();
}

engine::Vec2 ZombieParasiteNew::SetAnimAttack() {
    SetAgentIsStopped(true);
    return {0.3f, 0};  // the parasite spits once, when 30 % of the clip have passed
}

void ZombieParasiteNew::PlayParasiticBlood() {
    ZombieEffect::instance()->PlayEffectParasiticBlood(TailTip->Position(), GameHub::instance()->player);
}

// ---- Leaving its host

void ZombieParasiteNew::ParasiticDown(float animationLength) {
    endPos = FindLanding();
    desRot = engine::Rotation::Look(GetHorizontalDir(GetTargetPosition()));
    BeginFlight(endPos, animationLength);
    ParasiticTarget = nullptr;
    Gameplay::instance()->RemoveParasiticTarget(*this);  // other parasites may choose this host again
}

void ZombieParasiteNew::ForcedDrop() {
    if (myState == MyState::Parasite || myState == MyState::Parasitic) SetMyState(MyState::Drop);
}

void ZombieParasiteNew::OnDestroy() {
    if (ParasiteAttack) ParasiteAttack->Object().Destroy();  // during an attack it isn't below this object
    BurstingZombie::OnDestroy();
}

void ZombieParasiteNew::DeadEffect() {
    BurstingZombie::DeadEffect();
    Splatter();
    Gameplay::instance()->RemoveParasiticTarget(*this);
}

void ZombieParasiteNew::OnLateFrame() {
    BurstingZombie::OnLateFrame();
    if (!IsLiving()) return;
    if (HasHost())
        hostPlace = ParasiticTarget->Position();
    else
        ForcedDrop();  // the host has died or has lost a leg; this does nothing without a host
    switch (myState) {
        case MyState::MoveToTarget:
            return Seek();
        case MyState::Parasite:
            if (Fly(Seat(), ParasiticTarget->headPart->Turn())) SetMyState(MyState::Parasitic);
            return;
        case MyState::Parasitic:
            Object().SetPlace(Seat(), ParasiticTarget->headPart->Turn());
            ParasiticTarget->UpdateParasitic();  // the host doesn't flinch while he carries a parasite
            return animator->SetSpeed(ParasiticTarget->animator->Speed());
        case MyState::Drop:
            if (Fly(endPos, desRot)) SetMyState(MyState::Waiting);
            return;
        case MyState::Waiting:
            *counter += Time::Delta();
            if (*counter >= TimeWaiting) SetMyState(MyState::MoveToTarget);
            return;
        case MyState::None:
            return;
    }
}

void ZombieParasiteNew::SetMyState(MyState state) {
    myState = state;
    counter.reset();
    SetBool(DAnimParam::IsCanMove, state == MyState::MoveToTarget);
    SetBool(DAnimParam::Parasite, state == MyState::Parasite);
    if (state == MyState::Parasitic) {
        ParasiticTarget->StartParasitic();  // tells the host's animator
        boxCollider->SetEnabled(false);
        EnableShadow(false);
        EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), /*force=*/true);
    } else if (state == MyState::Drop) {
        animator->SetSpeed(1);
        animator->Play("Down");
        SetBool(DAnimParam::HasParasiticTarget, false);
        boxCollider->SetEnabled(true);
    } else if (state == MyState::Waiting) {
        counter = 0;
        EnableShadow(true);
    }
}

// ---- Its host

bool ZombieParasiteNew::HasHost() const { return ParasiticTarget && CanCarry(*ParasiticTarget); }

Vec3 ZombieParasiteNew::Seat() const {
    constexpr Vec3 kTopOfHead{0, 0.28f, 0};  // metres from the middle of the head
    return ParasiticTarget->headPart->Object().ToWorld(kTopOfHead);
}

// Walks on, looks for a host if there is none, and leaps as soon as the host is near enough.
void ZombieParasiteNew::Seek() {
    if (!HasHost()) ChooseHost();
    SetBool(DAnimParam::HasParasiticTarget, HasHost());
    SetBool(DAnimParam::IsCanMove, true);
    if (HasHost() && Distance(Position(), hostPlace) < ParasiticRange) SetMyState(MyState::Parasite);
}

// Chooses the nearest walker that no other parasite has chosen. A walker that is farther from the player than
// the parasite doesn't count, so the parasite never turns back.
void ZombieParasiteNew::ChooseHost() {
    Gameplay& battle = *Gameplay::instance();
    battle.RemoveParasiticTarget(*this);
    ParasiticTarget = nullptr;
    float nearest = FindTargetRange;
    for (const auto& zombie : ZombiePoolManager::Instance()->ZombiesActive()) {
        const float distance = Distance(zombie->Position(), Position());
        if (distance >= nearest || !CanCarry(*zombie)) continue;
        const bool isBehind = zombie->curDistanceToTarget > curDistanceToTarget;
        if (isBehind || battle.ContainValueParasiticTarget(*zombie)) continue;
        ParasiticTarget = zombie.As<ZombieNormalNew>();
        hostPlace = zombie->Position();
        nearest = distance;
    }
    if (ParasiticTarget) battle.AddParasiticTarget(*this, *ParasiticTarget);
}

// ---- In the air

// A flight is the leap onto a host, or the jump down from him. Its clip is played so fast or so slowly that
// it lasts as long as the flight.
void ZombieParasiteNew::BeginFlight(Vec3 to, float animationLength) {
    SetBool(DAnimParam::Parasite, false);
    SetAgentEnable(false);
    startPos = Position();
    startQua = Turn();
    counter = 0;
    totalTimeParasite = std::max(Distance(startPos, to) / ParasiteSpeed, Time::PhysicsStep());
    SetFloat(DAnimParam::ParasiteSpeed, animationLength / totalTimeParasite);
}

bool ZombieParasiteNew::Fly(Vec3 to, const engine::Rotation& turn) {
    if (!counter) return false;  // the clip of the flight hasn't begun
    *counter += Time::Delta() * animator->Speed();
    const float progress = engine::Clamp01(*counter / totalTimeParasite);
    Object().SetPlace(Lerp(startPos, to, progress), Lerp(startQua, turn, progress));
    return progress >= 1;
}

// The parasite lands behind the host, as the player sees him. If there is no ground, it lands nearer to the
// host. The search begins on the ground below him, because a skill may have killed him in the air.
Vec3 ZombieParasiteNew::FindLanding() const {
    const Vec3 below = Targets::GroundBelow(hostPlace);
    const Vec3 awayFromPlayer = (hostPlace - GameHub::instance()->player->Position()).Flat().Normalized();
    const Vec3 behind = awayFromPlayer * ParasiticRange;
    const engine::NavigationFilter ownGround{NewAgent->Type(), NewAgent->Areas()};
    constexpr float kFarthestGround = 1;  // metres from the wanted place
    for (float share = 1; share > 0; share -= 0.1f) {
        const auto ground = Navigation::Nearest(below + behind * share, kFarthestGround, ownGround);
        if (ground) return *ground;
    }
    return below;
}

// ---- The states of its animator

class OnParasiteAttack : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetAttackTimer();
        whenItSpits = zombie->SetAnimAttack().x;
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
    }
    void Frame(float progress) override {
        if (moment.ComesNow(!IsFading() && progress >= whenItSpits)) zombie->ActiveEffectAttackDone();
    }

    float whenItSpits = 0;  // a part of the clip
};
DESCRIBE(OnParasiteAttack)

// Does nothing. It exists because the parasite's controller names it for the state Move.
class OnParasiteMove : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnParasiteMove)

// The leap onto the host.
class OnParasiticStart : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteWhip);
        zombie->Sound(EffectID::ParasiteBeginJump, /*addPitch=*/0, /*volume=*/0.5f, /*delay=*/0.05f);
        zombie->SetFloat(DAnimParam::ParasiteSpeed, 1);
        zombie->ParasiticStart(State().length);
    }
};
DESCRIBE(OnParasiticStart)

// The parasite stabs the head on which it has landed. This only looks and sounds so, and hurts nobody.
class OnParasiticAttack : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteClimb, /*addPitch=*/0, /*volume=*/1, /*delay=*/0.25f);
        zombie->Sound(EffectID::ParasiteStab, /*addPitch=*/0, /*volume=*/1, /*delay=*/1.5f);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalized)) zombie->PlayParasiticBlood();
    }

    float normalized = 0.65f;  // the part of the clip after which blood shows
};
DESCRIBE(OnParasiticAttack, normalized)

// The jump down from the host.
class OnParasiticDown : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteDraw);
        zombie->SetFloat(DAnimParam::ParasiteSpeed, 1);
        zombie->ParasiticDown(State().length);
        zombie->UnfreezeZombie("stun");  // a stunned parasite would stay in the air
    }
};
DESCRIBE(OnParasiticDown)

}  // namespace Orvale
