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

using enum ZombieModel;

const Vec3 kUp = Vec3::Up();

bool Is(const SkillLaunch& launch, std::initializer_list<ZombieModel> models) {
    return Orvale::IsOneOf(launch.target->GetZombieType(), models);
}
bool IsHuge(const SkillLaunch& launch) { return launch.target->traits->isHuge; }
bool IsRocky(const SkillLaunch& launch) { return Is(launch, {Rocky, RockyRaidboss, Rocky2022}); }
bool HangsHigh(const SkillLaunch& launch) { return launch.target->traits->hangsHigh; }

Vec3 TowardsTarget(const SkillLaunch& launch) {
    return (launch.target->Position() - launch.player->Position()).Flat();
}

// ---- Places. Each sets `launch.place`, where it goes, and `stand.start`, where it begins.

bool At(SkillLaunch& launch, Stand& stand, std::optional<Vec3> point) {
    if (point) launch.place = stand.start = *point;
    return point.has_value();
}

bool AtPlayer(SkillLaunch& launch, Stand& stand) { return At(launch, stand, launch.player->Position()); }

bool OnGroundNear(SkillLaunch& launch, Stand& stand) {
    return At(launch, stand, Navigation::Nearest(launch.target->Position() + kUp * 2, 10));
}

bool OnGroundBelow(SkillLaunch& launch, Stand& stand, float height) {
    const auto ground =
        Physics::Raycast(launch.target->Position() + kUp * height, -kUp, 15, DDefine::WallLayerMask);
    return At(launch, stand, ground ? std::optional(ground->point) : std::nullopt);
}
bool OnGroundBelow(SkillLaunch& launch, Stand& stand) {
    return OnGroundBelow(launch, stand, HangsHigh(launch) ? -0.5f : 0.5f);
}

bool FromMuzzle(SkillLaunch& launch, Stand& stand) {
    stand.start = launch.Gun().OBFire().Position();
    return true;
}

bool ShotPlace(SkillLaunch& launch, Stand& stand) {
    FromMuzzle(launch, stand);
    launch.place = launch.hitPoint;
    stand.turn = Rotation::Look(launch.place - stand.start);
    return true;
}

// Beside the player, at a height that the eye sees coming.
bool BesidePlayer(SkillLaunch& launch, Stand& stand) {
    stand.start = launch.player->Position() + Vec3(Random::Range(-2.0f, 2.0f), 1.2f, 0);
    launch.place = launch.target->Position();
    return true;
}

bool AtTarget(SkillLaunch& launch, Stand& stand) {
    stand.scale = Vec3::One() * (IsHuge(launch) ? 2 : 1);
    return At(launch, stand, launch.target->Position());
}

bool DeathTimerPlace(SkillLaunch& launch, Stand& stand) {
    constexpr float kCeiling = 4.4f;
    stand.scale = Vec3::One() * (IsHuge(launch) || Is(launch, {Queen}) ? 1.5f : 1);
    return At(launch, stand, launch.target->Position() - kUp * (HangsHigh(launch) ? kCeiling : 0));
}

bool AscendedPlace(SkillLaunch& launch, Stand& stand) {
    const Vec3 above = launch.target->Position() + kUp * 2;
    const auto ground = Navigation::Nearest(above, 10)
                            ? Physics::Raycast(above, -kUp, 10, GlobalLayersMask::GroundNavMeshMask)
                            : std::nullopt;
    stand.turn = Rotation::Look(-launch.player->Object().Forward());
    return At(launch, stand, ground ? std::optional(ground->point + kUp * 0.05f) : std::nullopt);
}

bool LavaPlace(SkillLaunch& launch, Stand& stand) {
    if (!OnGroundNear(launch, stand)) return false;
    const PlayerController& player = *launch.player;
    stand.turn = Rotation::Look((player.Position() + player.Object().Forward() * 2 - launch.place).Flat());
    return true;
}

bool VoidPlace(SkillLaunch& launch, Stand& stand) {
    AtPlayer(launch, stand);
    launch.place = launch.hitPoint;
    return launch.damage != 0;
}

bool RoyalFlushPlace(SkillLaunch& launch, Stand& stand) { return OnGroundBelow(launch, stand, 0.25f); }

bool BubblePlace(SkillLaunch& launch, Stand& stand) {
    const float height = HangsHigh(launch) ? -0.6f : Is(launch, {Queen}) ? 1 : 0;
    stand.start = launch.player->Position() - kUp * 0.45f;
    launch.place = launch.target->Position() + kUp * height;
    return true;
}

bool SnowManPlace(SkillLaunch& launch, Stand& stand) {
    const float more = IsRocky(launch) ? 0.5f : IsHuge(launch) ? 2 : 0;
    stand.scale = launch.target->Object().LocalScale() * (2.2f + more);
    stand.turn = Rotation::Look(TowardsTarget(launch));
    return OnGroundBelow(launch, stand);
}

bool HeartPlace(SkillLaunch& launch, Stand& stand) {
    const float more = IsRocky(launch) ? 0.5f : IsHuge(launch) ? 2 : 0;
    stand.scale = launch.target->Object().LocalScale() * (1.5f + more);
    stand.turn = Rotation::Look(TowardsTarget(launch) * (Random::Range(0, 2) == 1 ? -1.0f : 1.0f));
    if (!OnGroundBelow(launch, stand)) return false;
    stand.start.y = std::max(stand.start.y, launch.target->Position().y - 6);  // or it would not reach him
    return true;
}

bool SpearPlace(SkillLaunch& launch, Stand&) {  // it places itself
    launch.place = launch.target->Position();
    return true;
}

bool SawPlace(SkillLaunch& launch, Stand& stand) {
    if (!OnGroundBelow(launch, stand)) return false;
    const PlayerController& player = *launch.player;
    stand.start = player.Position();
    if (player.IsMain())
        stand.start += player.Object().Right() * 0.75f - player.Object().Forward() - kUp * 1.7f;
    return true;
}

bool ShurikenPlace(SkillLaunch& launch, Stand& stand) {
    stand.turn = Rotation::Look(TowardsTarget(launch));
    return At(launch, stand, launch.target->Position());
}

bool LuniSolarPlace(SkillLaunch& launch, Stand& stand) {
    stand.scale = Vec3::One() * (IsRocky(launch) ? 1.5f : 1);
    if (!OnGroundBelow(launch, stand)) return false;
    stand.start += kUp * 0.1f;
    return true;
}

// Just beyond the target; who climbs, jumps or does not walk has it on the ground.
bool ShadowPlace(SkillLaunch& launch, Stand& stand) {
    const Vec3 beyond = TowardsTarget(launch).Normalized() * 1.75f;
    ZombieBase& target = *launch.target;
    const bool walks =
        target.IsA(ZombieWalkingBase::DescribedType()) &&
        !IsOneOf(target.GetCurrentState(), {ZombieState::ClimbUp, ZombieState::ClimbDown, ZombieState::Jump,
                                            ZombieState::StepUpFenceAndJump});
    return At(launch, stand,
              walks ? std::optional(target.Position() + beyond)
                    : Navigation::Nearest(target.Position() + kUp * 2 + beyond, 10));
}

bool AboveTarget(SkillLaunch& launch, Stand& stand, float height) {
    const float factor = HangsHigh(launch) || Is(launch, {Desmodus}) ? -0.8f : 1;
    return At(launch, stand, launch.target->Position() + kUp * (height * factor));
}
bool OctopusPlace(SkillLaunch& launch, Stand& stand) { return AboveTarget(launch, stand, 2); }
bool ChainLinkPlace(SkillLaunch& launch, Stand& stand) { return AboveTarget(launch, stand, 1.5f); }

bool ThrownToGround(SkillLaunch& launch, Stand& stand) {
    return OnGroundNear(launch, stand) && FromMuzzle(launch, stand);
}

bool WhirlPoolPlace(SkillLaunch& launch, Stand& stand) {
    if (!At(launch, stand, Navigation::Nearest(launch.target->Position(), 5))) return false;
    stand.turn = Rotation::Look((GameHub::instance()->player->Position() - stand.start).Flat());
    return true;
}

bool BoatPlace(SkillLaunch& launch, Stand& stand) {
    stand.start = launch.player->Position() + Vec3(static_cast<float>(Random::Range(4, 6)), -1, 0);
    launch.place = launch.target->Position();
    stand.turn = Rotation::Look(launch.place - stand.start);
    return true;
}

bool GhostPlace(SkillLaunch& launch, Stand& stand) {
    return At(launch, stand, launch.player->Position() + Vec3(Random::Range(0.0f, 1.0f), 0, 0));
}

bool DeerPlace(SkillLaunch& launch, Stand& stand) {
    const SceneObject& player = launch.player->Object();
    stand.start = player.Position() - (player.Forward() + player.Right()) * 2 - kUp * 1.7f;
    launch.place = launch.target->Position();
    stand.turn = Rotation::Look(launch.place - stand.start);
    return true;
}

// Part of the way from the enemy to the player, but not right before the player.
bool PumpkinPlace(SkillLaunch& launch, Stand& stand) {
    const Vec3 way = launch.player->Position() - launch.target->Position();
    if (way.Length() < 3) return false;
    const Vec3 part = IsHuge(launch) ? Vec3() : way * Random::Range(0.15f, 0.3f);
    stand.turn = Rotation::Look(-way.Flat());
    return At(launch, stand, Navigation::Nearest(launch.target->Position() + part, 50));
}

bool PhoenixPlace(SkillLaunch& launch, Stand& stand) {
    const PlayerController& player = *launch.player;
    return IsOneOf(GameHub::instance()->gameCurState,
                   {GameState::GAME_STATE_ACTION_PHRASE, GameState::GAME_STATE_IGM}) &&
           At(launch, stand, player.Position() - kUp * (player.IsMain() ? 0.7f : 0));
}

}  // namespace
}  // namespace Places

namespace {

const auto& Rows() {
    using namespace Places;
    using enum DamageType;
    using Row = LaunchRow;
    using Skills = GunSkills;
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
        case Nobody:
        case Hit:
            return hit;
        case HitInSight:
            return hit && !hit->isBehindWall(player.Object()) ? hit : nullptr;
        case Latest:
            if (BabyPumpkin::lastzombiebehit.IsAlive()) return BabyPumpkin::lastzombiebehit.Get();
            [[fallthrough]];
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
            if (skill.starts_with(std::string(row.key) + ":")) row.Original();
}

TemplateRef LaunchRow::Original() const {
    return bundle ? BundleUtil::LoadSkillGameObject(bundle, asset) : BundleUtil::LoadGameObject(asset);
}

}  // namespace Orvale
