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
    // Moves the hit a little towards the player, so that the surface hides nothing of what is shown there.
    void BeHit(PlayerController& player, BulletHit& hit, GunType gunType, float distance);

    // For what is no bullet. These know walls, ground and iron only, and no limit.
    void SimulateBeHit(PlayerController& player, engine::Vec3 point, GunType gunType);  // in silence
    static void SimulateBeHitAtPoint(PlayerController& player, engine::Vec3 point, GunType gunType,
                                     EffectType surface);

    // Each object shows so many impacts within one frame, and so many further frames.
    static constexpr int maxTrailPerDeltaFrame = 5, deltaFrameToUpdateEffBeHit = 0;

    EffectType effectType = EffectType::Wall;

private:
    bool CountImpact();  // false for one too many
    void ShowImpact(GunType gunType, float distance, engine::Vec3 point, const engine::Rotation& turn);

    float llong = 15;  // a longer shot is a far one
    std::int64_t curFrameCount = -1;
    int numTrail = 0;  // up to that frame
    std::map<std::string, engine::Ref<engine::SceneObject>> _cachedPathEffMap;
};

}  // namespace Orvale
