#pragma once

#include "engine/scene/template.h"

namespace Orvale {
class GunController;
class PlayerController;
class ZombieBase;
}  // namespace Orvale

namespace Orvale::DUtil {

// Turns `localDirection`, which is relative to the player's view, into the start and the direction of a shot
// in the world. `offset` leads from that start to the point where a beam begins; other shots ignore it.
void GetAnimInfo(const PlayerController& player, engine::Vec3 localDirection, engine::Vec3& startPoint,
                 engine::Vec3& worldDirection, engine::Vec3& offset);

// Shows fire, frost or sparks on an enemy, with an object from the gun's pool. With `scale` the effect is as
// large as the enemy. Empty when the pool gives no object.
engine::Ref<engine::SceneObject> InstantiateFireFxOnZb(const engine::TemplateRef& effect, GunController& gun,
                                                       ZombieBase& zombie, bool scale);

}  // namespace Orvale::DUtil
