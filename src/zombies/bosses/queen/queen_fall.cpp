#include "zombies/bosses/queen/queen_fall.h"

#include <utility>

#include "effects/sound_manager.h"
#include "engine/core/ease.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene_object.h"
#include "game/helpers/d_define.h"
#include "terms/effect_id.h"
#include "zombies/bosses/played_state.h"

namespace Orvale {

using engine::Vec3;

void QueenFall::Begin(Vec3 place) {
    const auto ground = engine::Physics::Raycast(place, -Vec3::Up(), 100, DDefine::WallLayerMask);
    from = place;
    to = {place.x, ground ? ground->point.y : 0, place.z};
    step = 0;
}

Vec3 QueenFall::Follow(const engine::Animator& animator) {
    constexpr Played<int> kSteps[] = {
        {"Behit_Falling", 1}, {"DeadIdle", 1}, {"Behit_End", 2}, {"DeadEnd", 2}};
    const int before = std::exchange(step, PlayedState(animator, kSteps).value_or(step));
    if (before < step && HasLanded()) SoundManager::instance()->PlayAudio2D(EffectID::TrollPowAttackFinish);
    const float progress = engine::Clamp01(animator.State().progress);
    return Lerp(from, to, step == 1 ? Eased(engine::Ease::InExpo, progress) : static_cast<float>(step / 2));
}

// She has looked down at the player: aslant, her head would go into the ground.
void QueenFall::LayDown(engine::SceneObject& queen, const engine::Animator& animator) {
    constexpr float kLevelling = 8;  // shares of the angle that is left, a second
    const auto level = engine::Rotation::Euler(0, queen.Turn().EulerAngles().y, 0);
    queen.SetPlace(Follow(animator),
                   Slerp(queen.Turn(), level, engine::Clamp01(kLevelling * engine::Time::Delta())));
}

}  // namespace Orvale
