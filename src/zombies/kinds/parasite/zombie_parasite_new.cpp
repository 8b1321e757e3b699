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

// A spray of venom. It stays at the mouth, and its drops fly.
class ParasiteAttack final : public ReturningShot {
    DESCRIBED(ReturningShot)
    float Aim() override {
        des = from;
        return 0.5f;
    }
};
DESCRIBE(ParasiteAttack)

DESCRIBE(ZombieParasiteNew, FindTargetRange, ParasiticRange, ParasiteSpeed, TimeWaiting, AttackPos, TailTip,
         ParasiteAttack)

namespace {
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
    return {0.3f, 0};
}

void ZombieParasiteNew::PlayParasiticBlood() {
    ZombieEffect::instance()->PlayEffectParasiticBlood(TailTip->Position(), GameHub::instance()->player);
}

// ---- Coming down

void ZombieParasiteNew::ParasiticDown(float animationLength) {
    endPos = FindLanding();
    desRot = engine::Rotation::Look(GetHorizontalDir(GetTargetPosition()));
    BeginFlight(endPos, animationLength);
    ParasiticTarget = nullptr;
    Gameplay::instance()->RemoveParasiticTarget(*this);
}

void ZombieParasiteNew::ForcedDrop() {
    if (myState == MyState::Parasite || myState == MyState::Parasitic) SetMyState(MyState::Drop);
}

void ZombieParasiteNew::OnDestroy() {
    if (ParasiteAttack) ParasiteAttack->Object().Destroy();  // in flight it isn't below its owner's object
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
        ForcedDrop();
    switch (myState) {
        case MyState::MoveToTarget:
            return Seek();
        case MyState::Parasite:
            if (Fly(Seat(), ParasiticTarget->headPart->Turn())) SetMyState(MyState::Parasitic);
            return;
        case MyState::Parasitic:
            Object().SetPlace(Seat(), ParasiticTarget->headPart->Turn());
            ParasiticTarget->UpdateParasitic();
            return animator->SetSpeed(ParasiticTarget->animator->Speed());
        case MyState::Drop:
            if (Fly(endPos, desRot)) SetMyState(MyState::Waiting);
            return;
        case MyState::Waiting:
            if ((*counter += Time::Delta()) >= TimeWaiting) SetMyState(MyState::MoveToTarget);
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
        ParasiticTarget->StartParasitic();
        boxCollider->SetEnabled(false);
        EnableShadow(false);
        EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), true);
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

Vec3 ZombieParasiteNew::Seat() const { return ParasiticTarget->headPart->Object().ToWorld({0, 0.28f, 0}); }

void ZombieParasiteNew::Seek() {
    if (!HasHost()) ChooseHost();
    SetBool(DAnimParam::HasParasiticTarget, HasHost());
    SetBool(DAnimParam::IsCanMove, true);
    if (HasHost() && Distance(Position(), hostPlace) < ParasiticRange) SetMyState(MyState::Parasite);
}

// The nearest one of those that are on its way to the player.
void ZombieParasiteNew::ChooseHost() {
    Gameplay& battle = *Gameplay::instance();
    battle.RemoveParasiticTarget(*this);
    ParasiticTarget = nullptr;
    float nearest = FindTargetRange;
    for (const auto& zombie : ZombiePoolManager::Instance()->ZombiesActive()) {
        const float distance = Distance(zombie->Position(), Position());
        if (distance >= nearest || !CanCarry(*zombie) || zombie->curDistanceToTarget > curDistanceToTarget ||
            battle.ContainValueParasiticTarget(*zombie))
            continue;
        ParasiticTarget = zombie.As<ZombieNormalNew>();
        hostPlace = zombie->Position();
        nearest = distance;
    }
    if (ParasiticTarget) battle.AddParasiticTarget(*this, *ParasiticTarget);
}

// ---- In the air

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
    if (!counter) return false;
    const float share = engine::Clamp01((*counter += Time::Delta() * animator->Speed()) / totalTimeParasite);
    Object().SetPlace(Lerp(startPos, to, share), Lerp(startQua, turn, share));
    return share >= 1;
}

// Behind the host, as the player sees it, and nearer to him where there is no ground. He may have died in
// the air.
Vec3 ZombieParasiteNew::FindLanding() const {
    const Vec3 below = Targets::GroundBelow(hostPlace);
    const Vec3 behind =
        (hostPlace - GameHub::instance()->player->Position()).Flat().Normalized() * ParasiticRange;
    for (float share = 1; share > 0; share -= 0.1f)
        if (const auto ground =
                Navigation::Nearest(below + behind * share, 1, {NewAgent->Type(), NewAgent->Areas()}))
            return *ground;
    return below;
}

// ---- The states of its animator

class OnParasiteAttack : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetAttackTimer();
        leaves = zombie->SetAnimAttack().x;
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
    }
    void Frame(float progress) override {
        if (moment.ComesNow(!IsFading() && progress >= leaves)) zombie->ActiveEffectAttackDone();
    }

    float leaves = 0;
};
DESCRIBE(OnParasiteAttack)

// Does nothing: its controller names it for the states in which the parasite walks.
class OnParasiteMove : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnParasiteMove)

class OnParasiticStart : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteWhip);
        zombie->Sound(EffectID::ParasiteBeginJump, 0, 0.5f, 0.05f);
        zombie->SetFloat(DAnimParam::ParasiteSpeed, 1);
        zombie->ParasiticStart(State().length);
    }
};
DESCRIBE(OnParasiticStart)

class OnParasiticAttack : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteClimb, 0, 1, 0.25f);
        zombie->Sound(EffectID::ParasiteStab, 0, 1, 1.5f);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalized)) zombie->PlayParasiticBlood();
    }

    float normalized = 0.65f;
};
DESCRIBE(OnParasiticAttack, normalized)

class OnParasiticDown : public ZombieStateBehaviour<ZombieParasiteNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::ParasiteDraw);
        zombie->SetFloat(DAnimParam::ParasiteSpeed, 1);
        zombie->ParasiticDown(State().length);
        zombie->UnfreezeZombie("stun");
    }
};
DESCRIBE(OnParasiticDown)

}  // namespace Orvale
