#include "skills/frame/launched_skills.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/scene/spawn_pool.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "skills/companions/hologram_skill.h"
#include "skills/drones/uav_fire_scout.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/targets.h"
#include "terms/e_popup.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

LaunchedSkills::~LaunchedSkills() {
    if (hologram) hologram->Object().Destroy();
}

// The cases of the switch are the skills that need more than a row of the launch table.
void LaunchedSkills::Launch(DamageType kind, ZombieBase* hit, Vec3 hitPoint, double damage) {
    using enum DamageType;
    const auto launch = MakeLaunch(kind, hit, hitPoint, damage);
    const auto launchIfSeen = [&](void (LaunchedSkills::*action)(SkillLaunch&)) {
        if (hit && !hit->isBehindWall(player.Object())) (this->*action)(*launch);
    };
    switch (kind) {
        case BloodSeeker:
            return LaunchBloodSeeker(*launch);
        case UAVFireScout:
            UAVFireScout::Launch(*launch);
            return ShowBadge(kind);
        case HellBeckon:
            if (hit) LaunchHands(*launch);
            return;
        case Bus1:  // also stands for Bus2: LaunchBus chooses one of the two
            return launchIfSeen(&LaunchedSkills::LaunchBus);
        case Bomb:
            return launchIfSeen(&LaunchedSkills::LaunchBombs);
        case Spartan:
        case RainingArrow:
            return launchIfSeen(&LaunchedSkills::LaunchRain);
        case Exterminatus:
        case ExterminatusPre:
            return launchIfSeen(&LaunchedSkills::LaunchExterminatus);
        default:
            return LaunchByTable(*launch, hit);
    }
}

LaunchedSkills::LaunchRef LaunchedSkills::MakeLaunch(DamageType kind, ZombieBase* target, Vec3 hitPoint,
                                                     double damage) const {
    const auto launch = std::make_shared<SkillLaunch>();
    launch->player = player;
    launch->gunSkills = *player.gun;  // copies only the GunSkills, a base class of the gun
    launch->kind = kind;
    launch->damage = damage;
    launch->target = target;
    launch->hitPoint = hitPoint;
    return launch;
}

void LaunchedSkills::LaunchByTable(SkillLaunch& launch, ZombieBase* hit) {
    const LaunchRow* const row = LaunchRow::Of(launch.kind);
    if (!row) return;
    ZombieBase* const target = row->Choose(player, hit);
    if (!target && row->whom != LaunchRow::Nobody) return;
    launch.target = target;
    // `rate` points to a member of GunSkills, a base class of the gun.
    if (row->rate) launch.damage *= player.gun.Get()->*row->rate;

    SpawnPlace place;
    if (!row->findPlace(launch, place)) return;
    const bool mainOnly = row->badge == LaunchRow::MainPlaced;
    if (row->badge == LaunchRow::Placed || mainOnly) ShowBadge(row->kind, mainOnly);
    if (row->sound != EffectID::None) SoundManager::instance()->PlayAudio2D(row->sound);

    Ref<SkillItem> item = Held(row->kind);
    if (!item) item = launch.Spawn<SkillItem>(row->Original(), place);
    if (!item) return;
    // A thing that appears after the end of the battle ends at once. An earlier bullet of the same shot may
    // have won the battle.
    if (row->isHeld && item->IsOut()) {
        held[row->kind] = item;
        launch.SetOff(*item);
    }
    if (row->badge == LaunchRow::Spawned) ShowBadge(row->kind);
}

// Shows the skill's name on the HUD; with `mainOnly` only if it is a skill of the player at this screen or of
// his double.
void LaunchedSkills::ShowBadge(DamageType kind, bool mainOnly) const {
    if (const auto hud = MainUIEvent::Current(); hud && (!mainOnly || player.IsRelatingToMain()))
        hud->ShotPopupByDamageType(kind, ePopup::None);
}

// ---- The things that the player holds

Ref<SkillItem> LaunchedSkills::Held(DamageType kind) const {
    const auto item = held.find(kind);
    return item != held.end() && item->second && item->second->IsOut() ? item->second : nullptr;
}

void LaunchedSkills::PutAway(DamageType kind) {
    if (const auto item = Held(kind)) item->End();
}

// Makes a held thing appear at the object `place` below the player, or removes it. "." is the player himself.
void LaunchedSkills::MakeReady(DamageType kind, bool isWanted, const char* place) {
    if (!isWanted) return PutAway(kind);
    if (Held(kind)) return;
    const auto at = FindNearestBelow(player.Object(), place);
    const SpawnPlace start{at ? at->Position() : player.Position(), at ? at->Turn() : player.Turn()};
    const auto launch = MakeLaunch(kind, /*target=*/nullptr, /*hitPoint=*/{}, /*damage=*/0);
    held[kind] = launch->Spawn<SkillItem>(LaunchRow::Of(kind)->Original(), start);
}

void LaunchedSkills::TakeUpGun() {
    const GunSkills& gun = *player.gun;
    MakeReady(DamageType::Ghost, gun.ActiveGhostRate >= 1, "ghost_pos");
    MakeReady(DamageType::WindWall, gun.windWallRate > 0, ".");
    // The dart of Exterminatus comes in two kinds, and a player never has both.
    PutAway(DamageType::ExterminatusPre);
    PutAway(DamageType::Exterminatus);
    const bool isPremium = gun.exterminatusPremiumRate > 0;
    MakeReady(isPremium ? DamageType::ExterminatusPre : DamageType::Exterminatus,
              isPremium || gun.exterminatusRate > 0, "ExterminatusRoot");
}

void LaunchedSkills::PutInPlace() {
    if (const auto wall = Held(DamageType::WindWall)) wall->SetPosition(player.Position());
    const auto root = FindNearestBelow(player.Object(), "ExterminatusRoot");
    for (const DamageType kind : {DamageType::Exterminatus, DamageType::ExterminatusPre})
        if (const auto dart = Held(kind); dart && root)
            dart->Object().SetPlace(root->Position(), root->Turn());
}

// A hologram is a double of the player. If both of his guns have this skill, the better values of the two
// count: the longer time and the shorter pause. For other players, only the gun in their hands counts.
void LaunchedSkills::CheckHologramSkill() {
    const DSystem& system = *DSystem::instance();
    const UpgradeWeaponRecord* guns[] = {player.IsMain() ? system.GetCurEquipedGun(0) : player.gun->gunConfig,
                                         player.IsMain() ? system.GetCurEquipedGun(1) : nullptr};
    float seconds = 0, pause = kInfinity;
    bool hasNova = false;  // whether the enemies around the double are frozen when he is killed
    for (const UpgradeWeaponRecord* gun : guns) {
        const int skin = gun ? GunSkinManager::GetCurSkinIndex(gun->idItem) : 0;
        if (!gun || !gun->HasHologram(skin)) continue;
        seconds = std::max(seconds, gun->GetHologramActiveTime(skin));
        pause = std::min(pause, gun->GetHologramCooldown(skin));
        hasNova |= gun->HasHologramCryoNova(skin);
    }
    const TemplateRef device = seconds > 0 ? Template::Named("Effects/EF_Hologram") : nullptr;
    if (!device) return;
    hologram = device->Clone(player.Position())->Get<HologramSkill>();
    hologram->Init(player, seconds, pause, hasNova);
}

// Both skills, Exterminatus and its premium kind, set off the same dart: the one that the player holds.
void LaunchedSkills::LaunchExterminatus(SkillLaunch& launch) {
    const auto premium = Held(DamageType::ExterminatusPre);
    const auto dart = premium ? premium : Held(DamageType::Exterminatus);
    if (!dart) return;
    launch.SetOff(*dart);
    ShowBadge(launch.kind);
}

// At random, one bus falls on the target (Bus1), or two buses fall on a larger area (Bus2). The gun names the
// chance of one bus, `busRateMain`, in per cent.
void LaunchedSkills::LaunchBus(SkillLaunch& launch) {
    using enum ZombieModel;
    constexpr float kAboveTarget = 2, kSearchRadius = 20;  // metres
    const bool isOneBus =
        player.gun->busRateMain > static_cast<float>(DSystem::instance()->random.Range(0, 100));
    launch.kind = isOneBus ? DamageType::Bus1 : DamageType::Bus2;
    launch.damage *= isOneBus ? player.gun->busDmgMainRate : player.gun->busDmgSubRate;
    launch.place = launch.target->Position();
    // Below enemies who fly, jump or hang, the buses fall on the ground. Two buses fall on an enemy who
    // crawls at the ceiling where he is.
    const ZombieModel model = launch.target->GetZombieType();
    if ((isOneBus && model == CrawlCeiling) || IsOneOf(model, {Desmodus, Bat, Jumper, JumperElite, Raven}))
        launch.place = Navigation::Nearest(launch.place + Vec3::Up() * kAboveTarget, kSearchRadius)
                           .value_or(launch.place);
    launch.Spawn<SkillItem>(BundleUtil::LoadSkillGameObject("Skill_Bus", "FX_BusSkill"), {launch.place});
}

// ---- Rains, bombs and hands

namespace {

constexpr int TOTAL_RAINING = 3;       // volleys of arrows; spears have only one
constexpr int MAX_SPEAR_PER_ZB = 16;   // arrows or spears in a volley
constexpr float RAINING_INTERVAL = 2;  // seconds between two volleys
// Metres. The spears land in a disc around the target. They start that high above it, a little scattered.
constexpr float SPEAR_TARGET_AREA_RADIUS = 4.5f, SPEAR_SPAWN_HEIGHT = 8, SPEAR_SPAWN_AREA_RADIUS = 4;

// Lets volleys of arrows or spears fall. Each volley falls where the target is at that moment. If he has
// died, it falls where he was last.
Routine<> Rain(std::shared_ptr<SkillLaunch> rain, TemplateRef original, int volleys) {
    LastPlace target(rain->target);
    for (int volley = 0; volley < volleys; ++volley) {
        for (int i = 0; i < MAX_SPEAR_PER_ZB; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * SPEAR_TARGET_AREA_RADIUS;
            const auto spear = std::make_shared<SkillLaunch>(*rain);  // a copy with a `place` of its own
            spear->place = target.Get() + Vec3(aside.x, 0, aside.y);
            const Vec3 start = spear->place + Vec3::Up() * SPEAR_SPAWN_HEIGHT +
                               Random::InsideUnitSphere() * SPEAR_SPAWN_AREA_RADIUS;
            // All spears point at the target, although each falls on a place of its own.
            spear->Spawn<SkillItem>(original, SpawnPlace(start, Rotation::Look(target.Get() - start)));
        }
        co_await Seconds(RAINING_INTERVAL);
    }
}

// Raises the hands of HellBeckon out of the ground: one for each group of enemies, a moment after each other.
// A group that has died before its turn gets no hand.
Routine<> RaiseHands(std::vector<std::shared_ptr<SkillLaunch>> groups) {
    constexpr float kBetweenHands = 0.25f;                          // seconds
    constexpr float kAbove = 0.5f, kDeepest = 15, kBehind = 0.75f;  // metres
    constexpr float kHugeSize = 4, kHandScale = 1.5f;
    co_await EndOfFrame();  // so no hand rises for enemies who still die in this frame
    const TemplateRef original = BundleUtil::LoadGameObjectFromBundle("HellBeckon", "FX_HellBeckon");
    for (const auto& launch : groups) {
        if (std::ranges::none_of(launch->group, &ZombieHandle::IsAlive)) continue;
        const ZombieHandle first = *std::ranges::find_if(launch->group, &ZombieHandle::IsAlive);
        // The position of an enemy who hangs from a ceiling is at the ceiling, so the search begins below it.
        const float height = first->traits->hangsHigh ? -kAbove : kAbove;
        const auto ground = Physics::Raycast(first->Position() + Vec3::Up() * height, -Vec3::Up(), kDeepest,
                                             DDefine::WallLayerMask);
        if (ground) {
            const Vec3 toPlayer = (launch->player->Position() - ground->point).Flat();
            launch->size = first->traits->isHuge ? kHugeSize : 1;
            // Behind the group, as the player sees it. The hand is farther behind huge enemies.
            launch->place = ground->point - toPlayer.Normalized() * (launch->size + kBehind);
            const Vec3 scale = Vec3::One() * kHandScale;
            launch->Spawn<SkillItem>(original, SpawnPlace(ground->point, Rotation::Look(toPlayer), scale));
        }
        co_await Seconds(kBetweenHands);
    }
}

}  // namespace

// The skill RainingArrow lets three volleys of arrows fall, and the skill Spartan one volley of spears.
void LaunchedSkills::LaunchRain(SkillLaunch& launch) {
    const bool isArrows = launch.kind == DamageType::RainingArrow;
    const std::string bundle = isArrows ? "Skill_RainingArrow" : "Skill_Spartan";
    const TemplateRef original =
        BundleUtil::LoadSkillGameObject(bundle, isArrows ? "FX_RainingArrow" : "FX_SpartanSpear");
    if (!original) return;
    const TemplateRef impact =
        BundleUtil::LoadSkillGameObject(bundle, isArrows ? "FX_RainingArrows_Impact" : "FX_SpartanImpact");
    launch.damage *= isArrows ? player.gun->rainingArrowDmgRate : player.gun->spartanDmgRate;
    launch.onLanding = [impact, &gun = *player.gun](Vec3 place) {
        gun.PoolSpawn(impact, Targets::GroundBelow(place));
    };
    player.StartRoutine(Rain(launch.shared_from_this(), original, isArrows ? TOTAL_RAINING : 1));
    SoundManager::instance()->PlayAudio2D(EffectID::SpearThunder);
    ShowBadge(launch.kind, /*mainOnly=*/true);
}

// The shadow of bombers flies over the player towards the target. Then bombs hit the ground there.
void LaunchedSkills::LaunchBombs(SkillLaunch& launch) {
    constexpr float kAboveTarget = 2, kSearchRadius = 10, kFromPlayer = 2;  // metres
    const auto ground =
        Navigation::Nearest(launch.target->Position() + Vec3::Up() * kAboveTarget, kSearchRadius);
    if (!ground) return;
    const Vec3 forward = player.Object().Forward();
    const Vec3 behindPlayer = player.Position() - forward * kFromPlayer;
    const Vec3 beforePlayer = player.Position() + forward * kFromPlayer;
    launch.place = *ground;
    launch.damage *= player.gun->bombDmgRate;
    launch.Spawn<SkillItem>(BundleUtil::LoadGameObject("Effects/BombCarpet/FX_BombShadow"),
                            {behindPlayer, Rotation::Look(launch.target->Position() - player.Position())});
    launch.Spawn<SkillItem>(BundleUtil::LoadGameObject("Effects/BombCarpet/FX_BombFloor"),
                            {*ground, Rotation::Look((beforePlayer - *ground).Flat())});
    SoundManager::instance()->PlayAudio2D(EffectID::BombLaser);
    ShowBadge(launch.kind, /*mainOnly=*/true);
}

// HellBeckon sends a hand for each group of enemies around the target. An enemy joins the nearest group if he
// stands within a metre of its centre. Otherwise he begins a new group.
void LaunchedSkills::LaunchHands(SkillLaunch& launch) {
    constexpr float kAroundTarget = 10, kWidestGroup = 1;  // metres
    std::vector<LaunchRef> groups;  // a launch for each group, with its enemies in `group`
    const auto centre = [](const LaunchRef& group) {
        Vec3 sum;
        for (const ZombieHandle& zombie : group->group) sum += zombie->Position();
        return sum / static_cast<float>(group->group.size());
    };
    for (const auto& zombie : Targets::InBall(launch.target->Position(), kAroundTarget)) {
        const auto distanceTo = [&](const LaunchRef& group) {
            return Distance(centre(group), zombie->Position());
        };
        const auto nearest = std::ranges::min_element(groups, {}, distanceTo);
        if (nearest != groups.end() && distanceTo(*nearest) <= kWidestGroup) {
            (*nearest)->group.push_back(zombie);
        } else {
            groups.push_back(std::make_shared<SkillLaunch>(launch));
            groups.back()->group = {zombie};
        }
    }
    if (!groups.empty()) ShowBadge(launch.kind);
    hands.Stop();
    hands = player.StartRoutine(RaiseHands(groups));
}

// ---- BloodSeeker marks all enemies for some seconds. When a marked enemy is hit again, his mark bursts

void LaunchedSkills::LaunchBloodSeeker(SkillLaunch& launch) {
    const TemplateRef mark = BundleUtil::LoadGameObjectFromBundle("BloodSeeker", "FX_BloodSeeker_Marker");
    if (!mark) return;
    const float seconds = player.gun->bloodSeekerDuration;
    launch.damage *= player.gun->bloodSeekerDmgRate;
    ShowBadge(launch.kind);
    // A ring on the HUD shows how long the marks stay.
    GuiManager::instance()->shotPopupController->shotPopup->CreateEffectTimer(seconds);
    if (blood) blood->TakeMarksOff();  // the marks of an earlier launch that is still running
    for (const auto& zombie : Targets::All()) launch.Mark(*zombie, mark);
    blood = launch.shared_from_this();
    bloodWindow.Stop();  // the end of the earlier launch would take the new marks off
    bloodWindow = player.StartRoutine(TakeBloodMarksOff(seconds));
}

Routine<> LaunchedSkills::TakeBloodMarksOff(float after) {
    co_await Seconds(after);
    const LaunchRef ended = std::exchange(blood, nullptr);
    ended->TakeMarksOff();
}

void LaunchedSkills::BurstBloodMark(const ZombieBase& enemy) {
    if (!blood) return;
    if (const auto mark = blood->MarkOn(enemy)) mark->Burst();
}

}  // namespace Orvale
