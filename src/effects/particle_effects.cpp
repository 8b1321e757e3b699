#include "effects/particle_effects.h"

#include "engine/physics/collider.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

using engine::SceneObject, engine::Vec3;

DESCRIBE(ParticleEffects, effBulletTrail, effBulletTrailDrone, effBulletHitWall, effBulletHitWall_Far,
         effBulletHitWall_Metal_Far, effBulletHitWall_01, effBulletHitWall_02, effBulletHitGround_01,
         effBulletHitGround_02, effBulletHitLeaf, effBulletHitWater, effBulletHitWood, effBulletHitSand,
         effBulletHitShield, effBeShot_01, effBeShot_02, effBeShot_Pumpkin_01, vulcanZbBehit,
         effBulletHitZombieProtected, effBulletHitEquipmentProtected, effLaserHit, effLaserHitBig,
         effBossTrollAttack, effBossTrollPowAttack, effTrollHowl, effZombieServantDead, effBommerExplode,
         effzombieexplosion, effzombieexplosion_green, effParasite_Activated, effParasiteBurst_green,
         effParasiteBurst_red)

namespace {

engine::Ref<ParticleEffects> liveEffects;  // becomes absent when its scene ends

bool IsBloodRed() {
    return !ServerConfigManager::instance()->IsAlienBlood && GameHub::instance()->userData->isRedBlood;
}

void FireAt(EnvHitEff& effect, Vec3 point) {
    ParticleEffects::PrepareEffect(effect, point, /*from=*/nullptr);
    effect.Emit();
}

Vec3 SizeInWorld(const engine::Collider& collider) {
    Vec3 low = Vec3::One() * engine::kInfinity, high = -low;
    for (const Vec3& corner : collider.Triangles()) {
        low = Min(low, corner);
        high = Max(high, corner);
    }
    return Max(high - low, {});  // 0 for a collider without triangles
}

}  // namespace

const engine::Ref<ParticleEffects>& ParticleEffects::instance() {
    if (!liveEffects) liveEffects = engine::FindFirst<ParticleEffects>();
    return liveEffects;
}

void ParticleEffects::OnCreate() {
    if (liveEffects && liveEffects.Get() != this) return Object().Destroy();
    liveEffects = this;
}

const ParticleEffects::Slot& ParticleEffects::EffZombieExplosion() const {
    return IsBloodRed() ? effzombieexplosion : effzombieexplosion_green;
}
const ParticleEffects::Slot& ParticleEffects::EffParasiteBurst() const {
    return IsBloodRed() ? effParasiteBurst_red : effParasiteBurst_green;
}

void ParticleEffects::ZombieServantDead(Vec3 pos) { FireAt(*effZombieServantDead, pos); }
// The next three functions ignore the object that was hit, so the effects don't move together with it.
void ParticleEffects::HitProtectedEquipment(SceneObject*, Vec3 pointHit) {
    FireAt(*effBulletHitEquipmentProtected, pointHit);
}
void ParticleEffects::HitProtectedZombie(SceneObject*, Vec3 pointHit) {
    FireAt(*effBulletHitZombieProtected, pointHit);
}
void ParticleEffects::HitProtectedZombie(SceneObject*, Vec3 pointHit, float startSize) {
    PrepareEffect(*effBulletHitZombieProtected, pointHit, startSize, /*from=*/nullptr);
    effBulletHitZombieProtected->Emit();
}
void ParticleEffects::BossTrollAttack(Vec3 pointHit) { FireAt(*effBossTrollAttack, pointHit); }
void ParticleEffects::BossTrollPowAttack(Vec3 pointHit) { FireAt(*effBossTrollPowAttack, pointHit); }

void ParticleEffects::DoExplode(const Slot& ef, Vec3 position) {
    if (!ef) return;
    ef->SetPosition(position);
    ef->Play();
}

void ParticleEffects::ResetEnvHitEff() {
    for (const Slot& slot : {effBulletHitWall_Metal_Far, effBulletHitGround_01})
        if (slot) slot->Object().SetParent(&Object());
}

void ParticleEffects::PrepareEffect(EnvHitEff& eff, Vec3 pointHit, SceneObject* from) {
    eff.SetPosition(pointHit);
    eff.Object().SetLocalScale(Vec3::One());
    if (from) eff.Object().LookAt(from->Position());
}

void ParticleEffects::PrepareEffect(EnvHitEff& eff, Vec3 pointHit, float startSize, SceneObject* from) {
    PrepareEffect(eff, pointHit, from);
    eff.SetSizeEff(startSize);
}

void ParticleEffects::PrepareEffect(SceneObject& transform, const engine::Collider* boxCollider,
                                    SceneObject* eff, Vec3 pointHit, bool needDirection,
                                    const engine::Rotation& rotation, bool lookAtPlayer) {
    if (!eff) return;
    eff->SetParent(&transform);
    eff->SetPosition(pointHit);
    if (needDirection && boxCollider) {
        const Vec3 size = SizeInWorld(*boxCollider);
        DirectionEff(*eff, eff->LocalPosition(), size.x, size.y, size.z, "z");
    }
    if (lookAtPlayer) eff->SetTurn(rotation);
    eff->SetLocalScale(Vec3::One());
}

void ParticleEffects::PrepareEffect(SceneObject& transform, SceneObject* eff, Vec3 pointHit, Vec3 normal) {
    if (!eff) return;
    eff->SetParent(&transform);
    eff->SetPlace(pointHit, engine::Rotation::Look(normal));
    eff->SetLocalScale(Vec3::One());
}

void ParticleEffects::DirectionEff(SceneObject& transform, Vec3 myPos, float xSize, float ySize, float zSize,
                                   std::string_view dirEff) {
    const std::pair<std::string_view, float> gaps[] = {
        {"x", myPos.x - xSize / 2},  {"-x", myPos.x + xSize / 2}, {"y", myPos.y - ySize / 2},
        {"-y", myPos.y + ySize / 2}, {"z", myPos.z - zSize / 2},  {"-z", myPos.z + zSize / 2}};
    // The side on which the point lies. On an edge between two sides, this is the later one in `gaps`.
    std::string_view face;
    for (const auto& [name, gap] : gaps)
        if (CompareFloat(gap, 0)) face = name;
    transform.SetLocalAngles(GetTran(dirEff, face));
}

bool ParticleEffects::CompareFloat(float a, float b) { return engine::ToInt((a - b) * 1000) == 0; }

// The turn goes about the axis that neither side names: by 90 degrees, or by 270 degrees if one of the sides
// has a minus sign. About the x axis, it goes the other way round. Sides with the same letter give no turn,
// not even the opposite sides "z" and "-z".
Vec3 ParticleEffects::GetTran(std::string_view from, std::string_view to) {
    const bool isSameAxis = to.find(from) != to.npos || from.find(to) != from.npos;
    if (isSameAxis) return {};
    const std::string both = std::string(from).append(to);
    const auto lacks = [&](char sign) { return both.find(sign) == both.npos ? 1.0f : 0.0f; };
    return Vec3{-lacks('x'), lacks('y'), lacks('z')} * (lacks('-') > 0 ? 90 : 270);
}

}  // namespace Orvale
