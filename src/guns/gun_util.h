#pragma once

#include "engine/scene/template.h"

namespace Orvale {
class GunController;
class PlayerController;
class ZombieBase;
}  // namespace Orvale

namespace Orvale::DUtil {

// Where a shot starts and where it goes, given its direction as the player sees it. `offset` leads from the
// start to where a beam begins.
void GetAnimInfo(const PlayerController& player, engine::Vec3 localDirection, engine::Vec3& startPoint,
                 engine::Vec3& worldDirection, engine::Vec3& offset);

// Fire, frost or sparks on an enemy, out of the gun's pool. With `scale` they are as large as the enemy.
engine::Ref<engine::SceneObject> InstantiateFireFxOnZb(const engine::TemplateRef& effect, GunController& gun,
                                                       ZombieBase& zombie, bool scale);

}  // namespace Orvale::DUtil
