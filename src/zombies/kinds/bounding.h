#pragma once

#include "engine/navigation/navigation_agent.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// For enemies that leap instead of walking, such as toads and deer. Their navigation agent (`NewAgent`) is a
// child object in the template. This class takes the agent out of the enemy, so that it can run ahead while
// the body waits. The body then leaps to the agent.
template <class Base>
class Bounding : public Base {
public:
    using Vec3 = engine::Vec3;

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        // The Init of `Base` is skipped on purpose, because it doesn't start the agent.
        this->ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        LetAgentOut();
    }
    // When an enemy appears, a second agent looks for a free place on the ground. During this search the base
    // class switches `NewAgent` off. Here `NewAgent` stays on.
    void DetectPositionAvailable() override {
        Base::DetectPositionAvailable();
        LetAgentOut();
        this->NewAgent->SetEnabled(true);
    }
    // Ends the search, which has moved the body. So `NewAgent` is brought to the body.
    void ResetCheckPositionAvailable() override {
        Base::ResetCheckPositionAvailable();
        this->NewAgent->Object().SetPlace(this->Position(), this->Turn());
    }
    // Skills can whirl the body round a place. The agent has to come along, or the body would leap back to
    // the agent.
    Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle) override {
        Base::RotateAround(centre, axis, angle);
        AgentUpdate();
        return this->Position();
    }

    void AgentUpdate() { this->NewAgent->SetPosition(this->Position()); }  // brings the agent to the body
    // Whether the enemy could attack from the place of its agent.
    bool IsAgentInRange() {
        return Distance(this->NewAgent->Position(), this->GetTargetPosition()) < this->GetAttackRange();
    }

protected:
    void OnDestroy() override {
        Base::OnDestroy();
        if (this->NewAgent) this->NewAgent->Object().Destroy();
    }

private:
    void LetAgentOut() { this->NewAgent->Object().SetParent(this->Object().Parent()); }
};

}  // namespace Orvale
