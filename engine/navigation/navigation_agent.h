#pragma once

#include <memory>

#include "engine/core/enum_info.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace engine {

class NavigationLink;
class Walker;

// How carefully an agent looks for a way around other agents. With None the agent walks through them.
DESCRIBED_ENUM(Avoidance, int, None, Low, Medium, Good, High)

// Walks over the ground to a destination, around other agents, and moves its object. In each frame all agents
// move together, after the other components and the tweens, and before the animators.
//
// An enabled agent stands on the navigation mesh if there is ground within a metre of its object. When
// something else moves the object, such as a tween or an animation, the agent follows as far as the ground
// goes. All operations can be called at any time, but without ground some of them do nothing.
class NavigationAgent final : public Component {
    DESCRIBED(Component)
public:
    NavigationAgent();
    ~NavigationAgent() override;

    // ---- The destination and the path. Points beside the mesh are replaced by the nearest point on it.
    bool SetDestination(Vec3 point);  // false if there is no ground around the point or the agent
    Vec3 Destination() const;         // the point that was set; without a path, the agent's own place
    void ResetPath();                 // forgets the destination and the path
    bool HasPath() const;             // true from the search until ResetPath, even after the arrival
    bool IsPathPending() const;       // whether the path to a new destination is still to be searched for
    NavigationPath Path() const;      // the part of the path that lies ahead
    float RemainingDistance() const;  // metres; infinite while there is no path
    bool IsStopped() const;           // a stopped agent stands still and keeps its path
    void SetStopped(bool stopped);

    // ---- The agent's place
    bool IsOnMesh() const;
    // The agent's place on the ground. Its object gets there in the same frame, unless MovesObject is false.
    Vec3 NextPosition() const;
    // Moves the agent along the ground towards the point. If the point is on another part of the mesh, the
    // agent jumps there.
    void SetNextPosition(Vec3 point);
    // Puts the agent and its object onto the ground nearest to the point. Without ground nothing moves, and
    // the result is false.
    bool Warp(Vec3 point);
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);   // the agent then accelerates or brakes from this velocity
    Ref<NavigationLink> Link() const;  // the link that the agent is just crossing

    bool MovesObject() const { return movesObject; }
    void SetMovesObject(bool moves);  // with true, the object moves to the agent's place at once
    bool TurnsObject() const { return turnsObject; }  // whether the object turns to where the agent walks
    void SetTurnsObject(bool turns) { turnsObject = turns; }

    // ---- How the agent walks
    AgentTypeId Type() const { return agentType; }
    void SetType(AgentTypeId type) { agentType = type; }
    AreaMask Areas() const { return areas; }  // the kinds of ground on which the agent may walk
    void SetAreas(AreaMask mask) { areas = mask; }
    float Speed() const { return speed; }
    void SetSpeed(float metresPerSecond) { speed = metresPerSecond; }
    float Acceleration() const { return acceleration; }  // metres per second, in each second
    void SetAcceleration(float next) { acceleration = next; }
    float AngularSpeed() const { return angularSpeed; }
    void SetAngularSpeed(float degreesPerSecond) { angularSpeed = degreesPerSecond; }
    float StoppingDistance() const { return stoppingDistance; }  // the agent stops so far before its goal
    void SetStoppingDistance(float metres) { stoppingDistance = metres; }
    float BaseOffset() const { return baseOffset; }  // the height of the object above the ground
    void SetBaseOffset(float metres) { baseOffset = metres; }

    // ---- How the agent and others avoid each other. For the others, the agent is as large as this radius
    // and height. But the agent's type decides which gaps are wide enough for the agent itself.
    float Radius() const { return radius; }
    void SetRadius(float metres) { radius = metres; }
    float Height() const { return height; }
    void SetHeight(float metres) { height = metres; }
    int Priority() const { return priority; }  // agents make way for others with the same or a lower number
    void SetPriority(int next) { priority = next; }
    Avoidance GetAvoidance() const { return avoidance; }
    void SetAvoidance(Avoidance next) { avoidance = next; }

private:
    void OnEnable() override;
    void OnDisable() override;
    Walker* GroundedWalker() const;  // null while the agent is disabled or has no ground

    AgentTypeId agentType;
    AreaMask areas;
    float speed = 1.5f, acceleration = 8, angularSpeed = 240;
    float stoppingDistance = 0, baseOffset = 0;
    float radius = 0.35f, height = 1.8f;
    int priority = 50;
    Avoidance avoidance = Avoidance::Good;
    bool movesObject = true, turnsObject = true;

    std::unique_ptr<Walker> walker;  // null while the agent is disabled
};

}  // namespace engine
