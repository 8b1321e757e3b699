#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "terms/zombie_part.h"

namespace Orvale {

enum class BonePartName : int;

// A capsule fixed to a bone.
class FastColliderNode {
    DESCRIBED_RECORD()
public:
    // Begins with a capsule along the bone's x axis that is a metre thick.
    void Init(std::string name, engine::Ref<engine::SceneObject> transform);

    engine::Vec3 GetWorldFirstPt() const { return ToWorld(firstPt); }
    engine::Vec3 GetWorldLastPt() const { return ToWorld(lastPt); }
    engine::Vec3 GetWorldCenter() const { return ToWorld((firstPt + lastPt) * 0.5f); }
    float GetWorldRadius() const;

    // For a shot without a thickness.
    bool IsLineSegmentIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                engine::Vec3& intersectPt) const;
    bool IsSphereOverlapped(engine::Vec3 origin, float radius) const;
    // For a thick shot. `intersectPt` lies on the capsule's surface. The capsule's place is computed only
    // once a frame, so all shots of a frame find it where the first shot did.
    bool IsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float lineRadius,
                                engine::Vec3& intersectPt);
    // Gives the two points at which the shot and the capsule's axis are nearest to each other: `intersectPt`
    // on the shot and `ptCollider` on the axis. A hit moves both towards the start by the capsule's
    // thickness.
    bool SimulateIsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                        engine::Vec3& intersectPt, engine::Vec3& ptCollider);

    engine::Ref<engine::SceneObject> transform;
    std::string name;
    engine::Vec3 firstPt, lastPt;  // the ends of the axis, in the bone's own coordinates
    float radius = 0;

private:
    engine::Vec3 ToWorld(engine::Vec3 point) const;
    void Refresh();

    // The capsule in the world, as Refresh computed it in frame `curFrame`.
    engine::Vec3 wFirstPt, wLastPt;
    float wRadius = 0;
    std::int64_t curFrame = -1;
};

// The capsules by which shots hit a body part, a shield or a thrown stone. They are much cheaper than
// colliders of the physics, and tell exactly which part was hit.
class FastCollider : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Of several capsules that are hit, the first of the list gives the point. Without a hit the point is
    // zero.
    bool IsLineSegmentIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                engine::Vec3& intersectPt) const;
    bool IsSphereOverlapped(engine::Vec3 origin, float radius) const;
    bool IsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                engine::Vec3& intersectPt);
    // Gives the points of the last capsule. The result is always false; only the function of a single capsule
    // tells whether it is hit. Nothing calls this function yet.
    bool SimulateIsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                        engine::Vec3& intersectPt, engine::Vec3& ptCollider);
    engine::Vec3 GetWorldCenter() const;

    std::vector<FastColliderNode> colliderNodes;
    bool isActive = true;
    bool isWall = false;  // for a wall, a thick shot counts as a thin one

    // ---- The builder, for enemies whose templates lack colliders. Call AddColliderFast on a FastCollider
    // that belongs to the enemy's own object. It replaces all colliders of his bones.
    using Bone = engine::Ref<engine::SceneObject>;
    void AddColliderFast();
    // Adds a capsule that lies across a bone, along the bone's x axis. `distance` is the length of the
    // capsule's axis. Despite its name, `addX` moves the capsule along the y axis, against its direction.
    Bone AddColliderNodesP2P(BonePartName middleTranName, const engine::SceneObject& rootTran, float radius,
                             float distance, float addX = 0);
    // Adds a capsule from one bone to another.
    Bone AddColliderNodesT2T(BonePartName starBone, BonePartName endBone, const engine::SceneObject& rootTran,
                             float radius);
    // Adds the component that tells shots which part of the enemy they have hit. `middle` is the part's bone.
    void SetZombieDetectScript(const Bone& middle, ZombiePart part, const Bone& root) const;
    // The metres between two bones, or 0 if one of them is missing.
    static float GetFloatDistance(BonePartName starBone, BonePartName endBone,
                                  const engine::SceneObject& rootTran);

    bool isPart = true;  // if false, every part of the enemy counts as the lower body
    float radiusLeg = 0.07f, radiusArm = 0.05f, radiusHead = 0.1090137f, radiusBody = 0.08f;
    Bone zombieRoot;    // the enemy's own object
    int countNode = 0;  // the number of capsules that have been added

private:
    void OnCreate() override;
    Bone AddNode(const Bone& bone, engine::Vec3 first, engine::Vec3 last, float radius);
};

}  // namespace Orvale
