#pragma once

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "terms/d_layer.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

// Measures how crowded a battle looks to the player. Call Look once a frame.
class CrowdWatch {
public:
    void Look() {
        const auto eye = engine::Camera::Main();
        if (!eye) return;
        int inView = 0, near = 0;
        for (const auto& enemy : ZombiePoolManager::Instance()->GetLivingZombie()) {
            if (!enemy->IsActing() || enemy->isDead()) continue;
            const bool isNear = engine::Distance(enemy->Position(), eye->Position()) < kNear;
            const bool isInView = IsInView(*eye, enemy->headPart) || IsInView(*eye, enemy->bodyPart);
            if (isNear) ++near;
            if (isInView) ++inView;
        }
        const float frame = engine::Time::Delta();
        seconds += frame;
        if (inView >= 3) withThreeInView += frame;
        if (near >= 2) withTwoNear += frame;
    }

    float Seconds() const { return seconds; }
    // The share of this time in which the player saw at least three enemies.
    float ShareInView() const { return withThreeInView / seconds; }
    // The share of this time in which at least two enemies were near.
    float ShareNear() const { return withTwoNear / seconds; }

private:
    static constexpr float kNear = 19;  // metres

    // Whether this part of an enemy is on the screen, and no wall or ground hides it.
    static bool IsInView(const engine::Camera& eye, const ZombieBase::PartRef& part) {
        if (!part) return false;
        constexpr float kSkin = 0.2f;  // metres: ground that is so close to the part doesn't hide it
        const engine::Vec3 spot = eye.ToScreen(part->Position());  // in pixels; z > 0 is before the camera
        const engine::Vec3 toPart = part->Position() - eye.Position();
        const engine::Vec2 size = engine::Screen::Size();
        return spot.z > 0 && spot.x > 0 && spot.x < size.x && spot.y > 0 && spot.y < size.y &&
               !engine::Physics::Raycast(eye.Position(), toPart, toPart.Length() - kSkin,
                                         engine::LayerMask::Of(DLayer::Ground));
    }

    float seconds = 0, withThreeInView = 0, withTwoNear = 0;
};

}  // namespace Orvale::test
