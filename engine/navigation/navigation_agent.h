#pragma once

#include <memory>

#include "engine/core/enum_info.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

class NavigationLink;
class Walker;

// How carefully an agent looks for a way around others. Without avoidance it walks through them.
DESCRIBED_ENUM(Avoidance, int, None, Low, Medium, Good, High)

// Walks over the ground to a destination and around other agents, and takes its object along. All agents move
// together, after frames and tweens and before animators.
//
// It stands on the mesh as long as it is enabled with ground within a metre. An object that something else
// moves (a tween, an animator's root motion) takes its agent along, as far as the ground goes. Everything may
// be written at any time: what needs the mesh does nothing while the agent is off it.
class NavigationAgent final : public Component {
    DESCRIBED(Component)
public:
    NavigationAgent();
    ~NavigationAgent() override;

    // ---- Where to. A point off the mesh stands for the nearest one on it.
    bool SetDestination(Vec3 point);  // false when there is no ground around it or the agent
    Vec3 Destination() const;         // as it was set; without one, where the agent is
    void ResetPath();
    bool HasPath() const;             // until it is reset, also when the agent has arrived
    bool IsPathPending() const;       // it is searched for when the agents move next
    NavigationPath Path() const;      // what is left of it
    float RemainingDistance() const;  // infinite as long as there is no path
    bool IsStopped() const;           // stands still and keeps its path
    void SetStopped(bool stopped);

    // ---- Where it is
    bool IsOnMesh() const;
    Vec3 NextPosition() const;  // on the ground; the object follows unless it is told not to
    void SetNextPosition(Vec3 point);
    bool Warp(Vec3 point);  // the object too; false, and nothing moves, when there is no ground
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    Ref<NavigationLink> Link() const;  // the one that it is just crossing

    bool MovesObject() const { return movesObject; }
    void SetMovesObject(bool moves);                  // once it does, the object is where the agent is
    bool TurnsObject() const { return turnsObject; }  // to where it walks
    void SetTurnsObject(bool turns) { turnsObject = turns; }

    // ---- How it walks
    AgentTypeId Type() const { return agentType; }
    void SetType(AgentTypeId type) { agentType = type; }
    AreaMask Areas() const { return areas; }
    void SetAreas(AreaMask mask) { areas = mask; }
    float Speed() const { return speed; }
    void SetSpeed(float metresPerSecond) { speed = metresPerSecond; }
    float Acceleration() const { return acceleration; }
    void SetAcceleration(float next) { acceleration = next; }
    float AngularSpeed() const { return angularSpeed; }
    void SetAngularSpeed(float degreesPerSecond) { angularSpeed = degreesPerSecond; }
    float StoppingDistance() const { return stoppingDistance; }  // so far from its destination it has arrived
    void SetStoppingDistance(float metres) { stoppingDistance = metres; }
    float BaseOffset() const { return baseOffset; }  // of its object above the ground
    void SetBaseOffset(float metres) { baseOffset = metres; }

    // ---- Among others. Radius and height are those that others see; the type says where it fits through.
    float Radius() const { return radius; }
    void SetRadius(float metres) { radius = metres; }
    float Height() const { return height; }
    void SetHeight(float metres) { height = metres; }
    int Priority() const { return priority; }  // 0 comes first: nobody makes way for a higher number
    void SetPriority(int next) { priority = next; }
    Avoidance GetAvoidance() const { return avoidance; }
    void SetAvoidance(Avoidance next) { avoidance = next; }

private:
    void OnEnable() override;
    void OnDisable() override;
    Walker* GroundedWalker() const;  // nothing while it has no ground

    AgentTypeId agentType;
    AreaMask areas;
    float speed = 1.5f, acceleration = 8, angularSpeed = 240;
    float stoppingDistance = 0, baseOffset = 0;
    float radius = 0.35f, height = 1.8f;
    int priority = 50;
    Avoidance avoidance = Avoidance::Good;
    bool movesObject = true, turnsObject = true;

    std::unique_ptr<Walker> walker;  // while it is enabled
};

}  // namespace engine
