#include <algorithm>

#include "battle/skill_rolls.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/events/zombie_events.h"
#include "game/game_hub.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"

// What hurts the Ripper bosses: hits on living eyes, and a share for each of them of what hits him anywhere.
// His stones can be shot off, until he throws them.
namespace Orvale {

using engine::Random, engine::Vec3;

DESCRIBE(StoneControl, gameObject, trailFx, view, flyingStone, explosionFx)

// ---- Stones

void StoneControl::Init(double health) {
    isStoneFlying = false;
    hp = health;
    view->SetActive(true);
    for (const auto& effect : {flyingStone, trailFx, explosionFx}) effect->SetActive(false);
}

Vec3 StoneControl::Detach() {
    view->SetActive(false);
    trailFx->SetActive(false);
    EffectPoolManager::instance()->HideHPBarZB(*gameObject, false);
    return gameObject->Position();
}

void StoneControl::Shot() {
    hp = 0;
    isStoneFlying = true;
    flyingStone->SetActive(true);
    flyingStone->SetPlace(Detach(), Random::Rotation());
    rotateAxis = Random::OnUnitSphere();
}

StoneControl* ManyEyedRipper::StoneOf(ZombiePart part) {
    const auto found =
        std::ranges::find_if(stoneTFs, [part](const auto& stone) { return stone.Part()->part == part; });
    return found == stoneTFs.end() ? nullptr : &*found;
}

bool ManyEyedRipper::HasStone() const {
    return std::ranges::any_of(stoneTFs, [](const StoneControl& stone) { return !stone.IsDead(); });
}

void ManyEyedRipper::ShotFirstStone() {
    PlaySound(rageSound);
    ShotStone(ZombiePart::Enviroment);
}

void ManyEyedRipper::ShotStone(ZombiePart part) {
    if (StoneControl* const stone = StoneOf(part); !stone->IsDead() && !isDead()) stone->Shot();
}

// It finds the player wherever he goes.
void ManyEyedRipper::UpdateStone(StoneControl& stone, float step) {
    constexpr float kSpeed = 50;  // metres a second
    constexpr float kSpin = 720;  // degrees a second
    if (!stone.isStoneFlying) return;
    const Vec3 aim = GetLaserAimPos(), way = (aim - stone.flyingStone->Position()).Normalized();
    const Vec3 next = stone.flyingStone->Position() + way * (kSpeed * step);
    stone.flyingStone->SetPlace(
        next, engine::Rotation::AngleAxis(kSpin * step, stone.rotateAxis) * stone.flyingStone->Turn());
    if (Dot(way, next - aim) <= 0) return;
    stone.isStoneFlying = false;
    stone.flyingStone->SetActive(false);
    PlaySound(stone.Part()->part == ZombiePart::Enviroment ? stone1OnPlayerSound : stone2OnPlayerSound);
    const PlayerRef& player = GameHub::instance()->player;
    player->BeHit(2 * damage, ZOMBIE_TYPE(), this);
    player->CameraGrenadesExplose();
}

// False once it is shot off.
bool ManyEyedRipper::HitStone(StoneControl& stone, double dmg) {
    EffectPoolManager& bars = *EffectPoolManager::instance();
    stone.hp -= dmg;
    PlaySound(stoneBehitSound, Random::Range(0.75f, 1.5f));
    if (stone.IsDead()) {
        stone.explosionFx->SetPosition(stone.Detach() + Vec3::Up() * 0.1f);
        stone.explosionFx->SetActive(true);
        PlaySound(wpExlosionSound);
        return false;
    }
    bars.HideHPBarZB(*stone.gameObject, false);
    bars.ShowHPBarZB(*stone.gameObject, static_cast<float>(stone.hp / StoneMaxHp()), ShowHPType::Shield);
    return true;
}

void ManyEyedRipper::ShowOnlyBarOf(ObjectRef& shown, const ObjectRef& next) {
    if (!next) return;
    if (shown && shown != next) EffectPoolManager::instance()->HideHPBarZB(*shown, false);
    shown = next;
}

engine::TemplateRef ManyEyedRipper::HitFxOf(ZombiePart part) {
    const StoneControl* const stone = StoneOf(part);
    return !stone ? ZombieRipperBase::HitFxOf(part) : stone->IsDead() ? engine::TemplateRef() : stoneBehitFx;
}

// ---- Where a hit goes

bool ManyEyedRipper::HitIfStone(ZombiePart part, double dmg) {
    StoneControl* const stone = StoneOf(part);
    if (!stone) return false;
    if (!stone->IsDead() && dmg > 0)
        ShowOnlyBarOf(curHpStoneObj, HitStone(*stone, dmg) ? stone->gameObject : nullptr);
    return true;
}

bool ManyEyedRipper::CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) {
    if (HitIfStone(part, dmg)) return false;
    const EyeControl* const eye = EyeOf(GetHitType(part, hitPos, ZombieState::Attack));
    return eye && !eye->IsDead();
}

bool ManyEyedRipper::IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3 toPoint) {
    const StoneControl* const stone = StoneOf(part.part);
    return stone ? stone->IsDead() : !CanCauseDamageOn(part.part, toPoint, 0);
}

void ManyEyedRipper::BeHit(PartHit hit) {
    if (isDead() || isImmune() || !IsActing() ||
        (hit.gunDmg && hit.player && hit.player->IsActiveSkillExplosiveTouch()))
        return;
    // Blades and blasts strike the whole of him.
    if (!hit.gunDmg || !hit.zombiePartDetectOnHit || !DUtil::IsNormalDamageType(hit.damageType))
        return BeHitSkill({.player = hit.player,
                           .damage = hit.isForcedDead ? totalHP : hit.damage,
                           .pointHit = hit.pointHit,
                           .dir = hit.dir,
                           .skillType = Skill_Type::Fire,
                           .specialMissionType = hit.specialMissionType});
    ReceivedDmg = 0;
    if (!CanCauseDamageOn(hit.beHitPart, hit.pointHit, hit.damage)) return;
    LastDamageDealer = hit.lastDamDealer;
    LastShotPlayer = hit.player;
    ReceivedDmg = hit.damage = GetMortisHitDamage(hit.player, hit.damage);
    OnBeHit(hit.beHitPart, hit.pointHit, hit.damage);
    if (!isDead()) {
        CalculatePlayerDamOnZombie(hit.damage);
        BulletHitZombie(hit);  // hurts him once more
    }
    if (isDead()) {
        Dead(hit.beHitPart, AnimSkill::None, AnimStrength::Normal);
        if (hit.player && hit.player->gun->HasDecimatorEffect()) DecimatorEffect();
        VirusEffect();
    }
    CheckZbBehit({hit.player, this, hit.damage, hit.beHitPart, hit.pointHit, hit.dir, hit.damageType, false,
                  false, true},
                 hit.lastDamDealer);
    saveOldHPBulletHit = CurTotalHP();
}

void ManyEyedRipper::BeHitSkill(SkillHit hit) {
    if (isDead() || isImmune() || !IsActing()) return;
    const bool isGrenade = DUtil::IsGrenade(hit.skillType);
    CheckShowDamageInfo(hit);
    if (!FindTargetOf(hit) || !IsHurtBy(hit)) return;
    LastShotPlayer = hit.player;
    const HealthLoss loss(*this);
    hit.damage = GetMortisSkillDamage(hit.player, hit.damage, hit.skillType);
    CalculatePlayerDamOnZombie(hit.damage);
    OnBeHit(hit.part, hit.pointHit, hit.damage);
    SkillHit shown = hit;
    shown.damage = loss.Of(hit.damage);
    ShowDmgInfo(shown);
    if (isDead())
        DieOf(hit);
    else if (hit.gunDmg)
        StartEffects(hit);
    CheckZbBehit({hit.player, this, hit.damage, hit.part, hit.pointHit, hit.dir, hit.damageType, isGrenade,
                  false, hit.gunDmg},
                 nullptr);
    if (hit.powerFirstBullet && hit.player) hit.player->cardEquipment->TriggerPowerFirstBullet(this);
}

bool ManyEyedRipper::FindTargetOf(SkillHit& hit) {
    if (hit.part == ZombiePart::None) {
        if (!hit.gunDmg || DUtil::IsGrenade(hit.skillType)) {
            SpreadOverEyes(hit);
            return false;
        }
        if (const auto aimed = GetGunHitInfo(hit.pointHit, hit.dir)) {
            hit.part = aimed->part->part;
            hit.pointHit = aimed->point;
        }
    } else if (!hit.gunDmg) {
        const auto eye = std::ranges::find_if(
            eyes, [&](const EyeControl& one) { return !one.IsDead() && one.Part->part == hit.part; });
        if (eye == eyes.end()) return false;
        hit.pointHit = eye->Part->Position();
    }
    return true;
}

void ManyEyedRipper::SpreadOverEyes(const SkillHit& hit) {
    SkillHit share = hit;
    share.damage /= std::max(GetAliveEyes(), 1);
    share.skillType = Skill_Type::None;
    share.damageType = DamageType::Normal;
    share.gunDmg = false;
    share.arrow = nullptr;
    for (EyeControl& eye : eyes) {
        if (eye.IsDead()) continue;
        share.part = eye.Part->part;
        BeHitSkill(share);
    }
    if (!isDead()) StartEffects(hit);
}

// They are of the whole body.
void ManyEyedRipper::StartEffects(SkillHit hit) {
    hit.part = ZombiePart::None;
    ApplySpecialEffect(hit);
}

void ManyEyedRipper::DieOf(const SkillHit& hit) {
    if ((hit.flame || hit.shockWave) && hit.player && hit.player->gun->isToxicEffect())
        ToxicEffect(hit.player, hit.damage);
    Dead(hit.blaster ? hit.part : ZombiePart::None, hit.skill, AnimStrength::Normal, hit.skillType);
    if (!hit.player) return;
    if (hit.skillType != Skill_Type::DecimatorExplode && hit.player->gun->HasDecimatorEffect())
        DecimatorEffect();
    if (hit.skillType != Skill_Type::VirusExplode) VirusEffect();
    if (hit.blaster) hit.player->gun->BlasterKillZb(hit.blaster);
}

void ManyEyedRipper::HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) {
    const std::vector<ZombiePart> all{ZombiePart::None};  // an equal share for each eye
    for (const ZombiePart part : parts.empty() ? all : std::vector(parts))
        BeHitSkill({.player = GameHub::instance()->player,
                    .part = part,
                    .damage = dmg,
                    .pointHit = Position(),
                    .dir = Vec3::Up()});
}

// ---- What guns may aim at

std::vector<ManyEyedRipper::PartRef> ManyEyedRipper::AimableParts() const {
    std::vector<PartRef> parts;
    for (const EyeControl& eye : eyes)
        if (!eye.IsDead()) parts.push_back(eye.Part);
    for (const StoneControl& stone : stoneTFs)
        if (!stone.IsDead()) parts.push_back(stone.Part());
    return parts;
}

bool ManyEyedRipper::CheckAimablePart(const ZombiePartDetectOnHit& part) {
    using enum ZombiePart;
    return IsOneOf(part.part, {Head, Stone, Enviroment, Hat, Special, RipperBossBud_LU, RipperBossBud_LD,
                               RipperBossBud_RU, RipperBossBud_RD});
}

bool ManyEyedRipper::CheckAimableParts(std::vector<ColliderRef>& colliders) {
    for (const PartRef& part : AimableParts()) colliders.push_back(part->fastCollider);
    return true;
}

// One of his eyes and stones, or the next one that is still there; sometimes none.
ManyEyedRipper::PartRef ManyEyedRipper::GetRandomHitPart(float) {
    int left = Random::Range(0, 8);
    if (left == 0 || isDeadAlready) return nullptr;
    for (const EyeControl& eye : eyes)
        if (--left <= 0 && !eye.IsDead()) return eye.Part;
    for (const StoneControl& stone : stoneTFs)
        if (--left <= 0 && !stone.IsDead()) return stone.Part();
    return nullptr;
}

// One that charges, or else any that lives.
ManyEyedRipper::PartRef ManyEyedRipper::OpenPart() const {
    PartRef open;
    for (const EyeControl& eye : eyes)
        if (!eye.IsDead() && (!open || _weakpoints.at(eye.Part->part)->IsActive())) open = eye.Part;
    return open;
}

std::optional<ManyEyedRipper::Aimed> ManyEyedRipper::Nearest(const std::function<Vec3(Vec3)>& on,
                                                             float distCheck) const {
    std::optional<Aimed> nearest;
    float best = distCheck;
    for (const PartRef& part : AimableParts()) {
        const float distance = Distance(on(part->Position()), part->Position());
        if (distance >= best) continue;
        best = distance;
        nearest = {part, part->Position()};
    }
    return nearest;
}

std::optional<ManyEyedRipper::Aimed> ManyEyedRipper::GetGunHitInfo(const GunController& gun) const {
    const engine::SceneObject& eye = gun.playerController->mainCamera->Object();
    return Nearest(
        [&](Vec3 point) {
            return eye.Position() + eye.Forward() * Dot(point - eye.Position(), eye.Forward());
        },
        0.75f);
}

std::optional<ManyEyedRipper::Aimed> ManyEyedRipper::GetGunHitInfo(Vec3 point, float distCheck) const {
    return Nearest([point](Vec3) { return point; }, distCheck);
}

std::optional<ManyEyedRipper::Aimed> ManyEyedRipper::GetGunHitInfo(Vec3 point, Vec3 direction) const {
    const float radius = GameHub::instance()->player->autoAimManager->gunConfigCur()->radiusCast;
    Vec3 met;
    for (const PartRef& part : AimableParts())
        if (part->fastCollider->IsCylindricalIntersect(point, point + direction, radius, met))
            return Aimed{part, met};
    return {};
}

}  // namespace Orvale
