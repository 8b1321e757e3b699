#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/vector.h"

// Which colliders are inside triggers or bump into each other, and who is told when that begins, goes on and
// ends.
namespace engine::physics {

struct Simulation;
struct Solid;

class Touches {
public:
    // After each physics step.
    void Update(Simulation& simulation);
    // A collider disappears: whoever touches it hears of the end while it is still whole.
    void End(Solid& solid);

private:
    struct Touch {
        Solid *a, *b;
        std::uint64_t idA, idB;  // the smaller first
        bool isTrigger;
        bool isTold = false, isOver = false;
        Vec3 point, normal;  // from b to a
        auto Key() const;
    };

    void FindTriggered(Simulation& simulation);
    void FindContacts(Simulation& simulation);
    void Add(Solid& a, Solid& b, bool isTrigger, Vec3 point, Vec3 normal);

    std::vector<Touch> touches, found;  // in the order of their keys
};

}  // namespace engine::physics
