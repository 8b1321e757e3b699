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

// The raven flies into the map and then circles on a closed round. Every few seconds it dives at the player,
// hits him, and flies back to its round. It never flinches.
class ZombieRavenNew final : public FlyingZombie {
    DESCRIBED(ZombieSpecialNew)
public:
    enum class MyState { None, Appear, Move, Attack, Dead };  // flies in, circles, dives

    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    using ZombieBase::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {  // automatic aiming may aim at it
        return part.part == ZombiePart::Head || part.part == ZombiePart::BodyBelow;
    }
    // ---- Nothing moves it off its path, and nothing makes it flinch
    void OnNearTargetOffset(Vec3) override {}
    void SetAction(const std::string&) override {}
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    void SetAnimBehitSkill(Skill_Type, bool) override {}
    void StopPushBack() override {}

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = FlyingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        // The path of a dive must not move with the raven, so it can't stay the raven's child.
        attackSpline->Object().SetParent(Object().Parent());
        way = RavenSplineManager::instance()->GetRavenAppearPathByIndex(static_cast<std::size_t>(index));
        flight = {.onRound = way->GetStartNormalizedMoveOnEnd()};  // where the way in meets the round
        HeadFor(*way->appearSpline, 0);
        Object().SetPlace(desPosition, desRot);
        EffectMove->SetActive(true);
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        SetMyState(MyState::Appear);
        return hasStarted;
    }

    using ZombieNormalNew::AttackDone;
    void AttackDone() override {
        // The player's view reels as after a hit by a drill.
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
        Despawn(/*force=*/false);
    }
    void Despawn(bool force) override {
        EffectMove->SetActive(false);
        FlyingZombie::Despawn(force);
    }

private:
    struct Flight {
        // Where it is on each of its three paths, from 0 at the start to 1 at the end.
        float onWayIn = 0, onRound = 0, onDive = 0;
        std::optional<float> hitAt = {};  // where on the dive it hits the player; empty when it has done so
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
            flight.circled += delta;
            if (flight.circled > AttackDelay) SetMyState(MyState::Attack);
        } else {
            Dive();
        }
        // The body follows its place on the path smoothly. If something has moved it away, it may fly faster
        // than usual to get back.
        constexpr float kSmoothTime = 0.1f;  // seconds
        const float fastest = 2 * std::max(myMoveSpeed, originalSpeed);
        SetPosition(SmoothDamp(Position(), desPosition, flight.posVelocity, kSmoothTime, fastest, delta));
        SetTurn(SmoothDamp(Turn(), desRot, flight.rotVelocity, kSmoothTime, delta));
    }
    // The seconds since the last frame, for the raven. They are fewer while a skill slows it.
    float Delta() const { return engine::Time::Delta() * animator->Speed(); }
    // Moves `place` on along the path. Returns true when the end of the path is reached.
    bool Follow(const engine::Spline& spline, float& place, float speed) {
        place += speed * Delta() / spline.Length();
        HeadFor(spline, engine::Repeat(place, 1));
        return place >= 1;
    }
    void HeadFor(const engine::Spline& spline, float place) {
        desPosition = spline.PositionAt(place);
        desRot = spline.OrientationAt(place);
    }

    // Flies on along the dive. The raven shows its claws a second before it hits.
    void Dive() {
        const bool isBack = Follow(*attackSpline, flight.onDive, originalSpeed);
        const float wayOfOneSecond = originalSpeed / attackSpline->Length();
        if (flight.hitAt && flight.onDive > *flight.hitAt) {
            flight.hitAt.reset();
            AttackDone();
        } else if (flight.hitAt && flight.onDive + wayOfOneSecond >= *flight.hitAt) {
            SetBool(DAnimParam::Attack, true);
        }
        if (isBack) SetMyState(MyState::Move);
    }

    // Lays the path of a dive: from the raven's place down to the target, five metres beyond the target, and
    // up again to the round. The path joins the round at a place from where the round leads on in about the
    // same direction.
    //
    // Places on the round are counted in steps of `alpha` metres from where the raven is now.
    void PlanDive() {
        constexpr float kStep = 0.2f;      // a fifth of such a step lies between two places that are tried
        constexpr float kBeyond = 5;       // metres
        constexpr float kSmoothJoin = 30;  // degrees between the end of the dive and the round
        constexpr int kTarget = 3;         // the number of the target among `points`
        const float length = way->moveSpline->Length();
        const auto placeAt = [&](float steps) {
            return engine::Repeat(flight.onRound + steps * alpha / length, 1);
        };
        const auto round = [&](float steps) { return way->moveSpline->PositionAt(placeAt(steps)); };

        const Vec3 target = GetTargetPosition(), ahead = Position() + Object().Forward() * alpha;
        const Vec3 low = target + (ahead - target).Flat() / 2;  // at the target's height, midway to it
        const Vec3 beyond = target + (target - low).Normalized() * kBeyond;
        // `join` counts steps and `length` is in metres. This limit only ends a search that finds nothing.
        float join = 0;
        while (join < length && Angle(round(join) - beyond, round(join + kStep) - round(join)) >= kSmoothJoin)
            join += kStep;
        const Vec3 rising = (beyond + round(join + kStep)) / 2, joined = round(join + 2 * kStep);

        // The last three points lie on the round, so that the raven changes over smoothly.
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
        flight.onDive = 0;
        flight.circled = 0;
        flight.hitAt = attackSpline->PlaceOfNode(kTarget);
        Caw(EffectID::ravenAppear);
    }
    void Caw(EffectID id) { Sound(id, /*addPitch=*/engine::Random::Range(-0.1f, 0.3f)); }

    float myMoveSpeed = 1;  // metres a second on the way in and on the round; dives use the speed of its row
    float alpha = 1;        // metres that a dive first goes straight on
    float AttackDelay = 0;  // seconds between two dives
    engine::Ref<engine::Spline> attackSpline;  // the path of a dive; its ten nodes are moved for each dive
    ObjectRef EffectMove;                      // shows while it flies

    MyState myState = MyState::None;
    engine::Ref<RavenAppearPath> way;  // the raven's way into the map, and its round
    Flight flight;
    Vec3 desPosition;  // the raven's place on the path, which the body follows
};
DESCRIBE(ZombieRavenNew, myMoveSpeed, alpha, AttackDelay, attackSpline, EffectMove)

// Blends two clips: the raven beats its wings while it climbs, and glides while it sinks.
class RavenOnFly : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        constexpr float kBeatsWings = 0, kGlides = 1;
        constexpr float kBlendTime = 0.05f;  // seconds
        // Angles from 180 to 360 degrees point up.
        const bool isSinking = zombie->Turn().EulerAngles().x <= 180;
        moveType = engine::SmoothDamp(moveType, isSinking ? kGlides : kBeatsWings, velocity, kBlendTime,
                                      engine::kInfinity, engine::Time::Delta());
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
