#pragma once

#include <utility>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;

// One of the animators that move the pieces of a breaking bone.
struct BoneExplodeData {
    DESCRIBED_RECORD()
    engine::Ref<engine::Animator> Animator;
    // x is the index of a hit point. y is the "AnimType" that the last animator gets when this point is hit.
    std::vector<engine::Vec2> LinkToNextAnimator;
};

// The bone that a kill-cam shows inside a body. First only the surroundings of the hit become visible, then
// more and more of the bone. When the bullet arrives, the bone breaks.
class BoneExplodeSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct AnimParams {
        int bulletType = 0;  // 0 for a bullet, 1 for pellets, 2 for anything else
        int index = 0;       // the place of the hit point in `ListPointHit`
    };

    // Moves `anchor`, the object that marks the hit, to a random hit point, and gives its position. The first
    // hit point of a limb's bone lies at the joint. There the other half of the limb breaks, too, and is the
    // second result; else that is None.
    std::pair<engine::Vec3, ZombiePart> SetHitPoint(const PlayerController& player,
                                                    engine::SceneObject& anchor, ZombiePart part);
    // For the bone of the other half, which breaks as the first bone does.
    void SetHitPointExt(engine::SceneObject& anchor, AnimParams first);
    AnimParams GetAnimParams() const { return animParams; }
    void StartUpdateRadius(float seconds);  // begins to show the bone, which takes so many real seconds
    void PlaySlowMotion();                  // breaks the bone
    void SetSpeed(float speed);             // the pace of the breaking, as a factor of the time scale

private:
    void OnLateFrame() override;
    void OnDestroy() override { ResetMaterial(); }
    void ResetMaterial();  // makes the whole bone visible
    void ShowWithin(float metres, engine::Vec3 ofPoint);

    std::vector<Orvale::BoneExplodeData> BoneExplodeData;
    std::vector<engine::Ref<engine::Solids>> Renderers;
    engine::Ref<engine::SceneObject> unCutModel, CutModel;       // the whole bone, and its pieces
    std::vector<engine::Ref<engine::SceneObject>> ListPointHit;  // where the bone can break

    engine::Ref<engine::SceneObject> hitGO;  // marks the hit, and moves with the body
    AnimParams animParams;
    bool updateRadius = false;             // whether the visible part grows
    float currentTime = 0, _duration = 1;  // real seconds since it began to grow, and until it is complete
    float radius = 0;                      // metres round the hit in which the bone is visible
};

}  // namespace Orvale
