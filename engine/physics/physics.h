#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/rotation.h"
#include "engine/scene/layers.h"

namespace engine {

class Collider;

struct RaycastHit {
    Vec3 point;          // where the cast meets the collider, in the world
    Vec3 normal;         // points away from the collider
    float distance = 0;  // metres that the point, sphere or box has moved until then
    Ref<Collider> collider;
};

// What the hooks OnContactEnter, OnContactStay and OnContactExit are told about two colliders that touch.
struct Contact {
    Collider& other;
    Vec3 point;
    Vec3 normal;  // points away from the other collider
};

// Finds colliders in the world, triggers included. A cast moves a point, a sphere or a box along a line, and
// tells what it hits. Overlap functions tell what a sphere or a box touches. Lists of hits aren't sorted.
//
// A ray that starts inside a collider doesn't hit this collider, unless it is a mesh that isn't convex. A
// sphere or a box that starts inside hits it at distance 0, with a normal against the direction of the cast.
// The size of a box is its whole width, height and depth.
//
// Colliders don't follow their objects at once. They are where the objects were at the last physics step, or
// at the frame's first call of these functions if that was later. CatchUp brings them up to date.
class Physics {
public:
    // The layers on which casts look unless the caller names others: all except number 2, "IgnoreCasts".
    static constexpr LayerMask kCastLayers = ~LayerMask::Of(2);

    // The nearest hit, if there is one. The direction can have any length.
    static std::optional<RaycastHit> Raycast(Vec3 from, Vec3 direction, float length = kInfinity,
                                             LayerMask layers = kCastLayers);
    static std::optional<RaycastHit> SphereCast(Vec3 from, float radius, Vec3 direction,
                                                float length = kInfinity, LayerMask layers = kCastLayers);
    static std::optional<RaycastHit> BoxCast(Vec3 from, Vec3 size, const Rotation& turn, Vec3 direction,
                                             float length = kInfinity, LayerMask layers = kCastLayers);

    // All hits, one for each collider.
    static std::vector<RaycastHit> RaycastAll(Vec3 from, Vec3 direction, float length = kInfinity,
                                              LayerMask layers = kCastLayers);
    static std::vector<RaycastHit> SphereCastAll(Vec3 from, float radius, Vec3 direction,
                                                 float length = kInfinity, LayerMask layers = kCastLayers);
    static std::vector<RaycastHit> BoxCastAll(Vec3 from, Vec3 size, const Rotation& turn, Vec3 direction,
                                              float length = kInfinity, LayerMask layers = kCastLayers);

    // These write hits into `room` until it is full. The result is the number of hits that were written.
    static int RaycastInto(std::span<RaycastHit> room, Vec3 from, Vec3 direction, float length = kInfinity,
                           LayerMask layers = kCastLayers);
    static int SphereCastInto(std::span<RaycastHit> room, Vec3 from, float radius, Vec3 direction,
                              float length = kInfinity, LayerMask layers = kCastLayers);

    // The colliders that touch a sphere or a box. Unlike casts, these look on all layers by default.
    static std::vector<Ref<Collider>> OverlapSphere(Vec3 centre, float radius,
                                                    LayerMask layers = LayerMask::All());
    static std::vector<Ref<Collider>> OverlapBox(Vec3 centre, Vec3 size, const Rotation& turn = {},
                                                 LayerMask layers = LayerMask::All());
    // Writes the colliders into `room` until it is full, and returns how many were written.
    static int OverlapBoxInto(std::span<Ref<Collider>> room, Vec3 centre, Vec3 size,
                              const Rotation& turn = {}, LayerMask layers = LayerMask::All());

    // Lets the next cast or overlap find all colliders where their objects are then.
    static void CatchUp();

    static Vec3 Gravity();  // metres per second squared
};

}  // namespace engine
