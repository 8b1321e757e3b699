#pragma once

#include "engine/scene/scene_object.h"
#include "skills/abilities/sp_ab.h"

namespace Orvale {

class PlayerController;

// A chain of lightning through the enemies nearest to the player, wherever he aims. The functions ignore
// `hitObject`.
class SpAbLightning final : public SpAb {
public:
    void Initialize() override;
    void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) override;
    void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                    bool powerFirstBullet) override;
    void OnFirstHit(PlayerController& player) override;
};

}  // namespace Orvale
