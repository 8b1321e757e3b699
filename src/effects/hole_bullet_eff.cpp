#include "effects/hole_bullet_eff.h"

#include <cmath>

#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/ui/canvas.h"
#include "terms/effect_id.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/my_tween.h"

namespace Orvale {

DESCRIBE(HoleBulletEff, hole1, autoShow, delay, alive, radius)

void HoleBulletEff::OnEnable() {
    if (autoShow) StartRoutine(ShowLater());
}

engine::Routine<> HoleBulletEff::ShowLater() {
    co_await engine::Seconds(delay);
    ShowMeAuto(Position(), radius, alive);
}

void HoleBulletEff::ShowMe(engine::Vec3 pos, float r, float destroyTime) {
    // Widgets are only drawn below a canvas. The screen with the hole may give the hole another parent later.
    if (!Object().GetAbove<engine::Canvas>() && GuiManager::IsInstanceValid())
        Object().SetParent(&GuiManager::instance()->UIRoot(), engine::SceneObject::Keep::Local);
    constexpr float kDepth = -2.3f;  // how far the hole is from `pos` along the z axis
    const float angle = engine::Random::Range(0.0f, 2 * engine::kPi);
    SetPosition(pos + engine::Vec3{r * std::sin(angle), r * std::cos(angle), kDepth});
    SoundManager::instance()->PlayAudio2D(EffectID::s_gun_ak47_shoot);
    if (EffectPoolManager::IsInstanceValid())
        EffectPoolManager::instance()->DeSpawnEffByTime(Object(), destroyTime);
    else
        engine::Timer::After(
            destroyTime, [this] { Object().Destroy(); }, this);
    hole1->SetNaturalSize();
    hole1->Object().SetLocalAngles({0, 0, static_cast<float>(engine::Random::Range(0, 361))});
    for (const auto& tween : Object().GetAllBelow<MyTween>(/*withInactive=*/true)) {
        tween->Delay = destroyTime - tween->Duration;  // the tween ends when the hole disappears
        tween->ResetToBeginning();
        tween->Play(/*forward=*/true);
    }
}

void HoleBulletEff::ShowMeAuto(engine::Vec3 pos, float r, float destroyTime) {
    EffectPoolManager::instance()->ShowHoldBullet(pos, r, destroyTime, /*delay=*/0.0f);
}

void HoleBulletEff::ReAddParent() { Object().SetParent(&EffectPoolManager::instance()->Object()); }

}  // namespace Orvale
