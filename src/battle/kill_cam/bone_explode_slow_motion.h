#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;

struct BoneExplodeData {
    DESCRIBED_RECORD()
    engine::Ref<engine::Animator> Animator;
    std::vector<engine::Vec2>
        LinkToNextAnimator;  // a hit point's number, and the next one's "AnimType" for it
};

// The bone that a kill-cam shows. It comes into view from the hit outward, and then breaks.
class BoneExplodeSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetHitPoint(const GunController& gun,
                     engine::SceneObject& anchor);  // moves the anchor to one of its points
    void SetHitPointExt(engine::SceneObject& anchor,
                        const BoneExplodeSlowMotion& first);  // the other half of a limb
    bool IsHitAtJoint() const { return index == 0; }
    void StartUpdateRadius(float seconds);
    void PlaySlowMotion();
    void SetSpeed(float speed);

private:
    void OnLateFrame() override;

    std::vector<Orvale::BoneExplodeData> BoneExplodeData;
    std::vector<engine::Ref<engine::Solids>> Renderers;
    engine::Ref<engine::SceneObject> unCutModel, CutModel;
    std::vector<engine::Ref<engine::SceneObject>> ListPointHit;

    engine::Ref<engine::SceneObject> hitGO;
    bool updateRadius = false;
    float currentTime = 0, _duration = 1, radius = 0;
    int bulletType = 0, index = 0;
};

// On the blood of a kill-cam, which has no time to come by and by.
class EffectSlowMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void UpdateSpeed(float speed);
};

}  // namespace Orvale
