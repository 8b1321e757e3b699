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

void LaunchedSkills::Launch(DamageType kind, ZombieBase* hit, Vec3 hitPoint, double damage) {
    using enum DamageType;
    const bool isDart = IsOneOf(kind, {Exterminatus, ExterminatusPre});  // there is one already
    if (const LaunchRow* row = isDart ? nullptr : LaunchRow::Of(kind)) {
        ZombieBase* const target = row->Choose(player, hit);
        if (target || row->whom == LaunchRow::Nobody)
            LaunchOne(*row, *Begin(kind, target, hitPoint,
                                   damage * (row->rate ? player.gun.Get()->*row->rate : 1)));
        return;
    }
    const auto launch = Begin(kind, hit, hitPoint, damage);
    if (kind == BloodSeeker) return LaunchBloodSeeker(*launch);
    if (kind == UAVFireScout) {
        UAVFireScout::Launch(*launch);
        return ShowBadge(kind);
    }
    if (!hit) return;
    if (kind == HellBeckon) return LaunchHands(*launch);
    if (hit->isBehindWall(player.Object())) return;
    if (kind == Bus1) LaunchBus(*launch);
    if (kind == Bomb) LaunchBombs(*launch);
    if (IsOneOf(kind, {Spartan, RainingArrow})) LaunchRain(*launch);
    if (isDart) LaunchExterminatus(*launch);
}

LaunchedSkills::Launched LaunchedSkills::Begin(DamageType kind, ZombieBase* target, Vec3 hitPoint,
                                               double damage) const {
    const auto launch = std::make_shared<SkillLaunch>();
    launch->player = player;
    launch->skin = *player.gun;
    launch->kind = kind;
    launch->damage = damage;
    launch->target = target;
    launch->hitPoint = hitPoint;
    return launch;
}

void LaunchedSkills::LaunchOne(const LaunchRow& row, SkillLaunch& launch) {
    Stand stand;
    if (!row.place(launch, stand)) return;
    if (row.badge == LaunchRow::Placed || row.badge == LaunchRow::MainPlaced)
        ShowBadge(row.kind, row.badge == LaunchRow::MainPlaced);
    if (row.sound != EffectID::None) SoundManager::instance()->PlayAudio2D(row.sound);

    Ref<SkillItem> item = Held(row.kind);
    if (!item) item = launch.Spawn<SkillItem>(row.Original(), stand);
    if (!item) return;
    if (row.isHeld && item->IsOut()) {  // the bullet before this one may have ended the battle
        held[row.kind] = item;
        launch.Renew(*item);
    }
    if (row.badge == LaunchRow::Spawned) ShowBadge(row.kind);
}

void LaunchedSkills::ShowBadge(DamageType kind, bool mainOnly) const {
    if (const auto hud = MainUIEvent::Current(); hud && (!mainOnly || player.IsRelatingToMain()))
        hud->ShotPopupByDamageType(kind, ePopup::None);
}

// ---- What he holds

Ref<SkillItem> LaunchedSkills::Held(DamageType kind) const {
    const auto item = held.find(kind);
    return item != held.end() && item->second && item->second->IsOut() ? item->second : nullptr;
}

void LaunchedSkills::PutAway(DamageType kind) {
    if (const auto item = Held(kind)) item->End();
}

void LaunchedSkills::MakeReady(DamageType kind, bool isWanted, const char* place) {
    if (!isWanted) return PutAway(kind);
    if (Held(kind)) return;
    const auto at = FindNearestBelow(player.Object(), place);
    const Stand stand{at ? at->Position() : player.Position(), at ? at->Turn() : player.Turn()};
    const auto launch = Begin(kind, nullptr, {}, 0);
    held[kind] = launch->Spawn<SkillItem>(LaunchRow::Of(kind)->Original(), stand);
}

void LaunchedSkills::TakeUpGun() {
    const GunSkills& gun = *player.gun;
    MakeReady(DamageType::Ghost, gun.ActiveGhostRate >= 1, "ghost_pos");
    MakeReady(DamageType::WindWall, gun.windWallRate > 0, ".");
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

// The longer time and the shorter pause of the two guns.
void LaunchedSkills::CheckHologramSkill() {
    const DSystem& system = *DSystem::instance();
    const UpgradeWeaponRecord* guns[] = {player.IsMain() ? system.GetCurEquipedGun(0) : player.gun->gunConfig,
                                         player.IsMain() ? system.GetCurEquipedGun(1) : nullptr};
    float seconds = 0, pause = kInfinity;
    bool hasNova = false;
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

// Both use the one that he holds.
void LaunchedSkills::LaunchExterminatus(SkillLaunch& launch) {
    const auto premium = Held(DamageType::ExterminatusPre);
    const auto dart = premium ? premium : Held(DamageType::Exterminatus);
    if (!dart) return;
    launch.Renew(*dart);
    ShowBadge(launch.kind);
}

void LaunchedSkills::LaunchBus(SkillLaunch& launch) {
    using enum ZombieModel;
    const bool isMain =
        player.gun->busRateMain > static_cast<float>(DSystem::instance()->random.Range(0, 100));
    launch.kind = isMain ? DamageType::Bus1 : DamageType::Bus2;
    launch.damage *= isMain ? player.gun->busDmgMainRate : player.gun->busDmgSubRate;
    launch.place = launch.target->Position();
    const ZombieModel model = launch.target->GetZombieType();
    if ((isMain && model == CrawlCeiling) || IsOneOf(model, {Desmodus, Bat, Jumper, JumperElite, Raven}))
        launch.place = Navigation::Nearest(launch.place + Vec3::Up() * 2, 20).value_or(launch.place);
    launch.Spawn<SkillItem>(BundleUtil::LoadSkillGameObject("Skill_Bus", "FX_BusSkill"), {launch.place});
}

// ---- Rains, bombs and hands

namespace {

constexpr int TOTAL_RAINING = 3, MAX_SPEAR_PER_ZB = 16;
constexpr float RAINING_INTERVAL = 2, SPEAR_SPAWN_AREA_RADIUS = 4, SPEAR_TARGET_AREA_RADIUS = 4.5f,
                SPEAR_SPAWN_HEIGHT = 8;

// Each volley falls where the target is by then, or was last.
Routine<> Rain(std::shared_ptr<SkillLaunch> rain, TemplateRef original, int volleys) {
    LastPlace target(rain->target);
    for (int volley = 0; volley < volleys; ++volley) {
        for (int i = 0; i < MAX_SPEAR_PER_ZB; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * SPEAR_TARGET_AREA_RADIUS;
            const auto spear = std::make_shared<SkillLaunch>(*rain);
            spear->place = target.Get() + Vec3(aside.x, 0, aside.y);
            const Vec3 start = spear->place + Vec3::Up() * SPEAR_SPAWN_HEIGHT +
                               Random::InsideUnitSphere() * SPEAR_SPAWN_AREA_RADIUS;
            spear->Spawn<SkillItem>(original, Stand(start, Rotation::Look(target.Get() - start)));
        }
        co_await Seconds(RAINING_INTERVAL);
    }
}

// One after another, as long as somebody of the group lives.
Routine<> RaiseHands(std::vector<std::shared_ptr<SkillLaunch>> groups) {
    co_await EndOfFrame();
    const TemplateRef original = BundleUtil::LoadGameObjectFromBundle("HellBeckon", "FX_HellBeckon");
    for (const auto& launch : groups) {
        if (std::ranges::none_of(launch->group, &ZombieHandle::IsAlive)) continue;
        const ZombieHandle first = *std::ranges::find_if(launch->group, &ZombieHandle::IsAlive);
        const float height = first->traits->hangsHigh ? -0.5f : 0.5f;
        const auto ground = Physics::Raycast(first->Position() + Vec3::Up() * height, -Vec3::Up(), 15,
                                             DDefine::WallLayerMask);
        if (ground) {
            const Vec3 way = (launch->player->Position() - ground->point).Flat();
            launch->size = first->traits->isHuge ? 4 : 1;
            launch->place = ground->point - way.Normalized() * (launch->size + 0.75f);
            launch->Spawn<SkillItem>(original, Stand(ground->point, Rotation::Look(way), Vec3::One() * 1.5f));
        }
        co_await Seconds(0.25f);
    }
}

}  // namespace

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
    ShowBadge(launch.kind, true);
}

// The bombers' shadow crosses the player on its way to the target, whose ground is then bombed.
void LaunchedSkills::LaunchBombs(SkillLaunch& launch) {
    const auto ground = Navigation::Nearest(launch.target->Position() + Vec3::Up() * 2, 10);
    if (!ground) return;
    const Vec3 forward = player.Object().Forward(), start = player.Position() - forward * 2;
    launch.place = *ground;
    launch.damage *= player.gun->bombDmgRate;
    launch.Spawn<SkillItem>(BundleUtil::LoadGameObject("Effects/BombCarpet/FX_BombShadow"),
                            {start, Rotation::Look(launch.target->Position() - player.Position())});
    launch.Spawn<SkillItem>(BundleUtil::LoadGameObject("Effects/BombCarpet/FX_BombFloor"),
                            {*ground, Rotation::Look((player.Position() + forward * 2 - *ground).Flat())});
    SoundManager::instance()->PlayAudio2D(EffectID::BombLaser);
    ShowBadge(launch.kind, true);
}

// A hand for each group of enemies who stand within a metre of its centre.
void LaunchedSkills::LaunchHands(SkillLaunch& launch) {
    std::vector<Launched> groups;
    const auto centre = [](const Launched& group) {
        Vec3 sum;
        for (const ZombieHandle& zombie : group->group) sum += zombie->Position();
        return sum / static_cast<float>(group->group.size());
    };
    for (const auto& zombie : Targets::InBall(launch.target->Position(), 10)) {
        const auto way = [&](const Launched& group) { return Distance(centre(group), zombie->Position()); };
        const auto nearest = std::ranges::min_element(groups, {}, way);
        if (nearest != groups.end() && way(*nearest) <= 1) {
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

// ---- Marks that a later hit bursts

void LaunchedSkills::LaunchBloodSeeker(SkillLaunch& launch) {
    const TemplateRef mark = BundleUtil::LoadGameObjectFromBundle("BloodSeeker", "FX_BloodSeeker_Marker");
    if (!mark) return;
    const float seconds = player.gun->bloodSeekerDuration;
    launch.damage *= player.gun->bloodSeekerDmgRate;
    ShowBadge(launch.kind);
    GuiManager::instance()->shotPopupController->shotPopup->CreateEffectTimer(seconds);
    if (blood) blood->TakeMarksOff();
    for (const auto& zombie : Targets::All()) launch.Mark(*zombie, mark);
    blood = launch.shared_from_this();
    bloodWindow.Stop();  // the first one's end would close this one, too
    bloodWindow = player.StartRoutine(TakeBloodMarksOff(seconds));
}

Routine<> LaunchedSkills::TakeBloodMarksOff(float after) {
    co_await Seconds(after);
    std::exchange(blood, nullptr)->TakeMarksOff();
}

void LaunchedSkills::BurstBloodMark(const ZombieBase& enemy) {
    if (!blood) return;
    if (const auto mark = blood->MarkOn(enemy)) mark->Burst();
}

}  // namespace Orvale
