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
    Vec3 point;
    Vec3 normal;
    float distance = 0;
    Ref<Collider> collider;
};

// What the hooks of two colliders that bump into each other are told.
struct Contact {
    Collider& other;
    Vec3 point;
    Vec3 normal;  // points away from the other
};

// Questions to the world of colliders. Triggers are hit too. Hits come in no particular order. A ray passes
// the collider that it starts in; a sphere or box hits that at distance 0, with the way back as the normal.
//
// Colliders stand where their objects stood at the last physics step, or at the frame's first question.
class Physics {
public:
    // Where casts look when nothing else is said: everywhere but on the layer "IgnoreCasts".
    static constexpr LayerMask kCastLayers = ~LayerMask::Of(2);

    // The nearest hit on the way from `from`. The direction needs no unit length.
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

    // As many as there is room for; the result is their number.
    static int RaycastInto(std::span<RaycastHit> room, Vec3 from, Vec3 direction, float length = kInfinity,
                           LayerMask layers = kCastLayers);
    static int SphereCastInto(std::span<RaycastHit> room, Vec3 from, float radius, Vec3 direction,
                              float length = kInfinity, LayerMask layers = kCastLayers);

    // What touches a form.
    static std::vector<Ref<Collider>> OverlapSphere(Vec3 centre, float radius,
                                                    LayerMask layers = LayerMask::All());
    static std::vector<Ref<Collider>> OverlapBox(Vec3 centre, Vec3 size, const Rotation& turn = {},
                                                 LayerMask layers = LayerMask::All());
    static int OverlapBoxInto(std::span<Ref<Collider>> room, Vec3 centre, Vec3 size,
                              const Rotation& turn = {}, LayerMask layers = LayerMask::All());

    // Lets the next question see what moved since the frame's first one.
    static void CatchUp();

    static Vec3 Gravity();
};

}  // namespace engine
