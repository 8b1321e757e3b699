#include "guns/gun_util.h"

#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_part_detect_on_hit.h"
#include "zombies/zombie_traits.h"

namespace Orvale::DUtil {

using namespace engine;

void GetAnimInfo(const PlayerController& player, Vec3 localDirection, Vec3& startPoint, Vec3& worldDirection,
                 Vec3& offset) {
    // The main player aims with his whole object, and every other player with his camera.
    const SceneObject& eye = player.IsMain() ? player.Object() : player.mainCamera->Object();
    startPoint = player.mainCamera->Position();
    worldDirection = eye.DirectionToWorld(localDirection);
    // Usually a beam begins one metre ahead of the camera. In the Mall it begins one metre behind the camera,
    // and in a boss raid close to it.
    offset = worldDirection;
    if (GameHub::instance()->curSceneID == SceneID::Mall)
        offset = -worldDirection;
    else if (GameHub::instance()->missiontype() == MissionType::RaidBoss)
        offset = worldDirection * 0.2f;
}

// In spite of its name, this function also shows frost and sparks.
Ref<SceneObject> InstantiateFireFxOnZb(const TemplateRef& effect, GunController& gun, ZombieBase& zombie,
                                       bool scale) {
    constexpr float kBelowBody = 1;      // metres below the body, because the effects reach up
    constexpr float kSizeOnHuge = 3.5f;  // times the enemy's own scale
    // An enemy who hangs from something has the effect around his body, every other enemy at his feet.
    const bool hangsHigh = zombie.traits->hangsHigh;
    const float below = hangsHigh ? kBelowBody : 0;
    SceneObject& anchor = hangsHigh ? zombie.bodyPart->Object() : zombie.Object();
    const auto spawned = gun.PoolSpawn(effect, anchor.Position());
    if (!spawned) return nullptr;

    if (scale)
        spawned->SetLocalScale(zombie.Object().LocalScale() * (zombie.traits->isHuge ? kSizeOnHuge : 1));
    spawned->SetParent(&anchor);
    spawned->SetLocalPosition({0, -below, 0});
    spawned->SetLocalTurn({});
    return spawned;
}

}  // namespace Orvale::DUtil
