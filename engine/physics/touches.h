#pragma once

#include <cstdint>
#include <tuple>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/vector.h"

// Finds out after each physics step which colliders touch, and calls the hooks of their components when a
// touch begins, goes on and ends. A touch is a collider inside a trigger, or two colliders that bump into
// each other (a contact).
namespace engine {

class Collider;
class RigidBody;

namespace physics {

struct Simulation;
struct SimulatedCollider;

enum class Phase { Enter, Stay, Exit };

class Touches {
public:
    void Update(Simulation& simulation);  // after each physics step
    // Ends all touches of a collider that is about to disappear. The hooks still find the collider whole.
    void End(const Collider& collider);

private:
    struct Side {
        Collider* collider;
        std::uint64_t id;        // the collider's Id, which is known even if the collider is gone
        Ref<RigidBody> carrier;  // the RigidBody that the collider belongs to, if any
        bool hasHeard = false;   // whether the hooks on this side know of the touch, and must hear of its end
    };
    struct Touch {
        Side sides[2];        // the older collider first
        bool isTrigger;       // whether one of the two is a trigger; otherwise the touch is a contact
        Vec3 point, normal;   // set only for a contact; the normal points towards the first side
        bool isOver = false;  // whether the touch has ended, so that no more hooks are called for it

        auto Key() const { return std::tuple(sides[0].id, sides[1].id, isTrigger); }
    };

    void FindInTriggers(Simulation& simulation);
    void FindContacts(Simulation& simulation);
    void Add(const SimulatedCollider& a, const SimulatedCollider& b, bool isTrigger, Vec3 point, Vec3 normal);
    static void Tell(Touch& touch);     // calls the Enter or Stay hooks of both sides
    static void TellEnd(Touch& touch);  // calls the Exit hooks of both sides, and marks the touch as over
    static void TellSide(const Touch& touch, int side, Phase phase);

    std::vector<Touch> current;        // sorted by Key
    std::vector<Touch> found, ending;  // used only within Update
};

}  // namespace physics
}  // namespace engine
