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

// What hurts the Ripper bosses. All their health is in their eyes: a bullet has to hit an eye, and the damage
// of blasts, fire and most skills is shared out among all living eyes. Shots can also break the stones that
// they carry, but a lost stone takes none of their health.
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
    EffectPoolManager::instance()->HideHPBarZB(*gameObject, /*force=*/false);
    return gameObject->Position();
}

// Throws the stone. UpdateStone then moves the flying copy.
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
    StoneControl* const stone = StoneOf(part);
    if (!stone->IsDead() && !isDead()) stone->Shot();
}

// A thrown stone follows the player's movements, so it always hits him.
void ManyEyedRipper::UpdateStone(StoneControl& stone, float step) {
    constexpr float kSpeed = 50;  // metres a second
    constexpr float kSpin = 720;  // degrees a second
    if (!stone.isStoneFlying) return;
    const Vec3 aim = GetLaserAimPos();  // the player's eyes
    const Vec3 direction = (aim - stone.flyingStone->Position()).Normalized();
    const Vec3 next = stone.flyingStone->Position() + direction * (kSpeed * step);
    stone.flyingStone->SetPlace(
        next, engine::Rotation::AngleAxis(kSpin * step, stone.rotateAxis) * stone.flyingStone->Turn());
    const bool hasReachedPlayer = Dot(direction, next - aim) > 0;
    if (!hasReachedPlayer) return;
    stone.isStoneFlying = false;
    stone.flyingStone->SetActive(false);
    PlaySound(stone.Part()->part == ZombiePart::Enviroment ? stone1OnPlayerSound : stone2OnPlayerSound);
    const PlayerRef& player = GameHub::instance()->player;
    constexpr double kTimesDamage = 2;
    player->BeHit(kTimesDamage * damage, ZOMBIE_TYPE(), this);
    player->CameraGrenadesExplose();
}

// Returns whether the stone is still there.
bool ManyEyedRipper::HitStone(StoneControl& stone, double dmg) {
    EffectPoolManager& bars = *EffectPoolManager::instance();
    stone.hp -= dmg;
    PlaySound(stoneBehitSound, /*pitch=*/Random::Range(0.75f, 1.5f));
    if (stone.IsDead()) {
        constexpr float kAbove = 0.1f;  // metres
        stone.explosionFx->SetPosition(stone.Detach() + Vec3::Up() * kAbove);
        stone.explosionFx->SetActive(true);
        PlaySound(wpExlosionSound);
        return false;
    }
    bars.HideHPBarZB(*stone.gameObject, /*force=*/false);
    bars.ShowHPBarZB(*stone.gameObject, static_cast<float>(stone.hp / StoneMaxHp()), ShowHPType::Shield);
    return true;
}

// `shown` is the object whose health bar is visible. When `next` gets a bar, the old one is hidden.
void ManyEyedRipper::ShowOnlyBarOf(ObjectRef& shown, const ObjectRef& next) {
    if (!next) return;
    if (shown && shown != next) EffectPoolManager::instance()->HideHPBarZB(*shown, /*force=*/false);
    shown = next;
}

engine::TemplateRef ManyEyedRipper::HitFxOf(ZombiePart part) {
    const StoneControl* const stone = StoneOf(part);
    if (!stone) return ZombieRipperBase::HitFxOf(part);
    return stone->IsDead() ? engine::TemplateRef() : stoneBehitFx;
}

// ---- Where a hit goes

bool ManyEyedRipper::HitIfStone(ZombiePart part, double dmg) {
    StoneControl* const stone = StoneOf(part);
    if (!stone) return false;
    if (stone->IsDead() || dmg <= 0) return true;
    const bool isStillThere = HitStone(*stone, dmg);
    ShowOnlyBarOf(curHpStoneObj, isStillThere ? stone->gameObject : nullptr);
    return true;
}

// Also hurts a stone, if the part is one; see the header.
bool ManyEyedRipper::CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) {
    if (HitIfStone(part, dmg)) return false;
    // With Attack, GetHitType tells the eyes apart, whatever he does now.
    const EyeControl* const eye = EyeOf(GetHitType(part, hitPos, ZombieState::Attack));
    return eye && !eye->IsDead();
}

bool ManyEyedRipper::IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3 toPoint) {
    const StoneControl* const stone = StoneOf(part.part);
    return stone ? stone->IsDead() : !CanCauseDamageOn(part.part, toPoint, /*dmg=*/0);
}

void ManyEyedRipper::BeHit(PartHit hit) {
    if (isDead() || isImmune() || !IsActing()) return;
    // While the skill ExplosiveTouch moves the player's view from enemy to enemy, his bullets don't hurt this
    // boss.
    const bool isTouchSkillActive = hit.gunDmg && hit.player && hit.player->IsActiveSkillExplosiveTouch();
    if (isTouchSkillActive) return;
    // Blades and blasts hit no single eye. BeHitSkill shares their damage out among all eyes, as for a
    // grenade (Skill_Type::Fire).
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
    hit.damage = GetMortisHitDamage(hit.player, hit.damage);  // a gun skill that hurts frozen enemies more
    ReceivedDmg = hit.damage;
    OnBeHit(hit.beHitPart, hit.pointHit, hit.damage);
    if (!isDead()) {
        CalculatePlayerDamOnZombie(hit.damage);
        BulletHitZombie(hit);  // calls OnBeHit again, so a bullet does its damage twice; this is intended
    }
    if (isDead()) {
        Dead(hit.beHitPart, AnimSkill::None, AnimStrength::Normal);
        // Two skills of guns that start when an enemy dies.
        if (hit.player && hit.player->gun->HasDecimatorEffect()) DecimatorEffect();
        VirusEffect();
    }
    CheckZbBehit({hit.player, this, hit.damage, hit.beHitPart, hit.pointHit, hit.dir, hit.damageType,
                  /*isGrenade=*/false, /*fromSpab=*/false, /*fromGun=*/true},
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
    shown.damage = loss.Of(hit.damage);  // the number on the screen is the health that he has really lost
    ShowDmgInfo(shown);
    if (isDead())
        DieOf(hit);
    else if (hit.gunDmg)
        StartEffects(hit);
    CheckZbBehit({hit.player, this, hit.damage, hit.part, hit.pointHit, hit.dir, hit.damageType, isGrenade,
                  /*fromSpab=*/false, /*fromGun=*/hit.gunDmg},
                 /*lastDamDealer=*/nullptr);
    if (hit.powerFirstBullet && hit.player) hit.player->cardEquipment->TriggerPowerFirstBullet(this);
}

// - A shot of a gun that has met a part of him keeps this part. Any other shot of a gun hits the first eye or
//   stone on its way, if there is one.
// - Grenades and skills that have met no part hurt all eyes. SpreadOverEyes does this at once.
// - A skill that has met a part hurts him only if this part is a living eye.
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
            eyes, [&](const EyeControl& each) { return !each.IsDead() && each.Part->part == hit.part; });
        if (eye == eyes.end()) return false;
        hit.pointHit = eye->Part->Position();
    }
    return true;
}

// Each living eye takes the same share of the damage. The shares start no effects such as fire or ice:
// the whole hit starts them once.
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

// Effects such as fire or ice always cover his whole body, whichever part was hit.
void ManyEyedRipper::StartEffects(SkillHit hit) {
    hit.part = ZombiePart::None;
    ApplySpecialEffect(hit);
}

// Some skills of guns start when an enemy dies. If such a skill has killed him, it must not start again.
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
    // With the part None each eye takes an equal share of the damage.
    const std::vector<ZombiePart> wholeBody{ZombiePart::None};
    for (const ZombiePart part : parts.empty() ? wholeBody : std::vector(parts))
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

// Whether the part belongs to an eye or a stone, even to one that is gone.
bool ManyEyedRipper::CheckAimablePart(const ZombiePartDetectOnHit& part) {
    using enum ZombiePart;
    return IsOneOf(part.part, {Head, Stone, Enviroment, Hat, Special, RipperBossBud_LU, RipperBossBud_LD,
                               RipperBossBud_RU, RipperBossBud_RD});
}

bool ManyEyedRipper::CheckAimableParts(std::vector<ColliderRef>& colliders) {
    for (const PartRef& part : AimableParts()) colliders.push_back(part->fastCollider);
    return true;
}

// Chooses an eye or a stone at random, for shots that aim by themselves. If this eye or stone is gone, the
// next one that is still there is taken. One time in eight there is no target. The chance of the head is
// ignored.
ManyEyedRipper::PartRef ManyEyedRipper::GetRandomHitPart(float) {
    int place = Random::Range(0, 8);  // counts eyes and then stones, from 1; 0 for no target
    if (place == 0 || isDeadAlready) return nullptr;
    for (const EyeControl& eye : eyes) {
        --place;
        if (place <= 0 && !eye.IsDead()) return eye.Part;
    }
    for (const StoneControl& stone : stoneTFs) {
        --place;
        if (place <= 0 && !stone.IsDead()) return stone.Part();
    }
    return nullptr;
}

// An eye that charges, because only such an eye can be put out. If no eye charges, any living eye.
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
    constexpr float kFarthest = 0.75f;  // metres from the line of the player's view
    const engine::SceneObject& camera = gun.playerController->mainCamera->Object();
    const auto onLineOfView = [&](Vec3 point) {
        return camera.Position() + camera.Forward() * Dot(point - camera.Position(), camera.Forward());
    };
    return Nearest(onLineOfView, kFarthest);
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
