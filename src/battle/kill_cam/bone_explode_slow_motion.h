#pragma once

#include <utility>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;

struct BoneExplodeData {
    DESCRIBED_RECORD()
    engine::Ref<engine::Animator> Animator;
    // x: the number of a hit point; y: the "AnimType" that the last of the animators gets for it.
    std::vector<engine::Vec2> LinkToNextAnimator;
};

// The bone that a kill-cam shows. It comes into view from the hit outward, and then breaks.
class BoneExplodeSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct AnimParams {
        int bulletType = 0;  // 0 a bullet, 1 pellets, 2 anything else
        int index = 0;       // of the hit point
    };

    // Moves the anchor to one of its points. The first of them lies at a limb's joint: then the limb's other
    // half is named, which breaks too.
    std::pair<engine::Vec3, ZombiePart> SetHitPoint(const PlayerController& player,
                                                    engine::SceneObject& anchor, ZombiePart part);
    void SetHitPointExt(engine::SceneObject& anchor, AnimParams first);  // on that other half
    AnimParams GetAnimParams() const { return animParams; }
    void StartUpdateRadius(float seconds);
    void PlaySlowMotion();
    void SetSpeed(float speed);

private:
    void OnLateFrame() override;
    void OnDestroy() override { ResetMaterial(); }
    void ResetMaterial();
    void ShowWithin(float metres, engine::Vec3 ofPoint);

    std::vector<Orvale::BoneExplodeData> BoneExplodeData;
    std::vector<engine::Ref<engine::Solids>> Renderers;
    engine::Ref<engine::SceneObject> unCutModel, CutModel;
    std::vector<engine::Ref<engine::SceneObject>> ListPointHit;

    engine::Ref<engine::SceneObject> hitGO;
    AnimParams animParams;
    bool updateRadius = false;
    float currentTime = 0, _duration = 1, radius = 0;
};

}  // namespace Orvale
