#pragma once

#include "engine/scene/scene_object.h"
#include "skills/abilities/sp_ab.h"

namespace Orvale {

class PlayerController;

// A blast of frost, also called nova. It freezes all enemies around a point.
class SpAbIce final : public SpAb {
public:
    using SpAb::Initialize;  // the overload with an element, which the next line would hide
    void Initialize() override;
    void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) override;
    void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                    bool powerFirstBullet) override;
    // Without a point, the blast is at the origin of the world, and not at the player. No feature of the game
    // starts this ability without a point.
    void OnFirstHit(PlayerController& player) override {
        OnFirstHit(player, /*hitObject=*/nullptr, /*hitPoint=*/{}, /*powerFirstBullet=*/false);
    }
};

}  // namespace Orvale
