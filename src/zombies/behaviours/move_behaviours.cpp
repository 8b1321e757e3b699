#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

// Walking and running. An enemy who has lost a leg (BodyState::LostLeg) crawls. The pace of his clip then no
// longer follows his speed.
class OnMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        ReleaseAgent();
        zombie->SetAgentSpeed();
        if (zombie->bodyState == BodyState::Full) {
            ReadClipSpeed(zombie->Object().LocalScale().z);
            MatchMoveSpeed();
        }
        BeginSteps();
    }
    void Frame(float progress) override {
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
        if (zombie->bodyState == BodyState::LostLeg)
            zombie->UpdateLostLegRotation(/*raycast=*/false);  // turns him to where he crawls
        else
            MatchMoveSpeed();
        CheckProgress(progress, /*mayRest=*/true);
    }
    void MatchMoveSpeed() {
        if (animator->Speed() <= 0) return;
        // An effect that slows the enemy slows his animator as well, and so this clip. The division takes the
        // effect out of the speed again, or the clip would be slowed twice.
        const float speed = zombie->moveSpeed / animator->Speed();
        // Only an enemy who makes less than a metre a second may move his legs slower than usual. The speed
        // also serves as the highest pace: see MatchAgentsPace.
        const float slowest = speed > 1 ? 1 : 0.5f;
        MatchPace(speed, slowest, /*fastest=*/std::max(speed, 1.0f));
    }
};
DESCRIBE(OnMove)

// The gallop of dogs. The controller's file sets `averageSpeedz` here, instead of ReadClipSpeed.
class OnDogMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    // Metres. Farther away from his target a dog never rests: OnCantMove would end the rest at once.
    static constexpr float kNearTarget = 7;

    void Enter() override {
        ReleaseAgent();
        if (zombie->bodyState == BodyState::Full) MatchAgentsPace();
        BeginSteps();
    }
    void Frame(float progress) override {
        if (!IsFading()) {
            zombie->SetAgentSpeed();
            zombie->UpdateDestination();
            if (zombie->bodyState == BodyState::Full && !animator->MovesObject()) MatchAgentsPace();
        }
        CheckProgress(progress, /*mayRest=*/zombie->curDistanceToTarget < kNearTarget);
    }
};
DESCRIBE(OnDogMove, averageSpeedz)

// The athlete's charge. While `InBlockStep` is set, the animator doesn't leave this state, so only the loss
// of a leg ends the charge.
class OnAthleteMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        ReleaseAgent();
        ReadClipSpeed(/*scale=*/1);
        MatchAgentsPace();
    }
    void Frame(float) override {
        zombie->SetBool(DAnimParam::InBlockStep, zombie->bodyState == BodyState::Full);
        if (IsFading()) return;
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
    }
};
DESCRIBE(OnAthleteMove)

// Only needed at double speed, and only if the agent still stands at `startPoint`: see walking.h.
bool CatchUpAgent(ZombieNormalNew& zombie, engine::Vec3 startPoint, float seconds) {
    engine::NavigationAgent& agent = *zombie.Agent;
    const bool hasMoved = Distance(agent.Position(), startPoint) > 0.02f;  // metres
    if (engine::Time::Scale() < 2 || hasMoved) return false;
    const auto path =
        engine::Navigation::Path(startPoint, agent.Destination(), {agent.Type(), agent.Areas()});
    if (!path.IsComplete()) return false;
    const engine::Vec3 reached = DUtil::GetPathWithDistance(path.corners, agent.Speed() * seconds).back();
    agent.SetNextPosition(reached);
    zombie.SetPosition(reached);
    return true;
}

// Turns the enemy to his target, faster from frame to frame.
class OnLookAtTarget : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { counter = 0; }
    void Frame(float) override {
        counter += engine::Time::Delta() * speed;
        // No kind of enemy reads the first argument.
        zombie->UpdateLookAtTarget(zombie->GetBool(DAnimParam::AttackObjectInteraction), counter,
                                   /*skipY=*/true);
    }

    float speed = 0.5f;  // how much `counter` grows in a second
    float counter = 0;   // the part of the remaining turn that is made in this frame
};
DESCRIBE(OnLookAtTarget, speed)

// The same behaviour. Controllers' files may use either name.
class OnLookAtTarget2 : public OnLookAtTarget {
    DESCRIBED(OnLookAtTarget)
};
DESCRIBE(OnLookAtTarget2)

// Lets a deer graze when the first clip of this state is nearly over. Each deer begins at another place in
// the clip, so that a herd doesn't graze in step. Deer that come along a way point or creep out of a hiding
// place don't graze.
class OnRandomOffsetEatGrass : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        const bool isNearEnd = moment.ComesNow(progress >= 0.9f);
        if (!isNearEnd || animator->GetBool(DAnimParam::HaveWayPoint) ||
            animator->GetInt(DAnimParam::AppearType) == engine::Index(AppearanceType::CreepOut))
            return;
        const float fadeSeconds = 0.1f * State().length;
        const float startInClip = engine::Random::Range(0.0f, 0.5f);
        animator->CrossFade("EatGrass", fadeSeconds, startInClip, Layer());
    }
};
DESCRIBE(OnRandomOffsetEatGrass)

// Does nothing. It exists because controllers' files may name it.
class OnIdle : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnIdle)

}  // namespace Orvale
