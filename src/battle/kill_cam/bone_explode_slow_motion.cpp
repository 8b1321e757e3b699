#include "battle/kill_cam/bone_explode_slow_motion.h"

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::SceneObject, engine::Vec3;

DESCRIBE(BoneExplodeData, Animator, LinkToNextAnimator)
DESCRIBE(BoneExplodeSlowMotion, BoneExplodeData, Renderers, unCutModel, CutModel, ListPointHit)

namespace {

// Metres round the hit in which the bone is visible: shortly before the end of its growth, and afterwards,
// when the radius is larger than any bone.
constexpr float kGrownBoneRadius = 0.5f, kWholeBoneRadius = 10;

ZombiePart OtherHalfOfLimb(ZombiePart part) {
    using enum ZombiePart;
    constexpr std::pair<ZombiePart, ZombiePart> kLimbs[] = {{LeftArmUpper, LeftArmBelow},
                                                            {RightArmUpper, RightArmBelow},
                                                            {LeftLegUpper, LeftLegBelow},
                                                            {RightLegUpper, RightLegBelow}};
    for (const auto& [upper, lower] : kLimbs)
        if (part == upper || part == lower) return part == upper ? lower : upper;
    return None;
}

int BulletTypeOf(const GunController& gun) {
    if (IsOneOf(gun.CurrentGunType(), {GunType::Normal, GunType::MiniGun, GunType::Vulcan})) return 0;
    return gun.Is(GunType::ShotGun) ? 1 : 2;
}

}  // namespace

std::pair<Vec3, ZombiePart> BoneExplodeSlowMotion::SetHitPoint(const PlayerController& player,
                                                               SceneObject& anchor, ZombiePart part) {
    const int index = engine::Random::Range(0, static_cast<int>(ListPointHit.size()));
    if (!ListPointHit.empty()) anchor.SetPosition(ListPointHit[index]->Position());
    SetHitPointExt(anchor, {BulletTypeOf(*player.gun), index});
    return {anchor.Position(), index == 0 ? OtherHalfOfLimb(part) : ZombiePart::None};
}

void BoneExplodeSlowMotion::SetHitPointExt(SceneObject& anchor, AnimParams first) {
    hitGO = anchor;
    animParams = first;
    ShowWithin(0, anchor.Position());
}

void BoneExplodeSlowMotion::StartUpdateRadius(float seconds) {
    unCutModel->SetActive(true);
    CutModel->SetActive(false);
    updateRadius = true;
    _duration = seconds;
}

void BoneExplodeSlowMotion::OnLateFrame() {
    if (updateRadius) {
        currentTime += engine::Time::UnscaledDelta();
        updateRadius = currentTime < _duration;
        radius = updateRadius ? currentTime / _duration * kGrownBoneRadius : kWholeBoneRadius;
    }
    if (hitGO) ShowWithin(radius, hitGO->Position());
}

void BoneExplodeSlowMotion::ResetMaterial() { ShowWithin(kWholeBoneRadius, {}); }

void BoneExplodeSlowMotion::ShowWithin(float metres, Vec3 ofPoint) {
    for (const auto& renderer : Renderers) {
        if (!renderer) continue;
        renderer->OwnMaterial().Set("_StartPoint", engine::Vec4{ofPoint.x, ofPoint.y, ofPoint.z, 0});
        renderer->OwnMaterial().Set("_Radius", metres);
    }
}

void BoneExplodeSlowMotion::PlaySlowMotion() {
    unCutModel->SetActive(false);
    CutModel->SetActive(true);
    for (const auto& piece : BoneExplodeData) {
        piece.Animator->SetEnabled(true);
        piece.Animator->SetInt("BulletType", animParams.bulletType);
        piece.Animator->SetFloat("AnimType", static_cast<float>(animParams.index));
    }
    // The last animator may need another "AnimType". The one before it says which.
    if (BoneExplodeData.size() < 2) return;
    for (const engine::Vec2 link : BoneExplodeData[BoneExplodeData.size() - 2].LinkToNextAnimator)
        if (engine::ToInt(link.x) == animParams.index)
            BoneExplodeData.back().Animator->SetFloat("AnimType", link.y);
}

void BoneExplodeSlowMotion::SetSpeed(float speed) {
    for (const auto& piece : BoneExplodeData) piece.Animator->SetSpeed(speed);
}

}  // namespace Orvale
