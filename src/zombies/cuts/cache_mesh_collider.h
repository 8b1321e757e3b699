#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/render/solids.h"

namespace Orvale {

class HoleCap;

// A heavy shot makes a hole through an enemy's chest, through which the player can see. These functions find
// the place of the hole. The name is an old one: there is neither a cache nor a collider.
struct CacheMeshCollider {
    struct SurfacePoint {
        engine::Vec3 point;
        int bone = 0;  // the bone that moves this part of the body, as an index in Solids::Bones
    };
    // The nearest point at which a ray meets the mesh from outside. `posed` is the body as it stands now.
    static std::optional<SurfacePoint> Raycast(const engine::Mesh& posed, engine::Vec3 from,
                                               engine::Vec3 direction, float length);

    // Makes a hole: adds the flesh around it to `holes`, and gives its middle. Does nothing if the shot
    // misses or only grazes the body, if another hole is too near, or if `accepts` refuses the place.
    // `bulletSize` is the width of the hole in metres.
    static std::optional<SurfacePoint> Hit(std::vector<engine::Ref<HoleCap>>& holes, engine::Solids& skin,
                                           engine::Vec3 hitPoint, engine::Vec3 fromPoint, float bulletSize,
                                           const std::function<bool(engine::Vec3)>& accepts);
};

// The flesh around a hole: a ring of eight solids. Each of them stays at its point of the body's surface
// while the body moves.
class HoleCap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using SurfacePoint = CacheMeshCollider::SurfacePoint;

    // The eight points of the ring. Empty if the body is too narrow for one of them. In spite of its name,
    // `hitNormal` is the direction of the shot, also in Hit.
    static std::vector<SurfacePoint> GetHits(const engine::Mesh& posed, float bulletSize,
                                             engine::Vec3 hitPoint, engine::Vec3 hitNormal);
    // Puts the ring on the body. `hit` is the middle of the hole, and `hits` is what GetHits has found.
    void Hit(engine::Solids& skinnedMesh, float bulletSize, engine::Vec3 hitNormal, const SurfacePoint& hit,
             const std::vector<SurfacePoint>& hits);

    engine::Vec3 GetCenter() const { return hitCenterTrans ? hitCenterTrans->Position() : engine::Vec3{}; }
    float GetRadius() const { return _radius; }
    void SetDissolve(float value) { holeCapMesh->OwnMaterial().Set("_DissolveThreshold", 1 - value); }

private:
    // A point of the body's surface, as seen from the bone that moves it. Each corner of a body has only one
    // bone, so this is enough to find the point again when the body has moved.
    struct HitCache {
        engine::Ref<engine::SceneObject> bone;
        engine::Vec3 hitPointLocal;
    };
    static HitCache ProcessHit(const SurfacePoint& hit, engine::Solids& skinnedMesh);
    static engine::Vec3 UpdateHitPoint(const HitCache& hitCache);  // where the point is now, in the world

    void OnLateFrame() override;
    void OnDisable() override { ring.clear(); }

    engine::Ref<engine::Solids> holeCapMesh;
    engine::Ref<engine::SceneObject> hitCenterTrans;                // stays in the middle of the hole
    std::vector<engine::Ref<engine::SceneObject>> listBoneHoleCap;  // the bones of the eight solids

    HitCache hitCenter;
    std::vector<HitCache> ring;
    // In spite of its name the direction of the shot, as seen from the bone of `hitCenter`.
    engine::Vec3 rayOrigin;
    float _radius = 0.1f;  // metres
};

}  // namespace Orvale
