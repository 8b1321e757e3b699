#include "battle/gameplay.h"
#include "battle/hittable_object.h"
#include "battle/level/route_managers.h"
#include "battle/level/target_position_zombie.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_battle_farm_mode.h"
#include "config/tables/battles/config_level_info.h"
#include "config/tables/battles/config_player_position.h"
#include "core/component_cache.h"
#include "engine/navigation/navigation_surface.h"
#include "engine/scene/scene.h"
#include "engine/scene/spawn_pool.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "meta/boosters/booster_manager.h"
#include "player/buff_modifier_controller.h"
#include "player/input_manager.h"
#include "player/player_controller.h"
#include "terms/appearance_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

constexpr bool kWithInactive = true;  // FindFirst and FindAll then also find inactive objects

// Reads "x;y;z".
engine::Vec3 PointOf(std::string_view text) {
    const auto parts = engine::Split(text, ";", engine::EmptyParts::Drop);
    const auto number = [&](std::size_t i) { return engine::ParseReal(parts.at(i)).value_or(0); };
    return {number(0), number(1), number(2)};
}

}  // namespace

// Classic walkers follow invisible agents ("explorers"). One pool holds these agents, the other the walkers'
// models.

engine::SpawnPool& DSystem::explorerPool() { return engine::SpawnPool::Named("Explorers"); }

engine::SpawnPool& DSystem::meshPool() { return engine::SpawnPool::Named("Meshes"); }

// Finds what a bullet hits, by its collider.
ComponentCache<IHittable>& DSystem::ColliderCache() {
    static engine::PerRun<ComponentCache<IHittable>> cache;
    return *cache;
}

void DSystem::ClearColliderMapCache() { ColliderCache().Clear(); }

// Runs at the start of each battle: creates the player, and shows the HUD.
void DSystem::Init() {
    BoosterManager::OnStartGame();
    player = engine::Template::Named("Prefab/Player/Player")->Clone()->Get<PlayerController>();
    explorerPrefab = engine::Template::Named("Prefab/Zombie/Explorer");
    explorer_Player = engine::Template::Named("Prefab/Player/Explorer_Player");  // the player's own agent
    player->SetPosition(TargetPositionZombie::instance()->Position() + TargetPositionZombie::kFeetToEye);
    players = {player};
    RaidBossController::SpawnSquad();  // the allies of a squad raid; does nothing in other battles
    if (const auto hud = MainUIEvent::Current()) hud->playerCtrl = player;
    if (!inputManager) inputManager = engine::FindFirst<InputManager>(kWithInactive);
    if (inputManager) inputManager->SetPlayer(*player);
    if (!zombilePool) zombilePool = engine::FindFirst<ZombiePoolManager>(kWithInactive);

    GuiManager& host = *GuiManager::instance();
    host.Show(host.mainUIController);
    host.Show(host.playerBehitController);
    host.Show(host.shotPopupController);
    host.Show(host.comboController);
    host.Show(host.radaController);
}

// Switches on the objects of the scene that a battle needs.
void DSystem::ActiveObjectNeeded() {
    for (const auto& routes : engine::FindAll<FlyRouteManager>(kWithInactive))
        routes->Object().SetActive(true);
    ActiveNavMesh();
    if (const auto director = engine::FindFirst<Gameplay>(kWithInactive)) director->Object().SetActive(true);
}

void DSystem::ActiveNavMesh() {
    const auto surface = engine::FindFirst<engine::NavigationSurface>(kWithInactive);
    if (surface && surface->Object().Parent()) surface->Object().Parent()->SetActive(true);
}

engine::Ref<BuffModifierController> DSystem::BuffModifierController() {
    if (!buffModifier) buffModifier = Object().GetBelow<Orvale::BuffModifierController>();
    if (!buffModifier) buffModifier = Object().Add<Orvale::BuffModifierController>();
    return buffModifier;
}

// ---- Where the player stands

std::vector<engine::Ref<PlayerController>> DSystem::GetPlayersInRange(engine::Vec3 point,
                                                                      float radius) const {
    std::vector inRange = players.empty() ? std::vector{player} : players;
    std::erase_if(inRange,
                  [&](const auto& each) { return !each || Distance(each->Position(), point) > radius; });
    return inRange;
}

// The number of the place where the player stands, among the places of the scene. The hijack (FarmMode) has a
// table of its own for it. In the daily raid (RaidBoss_QZ2) and in the tower (Extreme) he can't change his
// place.
int DSystem::GetPlayerPosIndex() const {
    const BattleConfig* battle = GetCurBattleSelect();
    if (!battle) return 0;
    if (missiontype() == MissionType::FarmMode) {
        const auto* farm =
            ConfigManager::instance()->configBattleFarmMode()->GetRecordByBattleId(battle->battleInfoID);
        return farm ? farm->playerPositionId : 0;
    }
    // Nothing sets EnablePlayerMove at the moment, so the player always has the battle's own place.
    const bool canMove = missiontype() != MissionType::RaidBoss_QZ2 && missiontype() != MissionType::Extreme;
    return canMove && player && player->EnablePlayerMove ? player->PlayerMovePos : battle->PlayerPos;
}

// Battles of the newest kind (SpawnV3) have this point in the table of levels. Other battles have only the
// place of the player's eyes, by scene and number. A squad raid has neither: the player stays where he is.
std::optional<engine::Vec3> DSystem::StandPointOnGround() const {
    if (IsUseZombieSpawnV3(GetCurBattleSelect())) {
        const int mission = Gameplay::instance()->missionID;
        const auto* level = ConfigManager::instance()->ConfigLevelInfo()->FindFirst(
            [&](const ConfigLevelInfoRecord& row) { return row.Mission == mission; });
        return level ? std::optional(PointOf(level->PlayerPosition)) : std::nullopt;
    }
    if (missiontype() == MissionType::RaidBoss) return std::nullopt;
    const auto* eye = ConfigManager::instance()->configPlayerPos()->GetConfigBySceneId(
        static_cast<int>(curSceneID), GetPlayerPosIndex());
    if (!eye) return std::nullopt;
    return engine::Vec3{eye->PosX, eye->PosY, eye->PosZ} - TargetPositionZombie::kFeetToEye;
}

// Enemies run to TargetPositionZombie, so that point moves with the player.
void DSystem::ResetPlayerPos() {
    if (const auto feet = StandPointOnGround()) {
        TargetPositionZombie::instance()->SetPos(*feet);  // what GetPos answers until the next frame
        TargetPositionZombie::instance()->SetPosition(*feet);
        player->SetPosition(*feet + TargetPositionZombie::kFeetToEye);
    }
    player->SetupWindWallSkill();  // moves the skills that stand beside the player to his new place
}

// Scenes with long distances. Auto-aim reaches less far there. The second list has some more scenes.

bool DSystem::IsPlayLongRangeMap() const {
    return curSceneID == SceneID::Slum || curSceneID == SceneID::RailRoad;
}

bool DSystem::IsPlayLongRangeMapV2() const {
    return IsPlayLongRangeMap() || curSceneID == SceneID::ChinaTown || curSceneID == SceneID::Biolab ||
           curSceneID == SceneID::Harbour;
}

// About how many seconds an enemy's entrance takes.
float DSystem::TimePlayZombieAppear(AppearanceType type) {
    using enum AppearanceType;
    switch (type) {
        case Normal:
            return 1;
        case ClimbUp:
        case Falldown:
            return 4;
        case Jump:
        case CreepOut:
        case Jump_Window_1:
        case Jump_Window_2:
        case Jump_Window_3:
        case Jump_Window_4:
        case Jump_Lancan:
        case Jump_Any_Height:
        case Broken_Ceiling:
            return 3.5f;
        case Jump_Tube:
        case Jump_Container:
            return 5;
        default:
            return 0;
    }
}

}  // namespace Orvale
