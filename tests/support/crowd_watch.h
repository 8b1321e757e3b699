#pragma once

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "terms/d_layer.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

// How full a battle looks to who plays it, counted once a frame.
class CrowdWatch {
public:
    void Look() {
        const auto eye = engine::Camera::Main();
        if (!eye) return;
        int inView = 0, near = 0;
        for (const auto& enemy : ZombiePoolManager::Instance()->GetLivingZombie()) {
            if (!enemy->IsActing() || enemy->isDead()) continue;
            near += engine::Distance(enemy->Position(), eye->Position()) < kNear;
            inView += IsInView(*eye, enemy->headPart) || IsInView(*eye, enemy->bodyPart);
        }
        const float frame = engine::Time::Delta();
        seconds += frame;
        if (inView >= 3) withThreeInView += frame;
        if (near >= 2) withTwoNear += frame;
    }

    float Seconds() const { return seconds; }
    // Of that time: with three or more enemies on the screen and behind no wall, and with two or more near.
    float ShareInView() const { return withThreeInView / seconds; }
    float ShareNear() const { return withTwoNear / seconds; }

private:
    static constexpr float kNear = 19;

    static bool IsInView(const engine::Camera& eye, const ZombieBase::PartRef& part) {
        if (!part) return false;
        const engine::Vec3 spot = eye.ToScreen(part->Position()), way = part->Position() - eye.Position();
        const engine::Vec2 size = engine::Screen::Size();
        return spot.z > 0 && spot.x > 0 && spot.x < size.x && spot.y > 0 && spot.y < size.y &&
               !engine::Physics::Raycast(eye.Position(), way, way.Length() - 0.2f,
                                         engine::LayerMask::Of(DLayer::Ground));
    }

    float seconds = 0, withThreeInView = 0, withTwoNear = 0;
};

}  // namespace Orvale::test
