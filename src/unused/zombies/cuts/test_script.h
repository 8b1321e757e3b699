#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/core/ordered_map.h"
#include "unused/zombies/cuts/body_hit.h"

namespace Orvale {

// For developers: click on a moving body, and see the hole and the cap around it go with it.
class TestScript : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Bone = engine::Ref<engine::SceneObject>;

    // A point of the body's surface, and the bones that move it.
    struct HitCache {
        engine::Vec3 barycentric;
        engine::Vec3 hitPointLocal;  // seen from those bones, as a model's corners are
        engine::OrderedMap<int, float> hitBoneWeights;
        engine::Ref<engine::Solids> skinnedMesh;
        std::vector<Bone> relevantBones;  // in the order of their weights
    };

    static HitCache ProcessHit(const BodyHit& hit);             // raises an error without a body or its mesh
    static engine::Vec3 UpdateHitPoint(const HitCache& cache);  // where that point is now
    engine::Vec3 UpdateHitPoints(const Bone& capBone) const;
    void ClearCache(const Bone& capBone) { hitCacheDict.erase(capBone); }

    std::vector<engine::Vec3> listHistPos;  // of all clicks that met the body
    std::vector<int> cacheTriangle;         // that the caps' rims have met

private:
    void OnSceneStart() override;
    void OnLateFrame() override;
    void FitCap(const BodyHit& hit);

    engine::Ref<engine::Solids> renderer, holeCapMesh;
    Bone hitCenterTrans;
    float bulletSize = 0.22f;

    std::shared_ptr<engine::HoleMask> renderTexture = std::make_shared<engine::HoleMask>();
    std::vector<Bone> listBoneHoleCap;
    std::map<Bone, HitCache> hitCacheDict;
    HitCache hitCenter;
    engine::Vec3 rayOrigin;  // the last shot's direction
};

}  // namespace Orvale
