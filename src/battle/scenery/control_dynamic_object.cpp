#include "battle/scenery/control_dynamic_object.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

DESCRIBE(ControlDynamicObject, typeDynamicObject, strCreateEffect, strDestroyEffect, heath, currentHeath,
         currentState, timeScale, DienAnim, timeAutoDestroy, Init)

namespace {

engine::Ref<engine::SceneObject> SpawnPropEffect(const std::string& path, engine::Vec3 position) {
    const auto effect = path.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(path);
    if (effect) effect->SetPlace(position, {});
    return effect;
}

}  // namespace

void ControlDynamicObject::Init(Behaviour behaviour) {
    type = behaviour;
    currentHeath = heath;
    currentState = State::Growing;
    constexpr float kAlmostNothing = 0.01f;  // a size of 0 would switch the collider off
    t = 0.001f;                              // seconds, practically 0
    autoDes = false;
    SetSize(kAlmostNothing);
    goEffCreate = SpawnPropEffect(strCreateEffect, Position());
    if (!strDestroyEffect.empty()) EffectPoolManager::instance()->InitOneTime(strDestroyEffect, /*count=*/1);
}

void ControlDynamicObject::BeHit(engine::Vec3 point, GunType gunType) {
    const EffectID impact = gunType == GunType::ShotGun ? EffectID::ShotGunHitWall : EffectID::GunHitWall;
    if (const auto effect = SpawnPropEffect(DUtil::GetPathEffByID(impact), point)) {
        // With sizes of 0, DirectionEff hardly ever finds the side that was hit. Then the effect faces as the
        // prop does.
        ParticleEffects::DirectionEff(*effect, Object().ToLocal(point), /*xSize=*/0, /*ySize=*/0,
                                      /*zSize=*/0, "z");
        effect->SetTurn(Turn() * effect->LocalTurn());  // DirectionEff set the angles as seen from the prop
    }
    --currentHeath;
    if (currentHeath <= 0 && currentState <= State::Standing) currentState = State::Broken;
}

void ControlDynamicObject::OnFrame() {
    const bool isGift = type == Behaviour::Gift;
    switch (currentState) {
        case State::Growing:
            t += engine::Time::Delta();
            SetSize(isGift ? DienAnim.At(t) / timeScale : 1);
            if (t < timeScale) return;
            currentState = State::Standing;
            t = timeAutoDestroy;
            return;
        case State::Standing:
            if (timeAutoDestroy == 0) return;
            t -= engine::Time::Delta();
            if (t > 0) return;
            currentState = State::Shrinking;
            t = timeScale;
            autoDes = true;
            return;
        case State::Broken:
            return Break();
        case State::Shrinking:
            t -= engine::Time::Delta();
            if (isGift) SetSize(std::max(t, 0.0f) / timeScale);
            // A part of the environment stays visible when its time is over.
            if (!isGift || t <= 0) currentState = State::Finishing;
            return;
        case State::Finishing:
            return Finish();
        case State::Done:
            return;
    }
}

void ControlDynamicObject::Break() {
    currentState = State::Finishing;
    // An event object stays visible and makes no sound. It only shows its effect.
    if (type == Behaviour::Environment && typeDynamicObject == eTypeDynamicObject::EventObject) return;
    SetSize(0);
    SoundManager::instance()->PlayAudio2D(type == Behaviour::Gift ? EffectID::GetGift
                                                                  : EffectID::Grenades_Explose);
}

void ControlDynamicObject::Finish() {
    currentState = State::Done;
    if (type == Behaviour::Gift && goEffCreate)
        EffectPoolManager::instance()->DeSpawnEff(std::exchange(goEffCreate, nullptr));
    // A gift whose time has run out disappears without an effect.
    if (type != Behaviour::Gift || !autoDes) SpawnPropEffect(strDestroyEffect, Position());
}

void ControlDynamicObject::SetSize(float share) {
    if (const auto collider = Get<engine::Collider>()) collider->SetEnabled(share > 0);
    Object().SetLocalScale(engine::Vec3::One() * share);
}

}  // namespace Orvale
