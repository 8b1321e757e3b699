#include "battle/level/raven_spline_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/flyers/flying_zombie.h"

namespace Orvale {

// Flies in, circles, and every few seconds dives past the player's face and back onto its round. It never
// flinches.
class ZombieRavenNew final : public FlyingZombie {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, Appear, Move, Attack, Dead };

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    using ZombieBase::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return part.part == ZombiePart::Head || part.part == ZombiePart::BodyBelow;
    }
    void OnNearTargetOffset(Vec3) override {}
    void SetAction(const std::string&) override {}
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    void SetAnimBehitSkill(Skill_Type, bool) override {}
    void StopPushBack() override {}

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = FlyingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        attackSpline->Object().SetParent(Object().Parent());  // it stays put while the raven flies
        way = RavenSplineManager::instance()->GetRavenAppearPathByIndex(static_cast<std::size_t>(index));
        flight = {.onRound = way->GetStartNormalizedMoveOnEnd()};
        HeadFor(*way->appearSpline, 0);
        Object().SetPlace(desPosition, desRot);
        EffectMove->SetActive(true);
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        SetMyState(MyState::Appear);
        return hasStarted;
    }

    using ZombieNormalNew::AttackDone;
    void AttackDone() override {
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::DrillHit);
        Caw(EffectID::ravenAttack);
        FlyingZombie::AttackDone();
    }

    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        myState = MyState::Dead;
        animator->SetEnabled(false);
        StopAndDie(part, skill, strength, skillType);
        Despawn(false);
    }
    void Despawn(bool force) override {
        EffectMove->SetActive(false);
        FlyingZombie::Despawn(force);
    }

private:
    // Places on its ways, from 0 to 1.
    struct Flight {
        float onWayIn = 0, onRound = 0, onDive = 0;
        std::optional<float> hitAt = {};  // on the dive, until it has hit
        float circled = 0;                // seconds since the last dive
        Vec3 posVelocity = {};
        engine::Vec4 rotVelocity = {};
    };

    void OnFrame() override {
        FlyingZombie::OnFrame();
        if (IsActing()) Fly();
    }
    void OnDestroy() override {
        FlyingZombie::OnDestroy();
        if (attackSpline) attackSpline->Object().Destroy();
    }

    void SetMyState(MyState state) {
        myState = state;
        if (state == MyState::Attack) PlanDive();
        Fly();
    }
    void Fly() {
        if (myState == MyState::Dead || animator->Speed() <= 0 || beLocked) return;
        const float delta = Delta();
        if (myState == MyState::Appear) {
            if (Follow(*way->appearSpline, flight.onWayIn, myMoveSpeed)) SetMyState(MyState::Move);
        } else if (myState == MyState::Move) {
            Follow(*way->moveSpline, flight.onRound, myMoveSpeed);
            if ((flight.circled += delta) > AttackDelay) SetMyState(MyState::Attack);
        } else {
            Dive();
        }
        // Fast enough to find back to its way when it was driven off.
        const float fastest = 2 * std::max(myMoveSpeed, originalSpeed);
        SetPosition(SmoothDamp(Position(), desPosition, flight.posVelocity, 0.1f, fastest, delta));
        SetTurn(SmoothDamp(Turn(), desRot, flight.rotVelocity, 0.1f, delta));
    }
    float Delta() const { return engine::Time::Delta() * animator->Speed(); }  // a slow one flies slowly
    // True beyond its end.
    bool Follow(const engine::Spline& spline, float& place, float speed) {
        place += speed * Delta() / spline.Length();
        HeadFor(spline, engine::Repeat(place, 1));
        return place >= 1;
    }
    void HeadFor(const engine::Spline& spline, float place) {
        desPosition = spline.PositionAt(place);
        desRot = spline.OrientationAt(place);
    }

    // It shows its claws a second before it hits.
    void Dive() {
        const bool isBack = Follow(*attackSpline, flight.onDive, originalSpeed);
        if (flight.hitAt && flight.onDive > *flight.hitAt) {
            flight.hitAt.reset();
            AttackDone();
        } else if (flight.hitAt && flight.onDive + originalSpeed / attackSpline->Length() >= *flight.hitAt) {
            SetBool(DAnimParam::Attack, true);
        }
        if (isBack) SetMyState(MyState::Move);
    }

    // Down to the target, five metres beyond it, and back to where the round leads away from there.
    void PlanDive() {
        constexpr float kStep = 0.2f;  // times `alpha`
        const float length = way->moveSpline->Length();
        const auto placeAt = [&](float steps) {
            return engine::Repeat(flight.onRound + steps * alpha / length, 1);
        };
        const auto round = [&](float steps) { return way->moveSpline->PositionAt(placeAt(steps)); };

        const Vec3 target = GetTargetPosition(), ahead = Position() + Object().Forward() * alpha;
        const Vec3 low = target + (ahead - target).Flat() / 2,
                   beyond = target + (target - low).Normalized() * 5;
        float join = 0;
        while (join < length && Angle(round(join) - beyond, round(join + kStep) - round(join)) >= 30)
            join += kStep;
        const Vec3 rising = (beyond + round(join + kStep)) / 2, joined = round(join + 2 * kStep);

        const Vec3 points[] = {Position(),
                               ahead,
                               low,
                               target,
                               beyond,
                               rising,
                               (rising + joined) / 2,
                               joined,
                               round(join + 3 * kStep),
                               round(join + 4 * kStep)};
        for (std::size_t i = 0; i < std::size(points); ++i) attackSpline->nodes.at(i)->SetPosition(points[i]);
        flight.onRound = placeAt(join + 4 * kStep);
        flight.onDive = flight.circled = 0;
        flight.hitAt = attackSpline->PlaceOfNode(3);
        Caw(EffectID::ravenAppear);
    }
    void Caw(EffectID id) { Sound(id, engine::Random::Range(-0.1f, 0.3f)); }

    float myMoveSpeed = 1;  // it dives at its row's speed
    float alpha = 1;        // metres that a dive goes straight on
    float AttackDelay = 0;
    engine::Ref<engine::Spline> attackSpline;  // with ten nodes
    ObjectRef EffectMove;

    MyState myState = MyState::None;
    engine::Ref<RavenAppearPath> way;
    Flight flight;
    Vec3 desPosition;
};
DESCRIBE(ZombieRavenNew, myMoveSpeed, alpha, AttackDelay, attackSpline, EffectMove)

// It beats its wings to climb and glides down.
class RavenOnFly : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        const float glides = zombie->Turn().EulerAngles().x <= 180 ? 1 : 0;
        moveType =
            engine::SmoothDamp(moveType, glides, velocity, 0.05f, engine::kInfinity, engine::Time::Delta());
        zombie->SetFloat(DAnimParam::MoveType, moveType);
    }
    void Exit() override { SoundManager::instance()->ZombieStopMove(*zombie); }

    float moveType = 0, velocity = 0;
};
DESCRIBE(RavenOnFly)

class RavenOnAttack : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->SetBool(DAnimParam::Attack, false); }
};
DESCRIBE(RavenOnAttack)

}  // namespace Orvale
