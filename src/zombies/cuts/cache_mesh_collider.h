#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/render/solids.h"

namespace Orvale {

class HoleCap;

// Finds where a shot meets a body's own surface, and whether there is room for a hole.
struct CacheMeshCollider {
    struct SurfacePoint {
        engine::Vec3 point;
        int bone = 0;  // of the model
    };
    static std::optional<SurfacePoint> Raycast(const engine::Mesh& posed, engine::Vec3 from,
                                               engine::Vec3 direction, float length);

    // Adds a cap to `holes` and tells its middle, unless the shot misses, grazes, comes too near to another
    // hole, or `accepts` refuses the place.
    static std::optional<SurfacePoint> Hit(std::vector<engine::Ref<HoleCap>>& holes, engine::Solids& skin,
                                           engine::Vec3 hitPoint, engine::Vec3 fromPoint, float bulletSize,
                                           const std::function<bool(engine::Vec3)>& accepts);
};

// The flesh around a hole: eight solids on eight bones, each glued to a point of the body's surface.
class HoleCap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using SurfacePoint = CacheMeshCollider::SurfacePoint;

    // All eight points of the ring, or none.
    static std::vector<SurfacePoint> GetHits(const engine::Mesh& posed, float bulletSize,
                                             engine::Vec3 hitPoint, engine::Vec3 hitNormal);
    void Hit(engine::Solids& skinnedMesh, float bulletSize, engine::Vec3 hitNormal, const SurfacePoint& hit,
             const std::vector<SurfacePoint>& hits);

    engine::Vec3 GetCenter() const { return hitCenterTrans ? hitCenterTrans->Position() : engine::Vec3{}; }
    float GetRadius() const { return _radius; }
    void SetDissolve(float value) { holeCapMesh->OwnMaterial().Set("_DissolveThreshold", 1 - value); }

private:
    // Each corner of a body has one bone, so a point needs no more to follow it.
    struct HitCache {
        engine::Ref<engine::SceneObject> bone;
        engine::Vec3 hitPointLocal;
    };
    static HitCache ProcessHit(const SurfacePoint& hit, engine::Solids& skinnedMesh);
    static engine::Vec3 UpdateHitPoint(const HitCache& hitCache);

    void OnLateFrame() override;
    void OnDisable() override { ring.clear(); }

    engine::Ref<engine::Solids> holeCapMesh;
    engine::Ref<engine::SceneObject> hitCenterTrans;
    std::vector<engine::Ref<engine::SceneObject>> listBoneHoleCap;

    HitCache hitCenter;
    std::vector<HitCache> ring;
    engine::Vec3 rayOrigin;  // the shot's direction, seen from the centre's bone
    float _radius = 0.1f;
};

}  // namespace Orvale
