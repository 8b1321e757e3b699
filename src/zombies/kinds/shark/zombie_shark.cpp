#include "zombies/zombie_special_new.h"

#include <algorithm>
#include <cmath>

#include "config/tables/enemies/config_zombie.h"
#include "core/paths/oblique_throwing.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

using engine::Navigation, engine::Time;

// Leaps at the player as soon as it is in range, falls back, and circles where it came from until it is ready
// again.
class ZombieShark final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, MoveToTarget, Attack, Drop, MoveAround, Dead };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        ObliqueThrowing->SetEnabled(false);
        const bool hasStarted = ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        ChooseGround();
        posAttack = randomPosAttack = {};
        myState = MyState::None;
        SetMyState(MyState::MoveToTarget);
        return hasStarted;
    }
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetMyState(MyState::Dead);
        StopAndDie(part, skill, strength, skillType);
    }

    PartRef GetPart(ZombiePart) const override { return bodyPart; }
    AnimAttackType GetAttackType() override { return AnimAttackType::SharkBite; }
    void SetAgentPriority(int) override { NewAgent->SetPriority(100); }
    void OnNearTargetOffset(Vec3) override {}
    Vec3 GetDestination() override {
        return myState == MyState::MoveAround ? randomPosAttack : ZombieSpecialNew::GetDestination();
    }
    void SetIsTargetReached(bool value) override {
        ZombieSpecialNew::SetIsTargetReached(value);
        if (value) RememberFirstReach();
    }
    void StopPushBack() override {
        ZombieSpecialNew::StopPushBack();
        if (IsSwimming()) SetAgentEnable(true);
    }
    void StopThrowUp() override {
        ZombieSpecialNew::StopThrowUp();
        if (IsSwimming()) SetAgentEnable(true);
    }
    void UpdateRotation() override {
        if (myState != MyState::Attack) return ZombieSpecialNew::UpdateRotation();
        constexpr float kTurns = 360;  // degrees a second
        if (!ObliqueThrowing->IsEnabled())
            SetTurn(engine::RotateTowards(Turn(), desRot, kTurns * Time::Delta()));
    }

    // Who circles comes by where it was.
    bool CheckStuckPosition() override {
        return myState != MyState::MoveAround && ZombieSpecialNew::CheckStuckPosition();
    }

    // ---- Its leap. Both give the seconds of what they begin.
    float MyJump() {
        DesPosition = GetTargetPosition() - GetHorizontalDir(GetTargetPosition()) * 1.5f - Vec3::Up() * 0.1f;
        ObliqueThrowing->Play(Position(), DesPosition);
        return std::max(ObliqueThrowing->timeJump, Time::PhysicsStep());
    }
    float MyAttackDone() {
        if (myState == MyState::Attack) {
            AttackDone();
            SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
            SetMyState(MyState::Drop);
        }
        return std::max(timeDrop, Time::PhysicsStep());
    }

    void UpdateIsTargetReached() override {
        if (IsSwimming()) UpdateDestination();
        ObliqueThrowing->pace = animator->Speed();
        if (myState == MyState::MoveToTarget)
            Approach();
        else if (myState == MyState::MoveAround)
            Circle();
        else if (myState == MyState::Drop || myState == MyState::Dead)
            Fall();
    }

    engine::Ref<Orvale::ObliqueThrowing> ObliqueThrowing;
    float radiusPosAttack = 2;
    ObjectRef SwimEffect;
    std::string JumpEffect;

private:
    static constexpr float kThere = 0.1f;  // metres

    void OnDestroy() override {
        if (ObliqueThrowing && ObliqueThrowing->spline)
            ObliqueThrowing->spline->Object().Destroy();  // during a leap it isn't below the shark's object
        ZombieSpecialNew::OnDestroy();
    }
    bool IsSwimming() const { return myState == MyState::MoveToTarget || myState == MyState::MoveAround; }
    engine::NavigationFilter Filter() const { return {NewAgent->Type(), NewAgent->Areas()}; }

    // It keeps to the water if that reaches the player, and else comes ashore.
    void ChooseGround() {
        const engine::NavigationFilter water{NewAgent->Type(), engine::AreaMask::Named("Water")};
        const bool staysWet =
            Navigation::Nearest(Position(), 1, water) && Navigation::Nearest(DesPosition, 3, water);
        NewAgent->SetAreas(staysWet ? water.areas : engine::AreaMask::All());
    }

    void SetMyState(MyState state) {
        if (std::exchange(myState, state) == state) return;
        SwimEffect->SetActive(IsSwimming());
        SetIsTargetReached(state == MyState::Attack);
        SetBool(DAnimParam::InBlockStep, !IsSwimming());
        SetAgentEnable(IsSwimming());
        if (IsSwimming())
            SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        else
            SoundManager::instance()->ZombieStopMove(*this);

        if (state == MyState::Attack) {
            EffectPoolManager::instance()->SpawnEffAt(JumpEffect, SwimEffect->Position(), 2);
            Sound(EffectID::sharkJump, 0, 0.5f, 0.25f);
        } else if (state == MyState::Drop) {
            Sound(EffectID::sharkFall, 0, 0.5f, 0.25f);
            FindLanding(5);
        } else if (state == MyState::MoveAround) {
            counter = 1;
            RandomPosAttack();
        } else if (state == MyState::Dead) {
            ObliqueThrowing->SetEnabled(false);
            FindLanding(5);  // it may be shot at the top of its leap
        }
    }

    void RememberFirstReach() {
        if (posAttack == Vec3{}) posAttack = randomPosAttack = Position();
    }
    void Approach() {
        if (!IsReadyForAttack() || curDistanceToTarget > zombieConfig->AttackRange) return;
        RememberFirstReach();
        const bool isBlocked = IsBlocked(Position() + Vec3::Up() * 0.1f, GetTargetPosition(),
                                         DDefine::WallLayerMask | engine::LayerMask::Of(DLayer::Zombie));
        SetMyState(isBlocked ? MyState::MoveAround : MyState::Attack);
    }
    void Circle() {
        counter -= Time::Delta() * animSpeed;  // it takes a slow one longer to get there
        if (IsReadyForAttack() && counter <= 0)
            SetMyState(MyState::MoveToTarget);
        else if (counter <= 0 || Distance(Position(), randomPosAttack) <= kThere)
            RandomPosAttack();
    }
    // It may have come into range so near that no point lies far enough away. Then it waits, and its time
    // runs on.
    void RandomPosAttack() {
        constexpr int kDraws = 20;
        if (counter <= 0) counter = 1;
        for (int i = 0; i < kDraws; ++i) {
            const engine::Vec2 offset = engine::Random::InsideUnitCircle() * radiusPosAttack;
            const Vec3 point = posAttack + Vec3{offset.x, 0, offset.y};
            if (Distance(point, DesPosition) < zombieConfig->AttackRange) continue;
            randomPosAttack = Navigation::Nearest(point, 1, Filter()).value_or(randomPosAttack);
            if (Distance(Position(), randomPosAttack) > kThere) counter = 1;
            return;
        }
    }

    void FindLanding(float within) {
        velocity = 0;
        const auto ground = Navigation::Nearest(Position(), within, Filter());
        if (!ground) return;
        DesPosition = *ground;
        timeDrop = std::sqrt(std::max(Position().y - ground->y, 0.0f) * 2 / -engine::Physics::Gravity().y);
    }
    void Fall() {
        const float delta = Time::Delta() * (myState == MyState::Dead ? 1 : animator->Speed());
        velocity += engine::Physics::Gravity().y * delta;
        const float left = Position().y - DesPosition.y, height = std::max(left + velocity * delta, 0.0f);
        // The water may lie to one side. Whoever is dead falls where he was hit.
        Vec3 place = Position();
        if (myState == MyState::Drop) place = Lerp(place, DesPosition, left > 0 ? 1 - height / left : 1);
        SetPosition({place.x, DesPosition.y + height, place.z});
        if (height > 0) return;
        if (myState == MyState::Dead) {
            myState = MyState::None;
            return SetBool(DAnimParam::IsDead, true);
        }
        NewAgent->Warp(DesPosition);
        SetMyState(MyState::MoveAround);
    }

    MyState myState = MyState::None;
    // Where it first came into range, and the point near it that it swims to.
    Vec3 posAttack, randomPosAttack;
    float velocity = 0, timeDrop = 0, counter = 0;
};
DESCRIBE(ZombieShark, ObliqueThrowing, radiusPosAttack, SwimEffect, JumpEffect)

// Stretches the clip's part in the air to the leap, and its rest to the fall.
class SharkOnAttack : public ZombieStateBehaviour<ZombieShark> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetFloat(DAnimParam::JumpSpeed, 1);
        zombie->ResetAttackTimer();
        length = State().length;
        bite.Reset();
    }
    void Frame(float progress) override {
        if (!zombie->IsLiving()) return;
        if (progress <= timeStartJump) zombie->UpdateLookAtTarget(false, progress / timeStartJump, true);
        if (IsFading()) return;
        if (moment.ComesNow(progress >= timeStartJump))
            zombie->SetFloat(DAnimParam::JumpSpeed,
                             (timeEndJump - timeStartJump) * length / zombie->MyJump());
        if (progress >= timeEndJump) Bite();
    }
    void Exit() override { Bite(); }
    void Bite() {
        if (bite.ComesNow(!zombie->ObliqueThrowing->IsEnabled()))
            zombie->SetFloat(DAnimParam::JumpSpeed, (1 - timeEndJump) * length / zombie->MyAttackDone());
    }

    float timeStartJump = 0.3f, timeEndJump = 0.75f, length = 0;
    Moment bite;
};
DESCRIBE(SharkOnAttack, timeStartJump, timeEndJump)

}  // namespace Orvale
