#include "zombies/bosses/queen/queen_fall.h"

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
    constexpr float kFarthest = 100;  // metres
    const auto ground = engine::Physics::Raycast(place, -Vec3::Up(), kFarthest, DDefine::WallLayerMask);
    from = place;
    to = {place.x, ground ? ground->point.y : 0, place.z};
    step = Step::Waits;
}

Vec3 QueenFall::Follow(const engine::Animator& animator) {
    // The step for each state of her animator. In other states the step stays as it is.
    constexpr Played<Step> kSteps[] = {{"Behit_Falling", Step::Falls},
                                       {"DeadIdle", Step::Falls},
                                       {"Behit_End", Step::Lies},
                                       {"DeadEnd", Step::Lies}};
    const Step before = step;
    step = PlayedState(animator, kSteps).value_or(step);
    // TrollPowAttackFinish is also the sound of her landing.
    if (before < step && HasLanded()) SoundManager::instance()->PlayAudio2D(EffectID::TrollPowAttackFinish);
    float way = HasLanded() ? 1 : 0;  // 0 in the air, 1 on the ground
    if (step == Step::Falls) way = Eased(engine::Ease::InExpo, engine::Clamp01(animator.State().progress));
    return Lerp(from, to, way);
}

// A flying queen looks down at the player. If she lay like this, her head would be in the ground.
void QueenFall::LayDown(engine::SceneObject& queen, const engine::Animator& animator) {
    constexpr float kLevelling = 8;  // the higher this number, the sooner she is level
    const auto level = engine::Rotation::Euler(0, queen.Turn().EulerAngles().y, 0);
    const float share = engine::Clamp01(kLevelling * engine::Time::Delta());
    const Vec3 place = Follow(animator);
    queen.SetPlace(place, Slerp(queen.Turn(), level, share));
}

}  // namespace Orvale
