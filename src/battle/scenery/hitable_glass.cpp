#include "battle/scenery/hitable_glass.h"

#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "terms/effect_type.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(HitableGlass, glass, glassVFX, HPRate, BreakGlass)

void HitableGlass::OnSceneStart() {
    // Bullets do 1 damage to glass, however strong the gun is. So the health of the glass is
    // the number of shots that break it.
    constexpr double kShareOfPower = 0.15;
    if (const auto& system = DSystem::instance())  // the scene "Workbench" has no DSystem
        CurHP = maxHP = system->GetCurrentPowerSuggest() * kShareOfPower * HPRate;
    glass->SetActive(true);
    glassVFX->Stop();
}

void HitableGlass::BeHit(PlayerController& player, double damage, const BulletHit& hit, float trailSize) {
    CurHP -= damage;
    ShowHit(hit);
    if (trailSize != 0) {
        MainUIEvent::Current()->DrawBullet(player, hit.hitPosition, trailSize, hitBulletCount);
        ++hitBulletCount;
    }
    SoundManager::instance()->BulletFreeHit(EffectType::Wall, hit.hitPosition);
    if (CurHP <= 0) BreakGlass();
}

void HitableGlass::ShowHit(const BulletHit& hit) {
    if (!_cachedHitEff)
        _cachedHitEff = EffectPoolManager::instance()->SpawnEff(DUtil::GetPathEffByID(EffectID::GunHitWall));
    ParticleEffects::PrepareEffect(Object(), _cachedHitEff.Get(), hit.hitPosition, hit.normal);
    if (!_cachedHitEff) return;
    for (const auto& particles : _cachedHitEff->GetAllBelow<engine::ParticleSystem>())
        particles->Play(engine::ParticleSystem::Which::This);
}

void HitableGlass::BreakGlass() {
    if (std::exchange(isBroken, true)) return;
    glass->SetActive(false);
    glassVFX->Play();
    if (const auto shown = std::exchange(_cachedHitEff, nullptr))
        EffectPoolManager::instance()->DeSpawnEff(shown);
    Object().SetActive(false);
}

}  // namespace Orvale
