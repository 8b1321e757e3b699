#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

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
            zombie->UpdateLostLegRotation(false);
        else
            MatchMoveSpeed();
        CheckProgress(progress, true);
    }
    void MatchMoveSpeed() {
        if (animator->Speed() <= 0) return;
        const float speed = zombie->moveSpeed / animator->Speed();  // what slows him slows his clips already
        MatchPace(speed, speed > 1 ? 1 : 0.5f, std::max(speed, 1.0f));
    }
};
DESCRIBE(OnMove)

class OnDogMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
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
        CheckProgress(progress, zombie->curDistanceToTarget < 7);
    }
};
DESCRIBE(OnDogMove, averageSpeedz)

// A charge that nothing breaks off but the loss of a leg.
class OnAthleteMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        ReleaseAgent();
        ReadClipSpeed(1);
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

bool CatchUpAgent(ZombieNormalNew& zombie, engine::Vec3 startPoint, float seconds) {
    engine::NavigationAgent& agent = *zombie.Agent;
    if (engine::Time::Scale() < 2 || Distance(agent.Position(), startPoint) > 0.02f) return false;
    const auto path =
        engine::Navigation::Path(startPoint, agent.Destination(), {agent.Type(), agent.Areas()});
    if (!path.IsComplete()) return false;
    const engine::Vec3 reached = DUtil::GetPathWithDistance(path.corners, agent.Speed() * seconds).back();
    agent.SetNextPosition(reached);
    zombie.SetPosition(reached);
    return true;
}

// Turns to its target, ever more firmly.
class OnLookAtTarget : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { counter = 0; }
    void Frame(float) override {
        counter += engine::Time::Delta() * speed;
        zombie->UpdateLookAtTarget(zombie->GetBool(DAnimParam::AttackObjectInteraction), counter, true);
    }

    float speed = 0.5f, counter = 0;
};
DESCRIBE(OnLookAtTarget, speed)

class OnLookAtTarget2 : public OnLookAtTarget {
    DESCRIBED(OnLookAtTarget)
};
DESCRIBE(OnLookAtTarget2)

// A herd does not graze in step.
class OnRandomOffsetEatGrass : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (!moment.ComesNow(progress >= 0.9f) || animator->GetBool(DAnimParam::HaveWayPoint) ||
            animator->GetInt(DAnimParam::AppearType) == engine::Index(AppearanceType::CreepOut))
            return;
        animator->CrossFade("EatGrass", 0.1f * State().length, engine::Random::Range(0.0f, 0.5f), Layer());
    }
};
DESCRIBE(OnRandomOffsetEatGrass)

// Does nothing: a name that a controller can give to a state.
class OnIdle : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnIdle)

}  // namespace Orvale
