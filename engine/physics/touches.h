#pragma once

#include <cstdint>
#include <tuple>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/vector.h"

// Which colliders are inside triggers or bump into each other, and who is told when that begins, goes on and
// ends.
namespace engine {

class Collider;
class RigidBody;

namespace physics {

struct Simulation;
struct SimulatedCollider;

enum class Phase { Enter, Stay, Exit };

class Touches {
public:
    // After each physics step.
    void Update(Simulation& simulation);
    // A collider disappears: whoever it touches hears of the end while it is still whole.
    void End(const Collider& collider);

private:
    struct Side {
        Collider* collider;
        std::uint64_t id;  // of the collider, which may be gone
        Ref<RigidBody> carrier;
        bool hasHeard = false;
    };
    struct Touch {
        Side sides[2];  // the older collider first
        bool isTrigger;
        Vec3 point, normal;  // towards the first
        bool isOver = false;

        auto Key() const { return std::tuple(sides[0].id, sides[1].id, isTrigger); }
    };

    void FindInTriggers(Simulation& simulation);
    void FindContacts(Simulation& simulation);
    void Add(const SimulatedCollider& a, const SimulatedCollider& b, bool isTrigger, Vec3 point, Vec3 normal);
    static void Tell(Touch& touch);
    static void TellEnd(Touch& touch);
    static void TellSide(const Touch& touch, int side, Phase phase);

    std::vector<Touch> current;        // in the order of their keys
    std::vector<Touch> found, ending;  // while updating
};

}  // namespace physics
}  // namespace engine
