#pragma once

#include "engine/scene/scene_object.h"
#include "skills/abilities/sp_ab.h"

namespace Orvale {

class PlayerController;

// Every blast. Larger enemies are reached from farther away.
class SpAbArea final : public SpAb {
public:
    void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) override;
    void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                    bool powerFirstBullet) override;
    void OnFirstHit(PlayerController& player) override;
};

}  // namespace Orvale
