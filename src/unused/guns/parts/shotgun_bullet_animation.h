/*
 * Declares the component that flies the shells: its settings, the public start and stop, and a
 * record per shell that keeps its resting place beside its present motion.
 */
#pragma once

#include <vector>

#include "engine/math/rotation.h"
#include "engine/scene/component.h"

namespace Orvale {

// Throws the shells below its object out of a shotgun, and takes them back when they have fallen.
class ShotgunBulletAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }

private:
    using Vec3 = engine::Vec3;
    struct BulletData {
        engine::Ref<engine::SceneObject> transform;
        Vec3 originalLocalPosition;
        engine::Rotation originalLocalRotation;
        // Set anew by Play; both are in world space, unlike the two local values above.
        Vec3 velocity, rotationAxis;
        float rotationSpeed;
    };

    void OnCreate() override;
    void OnFrame() override;
    std::vector<Vec3> StartPlaces() const;

    float bulletRadius = 0.5f, randomPositionOffset = 0.5f;
    bool randomInitialRotation = true;
    float randomRotationAngle = 45;  // degrees
    // x is the lower bound and y the upper one for each draw.
    engine::Vec2 spreadAngleRange{5, 30}, bulletSpeedRange{10, 20};
    float duration = 2, gravity = 9.8f;
    engine::Vec2 rotationSpeedRange{100, 500};
    bool randomRotationAxis = true;

    std::vector<BulletData> bullets;
    bool isPlaying = false;
    float playStartTime = 0;
};

}  // namespace Orvale
