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
    // It is seen only on a canvas. A screen may take it over afterwards.
    if (!Object().GetAbove<engine::Canvas>() && GuiManager::IsInstanceValid())
        Object().SetParent(&GuiManager::instance()->UIRoot(), engine::SceneObject::Keep::Local);
    const float angle = engine::Random::Range(0.0f, 2 * engine::kPi);
    SetPosition(pos + engine::Vec3{r * std::sin(angle), r * std::cos(angle), -2.3f});
    SoundManager::instance()->PlayAudio2D(EffectID::s_gun_ak47_shoot);
    if (EffectPoolManager::IsInstanceValid())
        EffectPoolManager::instance()->DeSpawnEffByTime(Object(), destroyTime);
    else
        engine::Timer::After(
            destroyTime, [this] { Object().Destroy(); }, this);
    hole1->SetNaturalSize();
    hole1->Object().SetLocalAngles({0, 0, static_cast<float>(engine::Random::Range(0, 361))});
    for (const auto& tween : Object().GetAllBelow<MyTween>(true)) {
        tween->Delay = destroyTime - tween->Duration;  // each ends as the hole goes
        tween->ResetToBeginning();
        tween->Play(true);
    }
}

void HoleBulletEff::ShowMeAuto(engine::Vec3 pos, float r, float destroyTime) {
    EffectPoolManager::instance()->ShowHoldBullet(pos, r, destroyTime, 0.0f);
}

void HoleBulletEff::ReAddParent() { Object().SetParent(&EffectPoolManager::instance()->Object()); }

}  // namespace Orvale
