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
    void Init(std::string name, engine::Ref<engine::SceneObject> transform);  // a metre thick, along x

    engine::Vec3 GetWorldFirstPt() const { return ToWorld(firstPt); }
    engine::Vec3 GetWorldLastPt() const { return ToWorld(lastPt); }
    engine::Vec3 GetWorldCenter() const { return ToWorld((firstPt + lastPt) * 0.5f); }
    float GetWorldRadius() const;

    bool IsLineSegmentIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                engine::Vec3& intersectPt) const;
    bool IsSphereOverlapped(engine::Vec3 origin, float radius) const;
    // A thick shot. The point lies on the capsule. All shots of a frame see the bone where the first one did.
    bool IsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float lineRadius,
                                engine::Vec3& intersectPt);
    // How near the shot comes: a point on it and one on the capsule's axis, both pulled back towards the
    // start.
    bool SimulateIsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                        engine::Vec3& intersectPt, engine::Vec3& ptCollider);

    engine::Ref<engine::SceneObject> transform;
    std::string name;
    engine::Vec3 firstPt, lastPt;  // of the axis, from the bone, in its directions
    float radius = 0;

private:
    engine::Vec3 ToWorld(engine::Vec3 point) const;
    void Refresh();

    engine::Vec3 wFirstPt, wLastPt;
    float wRadius = 0;
    std::int64_t curFrame = -1;
};

// What shots hit of a body part, a shield, a thrown stone: capsules on its object. Much cheaper than asking
// the physics, and exact about which part it was.
class FastCollider : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The first capsule that is hit, in the order of the list. Without a hit the point is zero.
    bool IsLineSegmentIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                engine::Vec3& intersectPt) const;
    bool IsSphereOverlapped(engine::Vec3 origin, float radius) const;
    bool IsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                engine::Vec3& intersectPt);
    // The points are those of the last capsule. Always false: ask a capsule itself whether it is hit.
    bool SimulateIsCylindricalIntersect(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                        engine::Vec3& intersectPt, engine::Vec3& ptCollider);
    engine::Vec3 GetWorldCenter() const;

    std::vector<FastColliderNode> colliderNodes;
    bool isActive = true;
    bool isWall = false;  // a thick shot hits it like a thin one

    // ---- The skeleton builder, on an enemy's own object. It replaces all colliders of its bones.
    using Bone = engine::Ref<engine::SceneObject>;
    void AddColliderFast();
    // Across a bone, `addX` before its start; from a bone to the next one.
    Bone AddColliderNodesP2P(BonePartName middleTranName, const engine::SceneObject& rootTran, float radius,
                             float distance, float addX = 0);
    Bone AddColliderNodesT2T(BonePartName starBone, BonePartName endBone, const engine::SceneObject& rootTran,
                             float radius);
    void SetZombieDetectScript(const Bone& middle, ZombiePart part, const Bone& root) const;
    static float GetFloatDistance(BonePartName starBone, BonePartName endBone,
                                  const engine::SceneObject& rootTran);

    bool isPart = true;  // false: all of it counts as the lower body
    float radiusLeg = 0.07f, radiusArm = 0.05f, radiusHead = 0.1090137f, radiusBody = 0.08f;
    Bone zombieRoot;
    int countNode = 0;

private:
    void OnCreate() override;
    Bone AddNode(const Bone& bone, engine::Vec3 first, engine::Vec3 last, float radius);
};

}  // namespace Orvale
