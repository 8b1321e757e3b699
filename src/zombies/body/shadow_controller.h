#pragma once

#include <vector>

#include "engine/render/visual.h"

namespace Orvale {

class ZombieBase;

// The soft shadow below an enemy. It lies on the ground under the middle of the bones `Transforms`, even
// while the body is in the air.
class ShadowController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void EnableShadow(bool showShadow);
    // With `forced`, looks for the ground at once. From then on the shadow jumps to each new place instead of
    // gliding there, until the next call with false. This suits bodies that move quickly, for example in a
    // jump.
    void ForedUpdateShadow(bool forced);

    engine::Ref<engine::Visual> MeshRendererRef;  // the flat dark shape on the ground
    bool IsShow = false;                          // also false while the ground is too far below

private:
    void OnCreate() override;
    void OnLateFrame() override;
    engine::Vec3 Middle() const;
    void FindGround();
    void LieOnParentsGround();  // sets the goal to the height of the enemy's feet
    void Snap();

    std::vector<engine::Ref<engine::SceneObject>> Transforms;
    engine::Ref<engine::SceneObject> Footsteps;  // a bone that nothing uses: see OnCreate
    float offsetY = 0.01f;                       // metres above the ground
    float high = 2;           // metres; if the body is higher above the ground, it has no shadow
    float interval = 0.1f;    // seconds between two searches for the ground; with 0 the shadow never lags
    engine::Vec3 beginScale;  // the visible shadow's scale; 0 in the template for the object's own

    engine::Ref<ZombieBase> zombie;
    engine::Vec3 desup = engine::Vec3::Up(), desposition;     // where the shadow glides to
    engine::Vec3 currentVelocityup, currentVelocityposition;  // for SmoothDamp
    float counter = 0;                                        // seconds until the next search for the ground
    bool foredUpdate = false;                                 // the argument of the last ForedUpdateShadow
};

}  // namespace Orvale
