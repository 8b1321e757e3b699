#include "battle/kill_cam/bone_explode_slow_motion.h"

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BoneExplodeData, Animator, LinkToNextAnimator)
DESCRIBE(BoneExplodeSlowMotion, BoneExplodeData, Renderers, unCutModel, CutModel, ListPointHit)
DESCRIBE(EffectSlowMotion)

void BoneExplodeSlowMotion::SetHitPoint(const GunController& gun, SceneObject& anchor) {
    index = Random::Range(0, static_cast<int>(ListPointHit.size()));
    bulletType = IsOneOf(gun.CurrentGunType(), {GunType::Normal, GunType::MiniGun, GunType::Vulcan}) ? 0
                 : gun.Is(GunType::ShotGun)                                                          ? 1
                                                                                                     : 2;
    anchor.SetPosition(ListPointHit.at(index)->Position());
    hitGO = anchor;
}

void BoneExplodeSlowMotion::SetHitPointExt(SceneObject& anchor, const BoneExplodeSlowMotion& first) {
    hitGO = anchor;
    bulletType = first.bulletType;
    index = first.index;
}

void BoneExplodeSlowMotion::StartUpdateRadius(float seconds) {
    unCutModel->SetActive(true);
    CutModel->SetActive(false);
    updateRadius = true;
    _duration = seconds;
}

void BoneExplodeSlowMotion::OnLateFrame() {
    if (updateRadius) {
        updateRadius = (currentTime += Time::UnscaledDelta()) < _duration;
        radius = updateRadius ? currentTime / _duration * 0.5f : 10;
    }
    const Vec3 start = hitGO ? hitGO->Position() : Position();
    for (const auto& renderer : Renderers) {
        renderer->OwnMaterial().Set("_StartPoint", Vec4{start.x, start.y, start.z, 0});
        renderer->OwnMaterial().Set("_Radius", radius);
    }
}

void BoneExplodeSlowMotion::PlaySlowMotion() {
    unCutModel->SetActive(false);
    CutModel->SetActive(true);
    for (const auto& each : BoneExplodeData) {
        each.Animator->SetEnabled(true);
        each.Animator->SetInt("BulletType", bulletType);
        each.Animator->SetFloat("AnimType", static_cast<float>(index));
    }
    if (BoneExplodeData.size() < 2) return;
    for (const Vec2 link : BoneExplodeData[BoneExplodeData.size() - 2].LinkToNextAnimator)
        if (ToInt(link.x) == index) BoneExplodeData.back().Animator->SetFloat("AnimType", link.y);
}

void BoneExplodeSlowMotion::SetSpeed(float speed) {
    for (const auto& each : BoneExplodeData) each.Animator->SetSpeed(speed);
}

void EffectSlowMotion::Play() {
    for (const auto& particles : Object().GetAllBelow<ParticleSystem>(true)) {
        const ParticleEffect& effect = *particles->Played();
        particles->Object().SetActive(true);
        particles->Stop(ParticleSystem::Which::This);
        particles->Emit(std::max(effect.burst > 0 ? effect.burst : RoundToInt(effect.rate), 1));
    }
}

void EffectSlowMotion::UpdateSpeed(float speed) {
    for (const auto& particles : Object().GetAllBelow<ParticleSystem>(true)) particles->SetSpeed(speed);
}

}  // namespace Orvale
