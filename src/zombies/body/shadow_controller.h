#pragma once

#include <vector>

#include "engine/render/visual.h"

namespace Orvale {

class ZombieBase;

// The soft patch below an enemy. It lies on the ground under the middle of some bones, however high they are.
class ShadowController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void EnableShadow(bool showShadow);
    void ForedUpdateShadow(bool forced);  // it follows without lag

    engine::Ref<engine::Visual> MeshRendererRef;
    bool IsShow = false;

private:
    void OnCreate() override;
    void OnLateFrame() override;
    engine::Vec3 Middle() const;
    void FindGround();
    void LieOnParentsGround();
    void Snap();

    std::vector<engine::Ref<engine::SceneObject>> Transforms;
    engine::Ref<engine::SceneObject> Footsteps;
    float offsetY = 0.01f, high = 2, interval = 0.1f;
    engine::Vec3 beginScale;

    engine::Ref<ZombieBase> zombie;
    engine::Vec3 desup = engine::Vec3::Up(), desposition, currentVelocityup, currentVelocityposition;
    float counter = 0;
    bool foredUpdate = false;
};

}  // namespace Orvale
