// The player's special abilities, and the blasts of grenades, rockets, barrels and some skills. The other
// skills do their damage in SkillLaunch::Hit, and cards in CardStrikes::Hit. Each blast of this file first
// shows its effect, as the table of `Blast` constants says. Then one of the player's abilities hits all
// enemies whom the blast reaches.

#include "player/player_controller.h"

#include <algorithm>
#include <optional>

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/global_layers_mask.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_controller.h"
#include "guns/rockets/rocket_launcher_bullet_piece.h"
#include "guns/sound_breaker/sound_breaker_bullet.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "player/camera_anim.h"
#include "skills/abilities/control_skill_bullet.h"
#include "skills/abilities/grenades_controller.h"
#include "skills/abilities/sp_ab.h"
#include "skills/abilities/sp_ab_area.h"
#include "skills/abilities/sp_ab_ice.h"
#include "skills/abilities/sp_ab_lightning.h"
#include "terms/quest_type.h"
#include "terms/skill_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

// How a blast is seen, heard and felt.
struct Blast {
    const char* effect = nullptr;
    float volume = 1;  // 0 for a blast whose sound is played elsewhere, or that has none
    // The size of the effect is a tenth of its distance in metres, but within these limits. So a near blast
    // does not fill the view.
    float smallest = 1, largest = 1;
    float shakesWithin = 0;  // metres up to which the camera shakes fully; 0 for a blast that never shakes it
    std::optional<DamageType> popup;  // the skill whose name the HUD shows
};

constexpr Blast kGrenade{.effect = "Effects/FX Explosion Fireball Upward Small Ver 2"};
constexpr Blast kMiniGrenade{
    .effect = PlayerController::strExplosionMiniGrenades, .smallest = 0.75f, .largest = 1.15f};
constexpr Blast kRocket{
    .effect = "Effects/EF_Explosion_RocketLauncher", .volume = 0.25f, .smallest = 0.55f, .shakesWithin = 5};
constexpr Blast kRocketPiece{
    .effect = "Effects/EF_Explosion_RocketLauncherMini", .volume = 0, .smallest = 0.4f};
constexpr Blast kChainSaw{
    .effect = "Effects/EF_Explosion_ChainSawBullet", .volume = 0, .smallest = 0.55f, .shakesWithin = 3};
constexpr Blast kWildLotus{.effect = "Effects/Ef_WildLotus_Explode_01"};
constexpr Blast kDecimator{.effect = "Effects/Ef_Decimator_Explode_01", .popup = DamageType::Decimator};
constexpr Blast kTrapper{.effect = "Effects/EF_TrapperExplode"};
constexpr Blast kFirework{.volume = 0, .popup = DamageType::Firework};
constexpr Blast kVirus{.effect = "Effects/Ef_Virus_Explode_01", .popup = DamageType::Virus};
// PAW is the skill that sends this drone.
constexpr Blast kDrone{.effect = "Effects/EF_Explosion_RocketLauncher", .popup = DamageType::PAW};
constexpr Blast kBomb{};

// Returns the effect, or null if the blast has none. Damage numbers are not shown here: each enemy who is hit
// shows his own.
Ref<SceneObject> ShowBlast(PlayerController& player, const Blast& blast, Vec3 pos) {
    const float distance = Distance(player.Position(), pos);
    if (blast.popup) player.ShowSkillPopup(*blast.popup);
    if (blast.volume > 0)
        SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(EffectID::Grenades_Explose), /*delay=*/0,
                                              blast.volume);
    if (blast.shakesWithin > 0) {
        const float strength = std::min(1.0f, blast.shakesWithin / distance);
        // A strength of 1 shakes the camera for half a second. `vibrato`: swings a second.
        player.gun->CameraShakeOverride(strength, /*time=*/strength * 0.5f, /*vibrato=*/10);
    }
    if (!blast.effect) return nullptr;
    return EffectPoolManager::instance()->SpawnEffAt(
        blast.effect, pos, std::clamp(distance / 10, blast.smallest, blast.largest));
}

// Hits all enemies within the ability's reach. Each blast first writes its damage into the ability's record.
void HitAround(PlayerController& player, SpAb& ability, Vec3 pos, double damage,
               bool powerFirstBullet = false) {
    ability.fireSpABConfig->totalDam = damage;
    player.UseSpAb(ability, pos, powerFirstBullet);
}

// The quests below count all enemies whom a blast has reached, whether they die or not. "Conc" in their names
// means: with a single blast.
int CountReachedBy(const SpAb& ability) { return static_cast<int>(ability.zombiesAffected.size()); }

}  // namespace

// ---- The abilities

void PlayerController::CreateAbilities() {
    // With `actsAs`, an ability has the values of `element`, but its hits count as those of `actsAs`.
    const auto area = [](Skill_Type element, Skill_Type actsAs = Skill_Type::None) {
        auto ability = std::make_unique<SpAbArea>();
        ability->Initialize(element);
        if (actsAs != Skill_Type::None) ability->skilltype = actsAs;
        return ability;
    };
    using enum Skill_Type;
    spAbFire = area(Fire);
    spAbFireRaidboss = area(FireRaidboss);
    spAbFireSpecal = area(FireSpecal);
    spAbFireEnvir = area(FireEnvir);
    spAbFireRocketLauncher = area(FireRocketLauncher, FireMiniGrenade);
    spAbFireRocketLauncherMini = area(FireRocketLauncherMini, FireMiniGrenade);
    spAbWildLotusExplosion = area(WildLotusExplode);
    spAbDecimatorExplosion = area(DecimatorExplode);
    spAbFireworkExpl = area(Firework, FireMiniGrenade);
    spAbSunShine = area(SunShine);
    spAbVirusExplosion = area(VirusExplode);
    spAbDroneExplosion = area(DroneExplode, FireMiniGrenade);
    spAbFireMiniGrenade = area(FireMiniGrenade);
    spAbTrapper = area(Trapper);
    spAbBomb = area(Bomb);
    spAbIce = std::make_unique<SpAbIce>();
    spAbIce->Initialize();
    spAbLight = std::make_unique<SpAbLightning>();
    spAbLight->Initialize();
}

// Ends the cooldowns. Only abilities that the player starts himself have one, so it makes no difference that
// `spAbFireRaidboss` is missing here.
void PlayerController::UpdateAbilities() {
    for (const auto* ability : {&spAbFire, &spAbFireSpecal, &spAbFireMiniGrenade, &spAbFireRocketLauncher,
                                &spAbFireRocketLauncherMini, &spAbWildLotusExplosion, &spAbDecimatorExplosion,
                                &spAbFireworkExpl, &spAbSunShine, &spAbVirusExplosion, &spAbDroneExplosion,
                                &spAbFireEnvir, &spAbIce, &spAbLight, &spAbTrapper, &spAbBomb})
        (*ability)->OnUpdate(Time::Delta());
}

// A damage of 0 means that the player does not have this ability.
bool PlayerController::IsSpAbReady(const SpAb& spAb) const {
    return spAb.fireSpABConfig->totalDam != 0 && spAb.status == SpAbStatus::Ready &&
           spAb.isEnoughMana(_curMP);
}

// The player starts the ability himself. Fire flies as a bullet; ice and lightning strike at once. All other
// abilities hit nobody when they are started in this way.
void PlayerController::UseSpAb(SpAb& spAb) {
    if (spAb.status != SpAbStatus::Ready || !spAb.isEnoughMana(_curMP)) return;
    spAb.status = SpAbStatus::Cooldown;
    if (spAb.skilltype == Skill_Type::Fire)
        SceneObject::Create("SkillBullet")->Add<ControlSkillBullet>()->FireSpAb(spAb, *this);
    else if (spAb.skilltype == Skill_Type::Ice || spAb.skilltype == Skill_Type::Lightning)
        spAb.OnFirstHit(*this);
    SoundManager::instance()->SkillShot(spAb.skilltype);
}

// The battle counts the enemies that one skill kills. Blasts that follow each other within two frames count
// as one skill.
void PlayerController::UseSpAb(SpAb& spAb, Vec3 pos, bool powerFirstBullet) {
    constexpr int kFramesOfOneSkill = 2;
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    // `countFrameCheckSkill` is the frame in which the present skill ends.
    if (Time::Frame() < hud->countFrameCheckSkill) {
        hud->countFrameCheckSkill += kFramesOfOneSkill;
    } else {
        hud->countFrameCheckSkill = Time::Frame() + kFramesOfOneSkill;
        Gameplay::instance()->CountZBDeadAtOneSkill = 0;
    }
    spAb.OnFirstHit(*this, /*hitObject=*/nullptr, pos, powerFirstBullet);
}

// Calls `onFinished` when the ability has hit all enemies in its reach.
void PlayerController::UseSpAbThen(SpAb& spAb, Vec3 pos, void (PlayerController::*onFinished)()) {
    spAb.onfinishedUserSpAb.Remove(this, onFinished);  // or it would be called once for each use so far
    spAb.onfinishedUserSpAb.Add(this, onFinished);
    UseSpAb(spAb, pos, /*powerFirstBullet=*/false);
}

bool PlayerController::UseSpAbCallBack(SpAb& spAb, Vec3 fromPoint, Vec3 toPoint) {
    Vec3 point;
    Ref<FastCollider> struck;
    if (!DUtil::GetFirstColForSkill(Position(), fromPoint, toPoint,
                                    ZombiePoolManager::Instance()->GetActiveFastColliders(), radiusSkill,
                                    point, struck)) {
        // The bullet has met no enemy and no thrown thing, but it may have met the ground.
        const auto ground = Physics::Raycast(fromPoint, toPoint - fromPoint, Distance(fromPoint, toPoint),
                                             GlobalLayersMask::GroundMask);
        if (!ground) return false;
        spAb.ShowImpact(ground->point);
        spAb.OnFirstHit(*this, /*hitObject=*/nullptr, ground->point, /*powerFirstBullet=*/false);
        return true;
    }
    if (const auto part = struck->Get<ZombiePartDetectOnHit>(); part && part->zombieBase()) {
        if (!part->zombieBase()->isDead())  // a dead enemy stops the bullet without a blast
            spAb.OnFirstHit(*this, part->zombieRoot.Get(), point, /*powerFirstBullet=*/false);
    } else if (const auto thrown = struck->Object().GetAbove<OBThrowByZombie>()) {
        DamageType type = DamageType::Normal;
        const double damage = gun->GetDamage(type);  // also sets `type`
        thrown->Behit(toPoint, damage, type, /*target=*/nullptr, /*powerFirstBullet=*/false);
    }
    return true;
}

// ---- Blasts whose damage is in the record of their ability

// In squad raids (RaidBoss), grenades have a damage of their own.
SpAb& PlayerController::GrenadeAbility() const {
    return GameHub::instance()->missiontype() == MissionType::RaidBoss ? *spAbFireRaidboss : *spAbFire;
}

void PlayerController::UseGrenades(Vec3 pos) {
    ShowBlast(*this, kGrenade, pos);
    CameraGrenadesExplose();
    UseFireSpAbForGrenades(pos);
}

void PlayerController::UseFireSpAbForGrenades(Vec3 pos) {
    UseSpAbThen(GrenadeAbility(), pos, &PlayerController::OnfinishedGrenade);
}

void PlayerController::OnfinishedGrenade() {
    if (!IsMain()) return;
    GameHub& system = *GameHub::instance();
    system.questManager->CheckProperty(QuestType::KillZombieConcByGenerades,
                                       CountReachedBy(GrenadeAbility()));
    system.dailyQuestManager->Counter(DailyQuestType::UseGrenade);
    system.dailyQuestManager->Counter(DailyQuestType::KillZombieNoHeadshot, CountReachedBy(GrenadeAbility()));
}

void PlayerController::UseFireEnvirSpAb(Vec3 pos) {
    CameraGrenadesExplose();
    UseSpAbThen(*spAbFireEnvir, pos, &PlayerController::OnfinishedFireEnvir);
}

void PlayerController::OnfinishedFireEnvir() {
    if (!IsRelatingToMain()) return;
    for (const DailyQuestType quest : {DailyQuestType::BurstZombie, DailyQuestType::KillZombieNoHeadshot})
        GameHub::instance()->dailyQuestManager->Counter(quest, CountReachedBy(*spAbFireEnvir));
}

void PlayerController::UseNovaSpAb(Vec3 pos) {
    UseSpAbThen(*spAbIce, pos, &PlayerController::OnfinishedNova);
}

void PlayerController::OnfinishedNova() {
    if (!IsRelatingToMain()) return;
    GameHub& system = *GameHub::instance();
    constexpr int kAnyObject = -1;
    system.questManager->Counter(QuestType::FreezeZombie, kAnyObject, CountReachedBy(*spAbIce));
    system.questManager->CheckProperty(QuestType::FreezeZombieConc, CountReachedBy(*spAbIce));
    system.dailyQuestManager->Counter(DailyQuestType::FreezeZombie, CountReachedBy(*spAbIce));
}

void PlayerController::UseFireSpecial(Vec3 pos) {
    UseSpAbThen(*spAbFireSpecal, pos, &PlayerController::OnfinishedFireSpecial);
}

// Only writes to the log, because no quest counts these blasts.
void PlayerController::OnfinishedFireSpecial() { log::Warning("OnfinishedFireSpecial"); }

void PlayerController::UseMiniGrenades(Vec3 pos, bool freezeBySkin, bool /*powerFirstBullet*/) {
    CameraGrenadesExplose();
    UseFireSpAbForMiniGrenades(pos);
    if (freezeBySkin) UseSpAb(*spAbIce, pos, /*powerFirstBullet=*/false);
    if (!CameraSlowMotion::IsRunning()) return PlayEffectMiniGrenades(pos);
    // The kill camera follows the grenade in slow motion, so the effect waits until the picture shows the
    // hit.
    CameraSlowMotion::instance()->HitCommand.Add([player = Ref(*this), pos] {
        if (player) player->PlayEffectMiniGrenades(pos);
    });
}

void PlayerController::UseFireSpAbForMiniGrenades(Vec3 pos) {
    spAbFireMiniGrenade->GunId = Index(GUNID::MGL);
    UseSpAb(*spAbFireMiniGrenade, pos, /*powerFirstBullet=*/false);
}

void PlayerController::PlayEffectMiniGrenades(Vec3 pos) {
    if (CameraSlowMotion::IsRunning()) pos = CameraSlowMotion::instance()->HitPoint;
    constexpr float kLoudWithin = 7;  // metres
    Blast blast = kMiniGrenade;
    blast.volume = std::min(1.0f, kLoudWithin / Distance(Position(), pos));
    ShowBlast(*this, blast, pos);
}

// ---- Blasts whose damage comes from the caller or from the player's gun

void PlayerController::UseRocketLauncherExplosion(Vec3 pos, double damage, bool freezeBySkin,
                                                  bool powerFirstBullet) {
    ShowBlast(*this, kRocket, pos);
    UseFireSpAbForRocketLauncher(pos, damage, powerFirstBullet);
    gun->ForceRemoveTrapperSkill();  // the gun's next damage is no longer that of the skill Trapper
    if (freezeBySkin) UseSpAb(*spAbIce, pos, /*powerFirstBullet=*/false);
    // Two pieces of the rocket fly on and burst, too, each with a fifth of the damage.
    const FiredShot piece{.damage = damage / 5,
                          .type = DamageType::Normal,
                          .freezeBySkin = freezeBySkin,
                          .powerFirstBullet = powerFirstBullet};
    for (int i = 0; i < 2; ++i)
        FiredItem::Send<RocketLauncherBulletPiece>(*gun,
                                                   Template::Named("Effects/EF_RocketLauncherBulletPiece"),
                                                   pos, piece, /*seconds=*/Random::Range(0.5f, 1.5f));
}

void PlayerController::UseFireSpAbForRocketLauncher(Vec3 pos, double damage, bool powerFirstBullet) {
    spAbFireRocketLauncher->GunId = Index(GUNID::RocketLauncher);
    HitAround(*this, *spAbFireRocketLauncher, pos, damage, powerFirstBullet);
}

void PlayerController::UseRocketLauncherExplosionMini(Vec3 pos, double damage, bool freezeBySkin,
                                                      bool powerFirstBullet) {
    ShowBlast(*this, kRocketPiece, pos);
    UseFireSpAbForRocketLauncherMini(pos, damage, powerFirstBullet);
    if (freezeBySkin) UseSpAb(*spAbIce, pos, /*powerFirstBullet=*/false);
}

void PlayerController::UseFireSpAbForRocketLauncherMini(Vec3 pos, double damage, bool powerFirstBullet) {
    spAbFireRocketLauncherMini->GunId = Index(GUNID::RocketLauncher);
    HitAround(*this, *spAbFireRocketLauncherMini, pos, damage, powerFirstBullet);
}

void PlayerController::UseChainSawExplosionMini(Vec3 pos, double damage, bool freezeBySkin) {
    ShowBlast(*this, kChainSaw, pos);
    SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(EffectID::Grenades_Explose), /*delay=*/0,
                                               /*volume=*/0.5f, /*addPitch=*/0, pos);
    UseFireSpAbForChainSaw(pos, damage);
    if (freezeBySkin) UseSpAb(*spAbIce, pos, /*powerFirstBullet=*/false);
}

void PlayerController::UseFireSpAbForChainSaw(Vec3 pos, double damage) {
    log::Info(Format("UseFireSpAbForChainSaw mini {0}", damage));
    // The chain saw has no ability of its own, so it uses that of a rocket's pieces.
    HitAround(*this, *spAbFireRocketLauncherMini, pos, damage);
}

void PlayerController::UseSoundBreakerBullet(Vec3 /*frompoint*/, Vec3 forward, bool freezeBySkin) {
    FiredItem::Send<SoundBreakerBullet>(*gun, Template::Named("Guns/SoundBreaker/SoundBreaker_Bullet"),
                                        gun->OBFire().Position(), FiredShot::Roll(*gun, freezeBySkin),
                                        forward);
}

double PlayerController::RollGunDamage() {
    DamageType type = DamageType::Normal;  // GetDamage sets the type, but blasts ignore it
    return gun->GetDamage(type);
}

// `multiSize` is a factor for the size of the effect.
void PlayerController::UseWildLotusExplosion(Vec3 pos, float multiSize) {
    if (const auto effect = ShowBlast(*this, kWildLotus, pos)) effect->SetLocalScale(Vec3::One() * multiSize);
    UseFireSpAbForWildLotusExplosion(pos, RollGunDamage() * gun->wildLotusExplodeDamageRate);
}

void PlayerController::UseFireSpAbForWildLotusExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbWildLotusExplosion, pos, damage);
}

void PlayerController::UseDecimatorExplosion(ZombieBase& zombieBase) {
    const Vec3 pos = zombieBase.Position();
    ShowBlast(*this, kDecimator, pos);
    UseFireSpAbForDecimatoroExplosion(pos, RollGunDamage() * gun->decimatorDamageRate);
}

void PlayerController::UseFireSpAbForDecimatoroExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbDecimatorExplosion, pos, damage);
}

void PlayerController::UseTrapperExplosion(ZombieBase* /*zombieBase*/, Vec3 pos, double dmg) {
    ShowBlast(*this, kTrapper, pos);
    UseFireSpAbForTrapperExplosion(pos, dmg);
}

void PlayerController::UseFireSpAbForTrapperExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbTrapper, pos, damage);
}

void PlayerController::UseFireworkExplosion(double dmg, Vec3 pos) {
    ShowBlast(*this, kFirework, pos);
    FireworkExplosion(pos, dmg);
}

void PlayerController::FireworkExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbFireworkExpl, pos, damage);
}

void PlayerController::UseVirusExplosion(Vec3 pos) {
    ShowBlast(*this, kVirus, pos);
    double damage = RollGunDamage();
    damage *= gun->VirusDmg();  // a random factor
    UseSpAbForVirusExplosion(pos, damage);
}

void PlayerController::UseSpAbForVirusExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbVirusExplosion, pos, damage);
}

void PlayerController::UseDroneExplosion(Vec3 pos, double damage, DamageType /*damageType*/) {
    ShowBlast(*this, kDrone, pos);
    UseFireSpAbForDroneExplosion(pos, damage);
}

void PlayerController::UseFireSpAbForDroneExplosion(Vec3 pos, double damage) {
    HitAround(*this, *spAbDroneExplosion, pos, damage);
}

void PlayerController::UseFireSpAbForBombExplosion(Vec3 pos, double damage) {
    ShowBlast(*this, kBomb, pos);
    HitAround(*this, *spAbBomb, pos, damage);
}

void PlayerController::UseSpAbForSunShine(Vec3 pos, double damage, std::uint8_t stune_time) {
    spAbSunShine->fireSpABConfig->timeAlive = stune_time;  // seconds for which the enemies are stunned
    HitAround(*this, *spAbSunShine, pos, damage);
}

void PlayerController::ShowSkillPopup(DamageType skill) const {
    if (const auto hud = MainUIEvent::Current(); hud && IsRelatingToMain())
        hud->ShotPopupByDamageType(skill, ePopup::None);
}

// ---- The hand grenade. Only holograms could throw it, but nothing in the game makes them do so.

void PlayerController::OnThrowingGrenades() {
    if (isHologram && hologramOwner && Object().IsActive())
        DoGrenadeExplode(grenadesPos ? *grenadesPos : Object());
}

void PlayerController::DoGrenadeExplode(const SceneObject& target) {
    constexpr float kThrowSpeed = 20;  // metres a second
    const auto grenade =
        Template::Named("Prefab/Consumable/Grenade")->Clone(target.Position(), target.Turn());
    grenade->Get<GrenadesController>()->ThrowGrenades(*this, grenade->Forward() * kThrowSpeed);
}

void PlayerController::CameraGrenadesExplose() {
    if (cameraAnim) cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::GrenadesExplosion);
}

}  // namespace Orvale
