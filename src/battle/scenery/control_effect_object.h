#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "battle/bullet_hit.h"
#include "terms/effect_type.h"

namespace Orvale {

class PlayerController;
enum class GunType : int;

// Says what the collider beside it is made of, and shows and sounds the bullets that strike it.
class ControlEffectObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BeHit(PlayerController& player, const BulletHit& hit, GunType gunType, float distance);

    // For what is no bullet. These know walls, ground and iron only, and no limit.
    void SimulateBeHit(PlayerController& player, engine::Vec3 point, GunType gunType);  // in silence
    static void SimulateBeHitAtPoint(PlayerController& player, engine::Vec3 point, GunType gunType,
                                     EffectType surface);

    EffectType effectType = EffectType::Wall;

private:
    void PlayCached(const std::string& path, engine::Vec3 point, const engine::Rotation& turn);

    std::int64_t curFrameCount = 0;
    int numTrail = 0;  // in that frame
    std::map<std::string, engine::Ref<engine::SceneObject>> _cachedPathEffMap;
};

}  // namespace Orvale
