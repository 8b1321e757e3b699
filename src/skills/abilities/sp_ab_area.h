#pragma once

#include "engine/scene/scene_object.h"
#include "skills/abilities/sp_ab.h"

namespace Orvale {

class PlayerController;

// The ability of all explosions, which hits every enemy around a point. Only ice and lightning have classes
// of their own. Large enemies are reached from farther away.
class SpAbArea final : public SpAb {
public:
    void FindZombies(engine::SceneObject* hitObject, engine::Vec3 hitPoint) override;
    void OnFirstHit(PlayerController& player, engine::SceneObject* hitObject, engine::Vec3 hitPoint,
                    bool powerFirstBullet) override;
    void OnFirstHit(PlayerController& player) override;
};

}  // namespace Orvale
