#pragma once

#include "engine/core/tween.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// A sight that unfolds while the player aims: two flaps swing up, and a glass grows between them.
class CustomIronSight : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ActiveIronSight();    // unfolds the sight
    void DeactiveIronSight();  // folds it
    // Only switches the glows off. The flaps and the glass stay as they are.
    void ResetStatus() { ShowGlows(false); }

private:
    void OnCreate() override;
    void OnEnable() override { ResetStatus(); }
    void OnDisable() override { ResetStatus(); }
    void TurnFlaps(engine::Sequence& steps, engine::Vec3 left, engine::Vec3 right) const;
    void ScaleGlass(engine::Sequence& steps, engine::Vec3 scale) const;
    void ShowGlass(bool isShown);
    void ShowGlows(bool areShown);

    // The two flaps and the glass. Any of them can be missing.
    engine::Ref<engine::SceneObject> leftComponent, rightComponent, holoSight;
    // The glows, which are on while the sight is unfolded.
    engine::Ref<engine::ParticleSystem> leftParticle, rightParticle, centerParticle;
    // The flaps' angles in degrees: "Origin" folded, "Start" half way and "Final" unfolded.
    engine::Vec3 leftOffsetOrigin, rightOffsetOrigin, leftOffsetStart, rightOffsetStart, leftOffsetFinal,
        rightOffsetFinal;

    engine::Tween ironSightSeq;
    engine::Vec3 holosightOriScale;  // the size of the unfolded glass
};

}  // namespace Orvale
