#pragma once

#include "engine/scene/scene_object.h"
#include "skills/abilities/sp_ab.h"

namespace Orvale {

class PlayerController;

// The nova, which freezes all around a point.
class SpAbIce final : public SpAb {
public:
    using SpAb::Initialize;
    void Initialize() override;
    void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) override;
    void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                    bool powerFirstBullet) override;
    void OnFirstHit(PlayerController& player) override { OnFirstHit(player, nullptr, {}, false); }
};

}  // namespace Orvale
