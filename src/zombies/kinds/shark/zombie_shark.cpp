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

// The shark swims towards the player. As soon as he is in range, it leaps, bites him and falls back. Then it
// swims about near the place from which it leapt, until it is ready to attack again.
class ZombieShark final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState {
        None,
        MoveToTarget,
        Attack,      // leaps
        Drop,        // falls back after the bite
        MoveAround,  // swims about until the next attack
        Dead         // falls, if it has died in the air
    };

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

    PartRef GetPart(ZombiePart) const override { return bodyPart; }  // all hits count as hits on the body
    AnimAttackType GetAttackType() override { return AnimAttackType::SharkBite; }
    void SetAgentPriority(int) override {
        constexpr int kGivesWayToAll = 100;
        NewAgent->SetPriority(kGivesWayToAll);
    }
    void OnNearTargetOffset(Vec3) override {}  // the shark doesn't back off if it is too near the player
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
        constexpr float kTurnSpeed = 360;  // degrees a second
        if (!ObliqueThrowing->IsEnabled())
            SetTurn(engine::RotateTowards(Turn(), desRot, kTurnSpeed * Time::Delta()));
    }

    // While it swims about, it may be at the same place in two checks without being stuck.
    bool CheckStuckPosition() override {
        return myState != MyState::MoveAround && ZombieSpecialNew::CheckStuckPosition();
    }

    // ---- Its leap

    // Takes off, and gives the seconds of the leap.
    float MyJump() {
        constexpr float kBeforeTarget = 1.5f, kBelowTarget = 0.1f;  // metres
        DesPosition = GetTargetPosition() - GetHorizontalDir(GetTargetPosition()) * kBeforeTarget -
                      Vec3::Up() * kBelowTarget;
        ObliqueThrowing->Play(Position(), DesPosition);
        return std::max(ObliqueThrowing->timeJump, Time::PhysicsStep());
    }
    // Bites and begins to fall. Gives the seconds of the fall.
    float MyAttackDone() {
        if (myState == MyState::Attack) {
            AttackDone();
            SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
            SetMyState(MyState::Drop);
        }
        return std::max(timeDrop, Time::PhysicsStep());
    }

    // Called in each frame. Despite its name, the shark does everything here that its state asks for.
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

    engine::Ref<Orvale::ObliqueThrowing> ObliqueThrowing;  // moves the shark through its leap
    float radiusPosAttack = 2;                             // metres around posAttack in which it swims about
    ObjectRef SwimEffect;                                  // spray, while it swims
    std::string JumpEffect;                                // a splash

private:
    static constexpr float kReachesPoint = 0.1f;  // metres

    void OnDestroy() override {
        if (ObliqueThrowing && ObliqueThrowing->spline)
            ObliqueThrowing->spline->Object().Destroy();  // during a leap it isn't below the shark's object
        ZombieSpecialNew::OnDestroy();
    }
    bool IsSwimming() const { return myState == MyState::MoveToTarget || myState == MyState::MoveAround; }
    engine::NavigationFilter Filter() const { return {NewAgent->Type(), NewAgent->Areas()}; }

    // If there is water both here and near the player, the shark never leaves the water. Otherwise it also
    // moves over land.
    void ChooseGround() {
        constexpr float kAtShark = 1, kNearPlayer = 3;  // metres
        const engine::NavigationFilter water{NewAgent->Type(), engine::AreaMask::Named("Water")};
        const bool staysInWater = Navigation::Nearest(Position(), kAtShark, water) &&
                                  Navigation::Nearest(DesPosition, kNearPlayer, water);
        NewAgent->SetAreas(staysInWater ? water.areas : engine::AreaMask::All());
    }

    void SetMyState(MyState state) {
        constexpr float kFarthestLanding = 5;  // metres; a high leap ends far above the ground
        if (myState == state) return;
        myState = state;
        SwimEffect->SetActive(IsSwimming());
        SetIsTargetReached(state == MyState::Attack);
        SetBool(DAnimParam::InBlockStep, !IsSwimming());  // skills can't push or hold it in the air
        SetAgentEnable(IsSwimming());
        if (IsSwimming())
            SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        else
            SoundManager::instance()->ZombieStopMove(*this);

        if (state == MyState::Attack) {
            EffectPoolManager::instance()->SpawnEffAt(JumpEffect, SwimEffect->Position(), /*scale=*/2);
            Sound(EffectID::sharkJump, /*addPitch=*/0, /*volume=*/0.5f, /*delay=*/0.25f);
        } else if (state == MyState::Drop) {
            Sound(EffectID::sharkFall, /*addPitch=*/0, /*volume=*/0.5f, /*delay=*/0.25f);
            FindLanding(kFarthestLanding);
        } else if (state == MyState::MoveAround) {
            counter = kTimeForPoint;
            RandomPosAttack();
        } else if (state == MyState::Dead) {
            ObliqueThrowing->SetEnabled(false);
            FindLanding(kFarthestLanding);  // the shark may have died at the top of its leap
        }
    }

    void RememberFirstReach() {  // sets posAttack, if this is the first time in range
        if (posAttack == Vec3{}) posAttack = randomPosAttack = Position();
    }
    // As soon as the shark is in range, it leaps if nothing stands between it and the player. If something
    // does, it swims about first.
    void Approach() {
        constexpr float kOverGround = 0.1f;  // metres
        if (!IsReadyForAttack() || curDistanceToTarget > zombieConfig->AttackRange) return;
        RememberFirstReach();
        const bool isBlocked = IsBlocked(Position() + Vec3::Up() * kOverGround, GetTargetPosition(),
                                         DDefine::WallLayerMask | engine::LayerMask::Of(DLayer::Zombie));
        SetMyState(isBlocked ? MyState::MoveAround : MyState::Attack);
    }
    // Swims about until the shark may attack again.
    void Circle() {
        counter -= Time::Delta() * animSpeed;  // a shark that has been slowed down gets more time
        if (IsReadyForAttack() && counter <= 0)
            SetMyState(MyState::MoveToTarget);
        else if (counter <= 0 || Distance(Position(), randomPosAttack) <= kReachesPoint)
            RandomPosAttack();
    }
    // Chooses the next point to which the shark swims about. The point must be out of attack range. If the
    // shark came into range very near the player, there may be no such point. Then it keeps the old one.
    void RandomPosAttack() {
        constexpr int kAttempts = 20;
        constexpr float kFarthestGround = 1;  // metres
        if (counter <= 0) counter = kTimeForPoint;
        for (int i = 0; i < kAttempts; ++i) {
            const engine::Vec2 offset = engine::Random::InsideUnitCircle() * radiusPosAttack;
            const Vec3 point = posAttack + Vec3{offset.x, 0, offset.y};
            if (Distance(point, DesPosition) < zombieConfig->AttackRange) continue;
            randomPosAttack = Navigation::Nearest(point, kFarthestGround, Filter()).value_or(randomPosAttack);
            if (Distance(Position(), randomPosAttack) > kReachesPoint) counter = kTimeForPoint;
            return;
        }
    }

    // Where the shark lands, and how long the fall takes. Without ground within `within` metres, it falls to
    // where its leap was to end.
    void FindLanding(float within) {
        velocity = 0;
        const auto ground = Navigation::Nearest(Position(), within, Filter());
        if (!ground) return;
        DesPosition = *ground;
        timeDrop = std::sqrt(std::max(Position().y - ground->y, 0.0f) * 2 / -engine::Physics::Gravity().y);
    }
    void Fall() {  // moves the shark by one frame of a fall
        const float delta = Time::Delta() * (myState == MyState::Dead ? 1 : animator->Speed());
        velocity += engine::Physics::Gravity().y * delta;
        const float oldHeight = Position().y - DesPosition.y;  // above the landing
        const float height = std::max(oldHeight + velocity * delta, 0.0f);
        // The landing may lie to one side, so a living shark also moves there. A dead one falls straight
        // down.
        Vec3 place = Position();
        if (myState == MyState::Drop) {
            const float partOfWay = oldHeight > 0 ? 1 - height / oldHeight : 1;
            place = Lerp(place, DesPosition, partOfWay);
        }
        SetPosition({place.x, DesPosition.y + height, place.z});
        if (height > 0) return;
        if (myState == MyState::Dead) {
            myState = MyState::None;
            return SetBool(DAnimParam::IsDead, true);
        }
        NewAgent->Warp(DesPosition);
        SetMyState(MyState::MoveAround);
    }

    static constexpr float kTimeForPoint = 1;  // seconds

    MyState myState = MyState::None;
    Vec3 posAttack;        // where the shark first came into range; zero before that
    Vec3 randomPosAttack;  // the point near posAttack to which it swims
    float velocity = 0;    // metres a second upwards, in a fall
    float timeDrop = 0;    // seconds that the fall takes
    float counter = 0;     // seconds until it may attack again or chooses another point
};
DESCRIBE(ZombieShark, ObliqueThrowing, radiusPosAttack, SwimEffect, JumpEffect)

// The clip has three parts: until timeStartJump the shark turns to its target, until timeEndJump it leaps,
// and then it falls. The second part is played so fast that it lasts as long as the leap, and the third part
// as long as the fall.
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
        if (progress <= timeStartJump)
            zombie->UpdateLookAtTarget(/*isAttackObjectInteraction=*/false, progress / timeStartJump,
                                       /*skipY=*/true);
        if (IsFading()) return;
        if (moment.ComesNow(progress >= timeStartJump))
            zombie->SetFloat(DAnimParam::JumpSpeed,
                             (timeEndJump - timeStartJump) * length / zombie->MyJump());
        if (progress >= timeEndJump) Bite();
    }
    void Exit() override { Bite(); }  // if the state ends early, the bite still counts
    // Bites once, as soon as the leap has ended.
    void Bite() {
        if (bite.ComesNow(!zombie->ObliqueThrowing->IsEnabled()))
            zombie->SetFloat(DAnimParam::JumpSpeed, (1 - timeEndJump) * length / zombie->MyAttackDone());
    }

    float timeStartJump = 0.3f, timeEndJump = 0.75f;  // parts of the clip
    float length = 0;                                 // the clip's length in seconds
    Moment bite;
};
DESCRIBE(SharkOnAttack, timeStartJump, timeEndJump)

}  // namespace Orvale
