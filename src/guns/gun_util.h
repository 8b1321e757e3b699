#pragma once

#include "engine/scene/template.h"

namespace Orvale {
class GunController;
class PlayerController;
class ZombieBase;
}  // namespace Orvale

namespace Orvale::DUtil {

// Finds the line of a shot; in spite of the name, animations play no part. Turns `localDirection`, which is
// relative to the player's view, into the start and the direction of the shot in the world. `offset` leads
// from the start to the point where a beam begins. No gun uses `offset` now: the lightning gun's beam begins
// at the muzzle.
void GetAnimInfo(const PlayerController& player, engine::Vec3 localDirection, engine::Vec3& startPoint,
                 engine::Vec3& worldDirection, engine::Vec3& offset);

// Shows fire, frost or sparks on an enemy, with an object from the gun's pool. With `scale` the effect is as
// large as the enemy. Returns null without an `effect`. Nothing calls this function.
engine::Ref<engine::SceneObject> InstantiateFireFxOnZb(const engine::TemplateRef& effect, GunController& gun,
                                                       ZombieBase& zombie, bool scale);

}  // namespace Orvale::DUtil
