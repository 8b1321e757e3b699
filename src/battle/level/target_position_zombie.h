#pragma once

#include "core/singleton_mono.h"

namespace Orvale {

// Stays at the player's feet. Enemies that have no other target go there.
class TargetPositionZombie : public SingletonMono<TargetPositionZombie> {
    DESCRIBED(SingletonMono)
public:
    // The values of `radius` in metres. The first is for the mall.
    static constexpr float INCLINED_MAP_RADIUS = 2.5f, DEFAULT_MAP_RADIUS = 1.5f;
    static constexpr engine::Vec3 kFeetToEye{0, 1.7f, 0};

    engine::Ref<engine::SceneObject> getTarget() const { return Object(); }
    engine::Vec3 GetPos() const { return position; }
    void SetPos(engine::Vec3 place);      // what GetPos gives until the next frame
    engine::Vec3 PlayerStartPos() const;  // despite its name, the point where the player's eyes are now

    float radius = DEFAULT_MAP_RADIUS;  // not used
    engine::Vec3 playerStartPos;        // where the player's feet were at the start of the scene; not used

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Vec3 position;
};

}  // namespace Orvale
