#include "skills/frame/launch_table.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/companions/baby_pumpkin.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

namespace Places {
namespace {

using enum ZombieModel;  // the kinds of enemies, such as Queen and Rocky

const Vec3 kUp = Vec3::Up();

constexpr float kEyesToFeet = 1.7f;  // metres; a player's position is at his eyes
// Ground on which somebody can stand is looked for from this many metres above the target, within this
// radius.
constexpr float kSearchAbove = 2, kSearchRadius = 10;

bool TargetIs(const SkillLaunch& launch, std::initializer_list<ZombieModel> models) {
    return IsOneOf(launch.target->GetZombieType(), models);
}
bool IsHuge(const SkillLaunch& launch) { return launch.target->traits->isHuge; }
bool IsRocky(const SkillLaunch& launch) { return TargetIs(launch, {Rocky, RockyRaidboss, Rocky2022}); }
bool HangsHigh(const SkillLaunch& launch) { return launch.target->traits->hangsHigh; }

// From the player to the target, without the difference in height.
Vec3 TowardsTarget(const SkillLaunch& launch) {
    return (launch.target->Position() - launch.player->Position()).Flat();
}

// ---- The functions that find a place for each skill. They set `spawn.start`, where the thing appears, and
// `launch.place`, the place to which the thing goes or where it strikes. The heights and sizes in
// these functions fit the things to the bodies of different enemies. The result is false if there is no
// place.

bool At(SkillLaunch& launch, SpawnPlace& spawn, std::optional<Vec3> point) {
    if (point) launch.place = spawn.start = *point;
    return point.has_value();
}

bool AtPlayer(SkillLaunch& launch, SpawnPlace& spawn) { return At(launch, spawn, launch.player->Position()); }

bool OnGroundNear(SkillLaunch& launch, SpawnPlace& spawn) {
    return At(launch, spawn,
              Navigation::Nearest(launch.target->Position() + kUp * kSearchAbove, kSearchRadius));
}

// Looks for the ground below the point `height` metres above the target's position.
bool OnGroundBelow(SkillLaunch& launch, SpawnPlace& spawn, float height) {
    constexpr float kDeepest = 15;  // metres
    const auto ground =
        Physics::Raycast(launch.target->Position() + kUp * height, -kUp, kDeepest, DDefine::WallLayerMask);
    return At(launch, spawn, ground ? std::optional(ground->point) : std::nullopt);
}
// The position of an enemy who hangs from a ceiling is at the ceiling. The search has to begin below it.
bool OnGroundBelow(SkillLaunch& launch, SpawnPlace& spawn) {
    return OnGroundBelow(launch, spawn, HangsHigh(launch) ? -0.5f : 0.5f);
}

bool FromMuzzle(SkillLaunch& launch, SpawnPlace& spawn) {
    spawn.start = launch.Gun().OBFire().Position();
    return true;
}

// From the muzzle to the point that the shot has hit.
bool ShotPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    FromMuzzle(launch, spawn);
    launch.place = launch.hitPoint;
    spawn.turn = Rotation::Look(launch.place - spawn.start);
    return true;
}

// Above the player's eyes and up to 2 metres from him along the world's x axis, so that he sees the thing
// come.
bool BesidePlayer(SkillLaunch& launch, SpawnPlace& spawn) {
    spawn.start = launch.player->Position() + Vec3(Random::Range(-2.0f, 2.0f), 1.2f, 0);
    launch.place = launch.target->Position();
    return true;
}

bool AtTarget(SkillLaunch& launch, SpawnPlace& spawn) {
    spawn.scale = Vec3::One() * (IsHuge(launch) ? 2 : 1);
    return At(launch, spawn, launch.target->Position());
}

// On the ground, also if the target hangs from a ceiling.
bool DeathTimerPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kCeiling = 4.4f;  // metres from the ground to a ceiling, roughly
    spawn.scale = Vec3::One() * (IsHuge(launch) || TargetIs(launch, {Queen}) ? 1.5f : 1);
    return At(launch, spawn, launch.target->Position() - kUp * (HangsHigh(launch) ? kCeiling : 0));
}

// Exactly below the target, if somebody could stand near him. The thing faces the player.
bool AscendedPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kDeepest = 10, kAboveGround = 0.05f;  // metres
    const Vec3 above = launch.target->Position() + kUp * kSearchAbove;
    const auto ground = Navigation::Nearest(above, kSearchRadius)
                            ? Physics::Raycast(above, -kUp, kDeepest, GlobalLayersMask::GroundNavMeshMask)
                            : std::nullopt;
    spawn.turn = Rotation::Look(-launch.player->Object().Forward());
    return At(launch, spawn, ground ? std::optional(ground->point + kUp * kAboveGround) : std::nullopt);
}

// The lava faces a point just in front of the player.
bool LavaPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kBeforePlayer = 2;  // metres
    if (!OnGroundNear(launch, spawn)) return false;
    const PlayerController& player = *launch.player;
    const Vec3 beforePlayer = player.Position() + player.Object().Forward() * kBeforePlayer;
    spawn.turn = Rotation::Look((beforePlayer - launch.place).Flat());
    return true;
}

// From the player to the point that the shot has hit. A hit without damage launches nothing.
bool VoidPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    AtPlayer(launch, spawn);
    launch.place = launch.hitPoint;
    return launch.damage != 0;
}

// Unlike the other places on the ground, this one is also looked for from above a target who hangs from a
// ceiling.
bool RoyalFlushPlace(SkillLaunch& launch, SpawnPlace& spawn) { return OnGroundBelow(launch, spawn, 0.25f); }

// From just below the player's eyes to the target.
bool BubblePlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kBelowEyes = 0.45f;  // metres
    const float height = HangsHigh(launch) ? -0.6f : TargetIs(launch, {Queen}) ? 1 : 0;
    spawn.start = launch.player->Position() - kUp * kBelowEyes;
    launch.place = launch.target->Position() + kUp * height;
    return true;
}

bool SnowManPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    const float larger = IsRocky(launch) ? 0.5f : IsHuge(launch) ? 2 : 0;
    spawn.scale = launch.target->Object().LocalScale() * (2.2f + larger);
    spawn.turn = Rotation::Look(TowardsTarget(launch));
    return OnGroundBelow(launch, spawn);
}

// The heart's back or front is towards the player, at random.
bool HeartPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    // If the target is high above the ground, the heart is this many metres below him. Else its burst would
    // not reach him.
    constexpr float kDeepest = 6;
    const float larger = IsRocky(launch) ? 0.5f : IsHuge(launch) ? 2 : 0;
    spawn.scale = launch.target->Object().LocalScale() * (1.5f + larger);
    spawn.turn = Rotation::Look(TowardsTarget(launch) * (Random::Range(0, 2) == 1 ? -1.0f : 1.0f));
    if (!OnGroundBelow(launch, spawn)) return false;
    spawn.start.y = std::max(spawn.start.y, launch.target->Position().y - kDeepest);
    return true;
}

// The spears choose their own places in Spear::Live.
bool SpearPlace(SkillLaunch& launch, SpawnPlace&) {
    launch.place = launch.target->Position();
    return true;
}

// The saw runs from the player to the ground below the target. If he is the player at this screen, the saw
// starts at his feet, behind him and to the right, so that it comes into view from the side.
bool SawPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    if (!OnGroundBelow(launch, spawn)) return false;
    const PlayerController& player = *launch.player;
    spawn.start = player.Position();
    if (player.IsMain())
        spawn.start += player.Object().Right() * 0.75f - player.Object().Forward() - kUp * kEyesToFeet;
    return true;
}

// At the target, facing away from the player. The heat wave has the same place.
bool ShurikenPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    spawn.turn = Rotation::Look(TowardsTarget(launch));
    return At(launch, spawn, launch.target->Position());
}

bool LuniSolarPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kAboveGround = 0.1f;  // metres
    spawn.scale = Vec3::One() * (IsRocky(launch) ? 1.5f : 1);
    if (!OnGroundBelow(launch, spawn)) return false;
    spawn.start += kUp * kAboveGround;
    return true;
}

// Just behind the target, as the player sees him. If the target walks, this is certainly on the ground. If he
// climbs, jumps or flies, the nearest place on the ground is used.
bool ShadowPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kBeyond = 1.75f;  // metres
    const Vec3 beyond = TowardsTarget(launch).Normalized() * kBeyond;
    ZombieBase& target = *launch.target;
    const bool walks =
        target.IsA(ZombieWalkingBase::DescribedType()) &&
        !IsOneOf(target.GetCurrentState(), {ZombieState::ClimbUp, ZombieState::ClimbDown, ZombieState::Jump,
                                            ZombieState::StepUpFenceAndJump});
    return At(launch, spawn,
              walks ? std::optional(target.Position() + beyond)
                    : Navigation::Nearest(target.Position() + kUp * kSearchAbove + beyond, kSearchRadius));
}

// For an enemy who hangs from a ceiling, and for Desmodus, the thing is below him instead.
bool AboveTarget(SkillLaunch& launch, SpawnPlace& spawn, float height) {
    const float factor = HangsHigh(launch) || TargetIs(launch, {Desmodus}) ? -0.8f : 1;
    return At(launch, spawn, launch.target->Position() + kUp * (height * factor));
}
bool OctopusPlace(SkillLaunch& launch, SpawnPlace& spawn) { return AboveTarget(launch, spawn, 2); }
bool ChainLinkPlace(SkillLaunch& launch, SpawnPlace& spawn) { return AboveTarget(launch, spawn, 1.5f); }

// From the muzzle to the ground near the target.
bool ThrownToGround(SkillLaunch& launch, SpawnPlace& spawn) {
    return OnGroundNear(launch, spawn) && FromMuzzle(launch, spawn);
}

// The whirlpool faces the player at this screen, also when his double has launched it.
bool WhirlPoolPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kNear = 5;  // metres
    if (!At(launch, spawn, Navigation::Nearest(launch.target->Position(), kNear))) return false;
    spawn.turn = Rotation::Look((GameHub::instance()->player->Position() - spawn.start).Flat());
    return true;
}

// The boat starts some metres beside the player, along the world's x axis, and sails to the target.
bool BoatPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    spawn.start = launch.player->Position() + Vec3(static_cast<float>(Random::Range(4, 6)), -1, 0);
    launch.place = launch.target->Position();
    spawn.turn = Rotation::Look(launch.place - spawn.start);
    return true;
}

// At the player's eyes, or up to a metre beside them along the world's x axis.
bool GhostPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    return At(launch, spawn, launch.player->Position() + Vec3(Random::Range(0.0f, 1.0f), 0, 0));
}

// The deer starts behind the player and to the left, and runs to the target.
bool DeerPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    const SceneObject& player = launch.player->Object();
    spawn.start = player.Position() - (player.Forward() + player.Right()) * 2 - kUp * kEyesToFeet;
    launch.place = launch.target->Position();
    spawn.turn = Rotation::Look(launch.place - spawn.start);
    return true;
}

// In front of the target, on his way to the player. A huge target has the pumpkin at his feet. If the target
// is already near the player, there is no room for a pumpkin.
bool PumpkinPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    constexpr float kNeedsRoom = 3, kAnywhere = 50;  // metres
    const Vec3 toPlayer = launch.player->Position() - launch.target->Position();
    if (toPlayer.Length() < kNeedsRoom) return false;
    const Vec3 ahead = IsHuge(launch) ? Vec3() : toPlayer * Random::Range(0.15f, 0.3f);
    spawn.turn = Rotation::Look(-toPlayer.Flat());
    return At(launch, spawn, Navigation::Nearest(launch.target->Position() + ahead, kAnywhere));
}

// The phoenix is only launched in a battle, also in a paused one. For the player at this screen, it is a
// little below his eyes.
bool PhoenixPlace(SkillLaunch& launch, SpawnPlace& spawn) {
    const PlayerController& player = *launch.player;
    const bool isInBattle = IsOneOf(GameHub::instance()->gameCurState,
                                    {GameState::GAME_STATE_ACTION_PHRASE, GameState::GAME_STATE_IGM});
    return isInBattle && At(launch, spawn, player.Position() - kUp * (player.IsMain() ? 0.7f : 0));
}

}  // namespace
}  // namespace Places

namespace {

const auto& Rows() {
    using namespace Places;
    using enum DamageType;
    using Row = LaunchRow;
    using Skills = GunSkills;
    // Each row lists the fields of LaunchRow in their order: kind, key, whom, bundle, asset, findPlace,
    // badge, rate, isHeld, sound. Several skills share the sound HadesLava. Of the two rows for Exterminatus,
    // only the key and the template are used (see LaunchedSkills::LaunchExterminatus).
    // clang-format off
    static const LaunchRow kRows[] = {
        {Ascended, "ascended", Row::Hit, "Skill_Ascended", "FX_Ascended", AscendedPlace, Row::Placed, &Skills::ascendedDmgRate},
        {Lava, "lava", Row::HitInSight, "Skill_Lava", "FX_LavaFloor", LavaPlace, Row::Placed, &Skills::lavaDmgRate, false, EffectID::Lava},
        {DeathRose, "rose", Row::HitInSight, "Skill_DeathRose", "EF_DeathRose", OnGroundNear, Row::Placed, &Skills::deathRoseDmgRate, false, EffectID::HadesLava},
        {NavalMine, "naval", Row::Hit, nullptr, "Effects/EF_NavalMine", OnGroundNear, Row::Placed, &Skills::navalMineDmgRate, false, EffectID::HadesLava},
        {TrickTreat, "trick", Row::Hit, nullptr, "Effects/EF_TrickTreat", OnGroundNear, Row::Placed, nullptr, false, EffectID::Pumpkin_Laught},
        {VoidCall, "voidcall", Row::Hit, "VoidCall", "EF_VoidCall", VoidPlace},
        {TornadoStrike, "tornado", Row::Hit, "TornadoStrike", "EF_TornadoStrike", OnGroundBelow, Row::Placed, nullptr, false, EffectID::HadesLava},
        {RoyalFlush, "royal", Row::Hit, "Skill_RoyalFlush", "EF_RoyalFlush", RoyalFlushPlace},
        {BoucingBubble, "boucingBubble", Row::Hit, "BouncingBubble", "EF_BouncingBubble", BubblePlace, Row::Placed, &Skills::bouncingBubbleDmgRate},
        {WindWall, "windWall", Row::Hit, "WindWall", "EF_WindWall", AtPlayer, Row::None, nullptr, true},
        {SnowMan, "snowman", Row::Hit, "SnowMan", "FX_Snowman_Smash", SnowManPlace, Row::Spawned},
        {HeartDrop, "heartdrop", Row::Hit, "HeartDrop", "FX_HeartDrop", HeartPlace, Row::Spawned},
        {Spear, "spear", Row::Hit, "Spear", "FX_Spear", SpearPlace, Row::Spawned, &Skills::SpearDmgRate},
        {WhirlingSaw, "whirlingsaw", Row::Hit, "WhirlingSaw", "FX_WhirlingSaw", SawPlace, Row::Spawned, &Skills::WhirlingSawDmgRate},
        {Shuriken, "shuriken", Row::Hit, "Shuriken", "FX_Shuriken", ShurikenPlace, Row::Spawned, &Skills::ShurikenDmgRate},
        {LuniSolar, "lunisolar", Row::Hit, "LuniSolar", "FX_Lunisolar_Skill", LuniSolarPlace, Row::Spawned},
        {HeatWave, "heatwave", Row::HitInSight, nullptr, "Effects/EF_HeatWave", ShurikenPlace, Row::Placed, &Skills::heatWaveDmgRate, true, EffectID::HadesLava},
        {BouncingBetty, "betty", Row::Hit, nullptr, "Effects/EF_BouncingBetty", OnGroundNear, Row::Placed, &Skills::bouncingBettyDmgRate},
        {SummonShadow, "shadow", Row::Hit, "Skill_Shadow", "EF_SummonShadow", ShadowPlace, Row::Spawned},
        {Octopus, "octopus", Row::HitInSight, "Skill_Octopus", "EF_Octopus", OctopusPlace, Row::Placed, &Skills::octopusDmgRate, false, EffectID::HadesLava},
        {Incendiary, "incendiary", Row::Hit, nullptr, "Effects/EF_Incendiary", ThrownToGround, Row::Placed, nullptr, false, EffectID::HadesLava},
        {ChainLink, "chainlink", Row::HitInSight, "Skill_ChainLink", "EF_ChainLink", ChainLinkPlace, Row::Placed, &Skills::chainLinkDmgRate, false, EffectID::HadesLava},
        {WhirlPool, "whirlpool", Row::HitInSight, "Skill_WhirlPool", "FX_WhirlPool", WhirlPoolPlace, Row::Spawned, &Skills::WhirlPoolDamagePerSec},
        {RisingPhoenix, "phoenix", Row::Nobody, nullptr, "Effects/FX_Phoenix", PhoenixPlace, Row::MainPlaced, nullptr, true},
        {PAW, "pawdamage", Row::Random, nullptr, "Effects/EF_PawDrone", BesidePlayer, Row::None},
        {Firework, "fireworkdamage", Row::Random, nullptr, "Effects/EF_FireworkBullet", BesidePlayer, Row::None},
        {Boat, "boatdmg", Row::Random, "Skill_Boat", "EF_Boat", BoatPlace, Row::MainPlaced},
        {BabyPumpkin, "pumpkindmg", Row::Latest, "Skill_Pumpkin", "BabyPumpkin", PumpkinPlace, Row::Spawned},
        {Ghost, "ghostdmg", Row::Nearest, "Skill_Ghost", "EF_Ghost_Flash", GhostPlace, Row::MainPlaced, nullptr, true},
        {Trapper, "trapper", Row::HitInSight, "Skill_Trapper", "FX_Trapper", FromMuzzle, Row::None, &Skills::trapperDmgRate},
        {Deer, "deerdamage", Row::Aimed, "Skill_Deer", "EF_Deer", DeerPlace, Row::MainPlaced},
        {Exterminatus, "Exterminatus", Row::HitInSight, "Skill_Exterminatus", "EF_Exterminatus", AtPlayer, Row::Placed, nullptr, true},
        {ExterminatusPre, "ExterminatusPremium", Row::HitInSight, "Skill_Exterminatus", "EF_ExterminatusPre", AtPlayer, Row::Placed, nullptr, true},
        {DeathTimer, "deathtimer", Row::Aimed, "Skill_DeathTimer", "FX_NewYear", DeathTimerPlace},
        {Hades, "hadesdamage", Row::Hit, nullptr, "Effects/EF_HadesLava", AtTarget, Row::MainPlaced, nullptr, false, EffectID::fire_explosion},
        {Zeus, "zeusdamage", Row::Hit, nullptr, "Effects/EF_ZeusOrigin", AtTarget, Row::MainPlaced, nullptr, false, EffectID::lighting_explosion},
        {BeerRush, "beerdmg", Row::Nobody, nullptr, "Effects/EF_BubbleBullet", ShotPlace, Row::None},
    };
    // clang-format on
    return kRows;
}

}  // namespace

const LaunchRow* LaunchRow::Of(DamageType kind) {
    const auto row = std::ranges::find(Rows(), kind, &LaunchRow::kind);
    return row == std::end(Rows()) ? nullptr : row;
}

ZombieBase* LaunchRow::Choose(PlayerController& player, ZombieBase* hit) const {
    const ZombiePoolManager& enemies = *ZombiePoolManager::Instance();
    switch (whom) {
        case Nobody:  // such a skill needs no target, but may use the enemy who was hit
        case Hit:
            return hit;
        case HitInSight:
            return hit && !hit->isBehindWall(player.Object()) ? hit : nullptr;
        case Latest:
            if (BabyPumpkin::lastzombiebehit.IsAlive()) return BabyPumpkin::lastzombiebehit.Get();
            [[fallthrough]];  // the latest enemy has died, so a random one takes his place
        case Random:
            return Gameplay::instance()->FindZombieRandom(player.Object()).Get();
        case Nearest:
            return enemies.FindZombieNearThisPos(player.Position()).Get();
        case Aimed:
            return enemies.FindZombieNearPlayerByAngle().Get();
    }
    return nullptr;
}

void LaunchRow::Load(std::string_view skillsOfSkin) {
    for (const std::string& skill : Split(skillsOfSkin, "|"))
        for (const LaunchRow& row : Rows())
            if (skill.starts_with(std::string(row.key) + ":")) row.Original();  // only to load the template
}

TemplateRef LaunchRow::Original() const {
    return bundle ? BundleUtil::LoadSkillGameObject(bundle, asset) : BundleUtil::LoadGameObject(asset);
}

}  // namespace Orvale
