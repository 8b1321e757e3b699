#pragma once

#include "engine/navigation/navigation_agent.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// A kind that moves in bounds. Its agent, on a child in the template, runs ahead by itself, and the body
// leaps after it.
template <class Base>
class Bounding : public Base {
public:
    using Vec3 = engine::Vec3;

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        this->ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        LetAgentOut();
    }
    void DetectPositionAvailable() override {
        Base::DetectPositionAvailable();
        LetAgentOut();
        this->NewAgent->SetEnabled(true);
    }
    void ResetCheckPositionAvailable() override {
        Base::ResetCheckPositionAvailable();
        this->NewAgent->Object().SetPlace(this->Position(), this->Turn());
    }
    Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle) override {
        Base::RotateAround(centre, axis, angle);
        AgentUpdate();
        return this->Position();
    }

    void AgentUpdate() { this->NewAgent->SetPosition(this->Position()); }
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
