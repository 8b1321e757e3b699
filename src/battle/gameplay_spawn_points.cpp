#include "battle/gameplay.h"
#include "battle/level/level_builder.h"
#include "battle/level/nav_mesh_link_manager.h"
#include "battle/level/zombie_placement.h"
#include "battle/portals/teleport_blocker.h"
#include "config/tables/battles/config_battle.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"

// The places at which enemies enter, and the portals of a battle.
namespace Orvale {

// In a squad raid, the spawn points are the children of the first child of Gameplay's object. The next two
// children belong to other battles.
void Gameplay::InitRaidbossSpawnPoints() {
    if (GameHub::instance()->missiontype() != MissionType::RaidBoss) return;
    Object().Child(2).SetActive(false);
    Object().Child(1).SetActive(false);
    const auto points = Object().Child(0).Children();
    zombieSpawnPoints.assign(points.begin(), points.end());
}

// Campaign missions have a plan with their own spawn points, way points and links (ways to jump and climb).
// All other battles use those of the scene. Called only with UseSpawnZombieVersion 2.
void Gameplay::InitSpawnPointV3() {
    const bool isMain = GameHub::instance()->missiontype() == MissionType::Normal;
    if (const auto& links = NavMeshLinkManager::instance()) links->ActiveNavMeshLinksDefault(!isMain);
    if (!isMain) return;
    LevelBuilder level(Object(), currBattle->idPosition);
    level.Build(currBattle->missionID, missionID);  // the two differ only in random daily missions
    zombieSpawnPointsDefault = zombieSpawnPoints;
    zombieSpawnPoints = level.spawnPoints;
    zombieWayPointsDefault = zombieWayPoints;
    zombieWayPoints = level.wayPoints;
}

// An index without a spawn point stands for the first one.
ZombiePlacement& Gameplay::PlacementAt(int index) const {
    return *zombieSpawnPoints.at(index >= 0 && index < std::ssize(zombieSpawnPoints) ? index : 0)
                ->Get<ZombiePlacement>();
}

engine::Vec3 Gameplay::GetSpawnPosition(int index) const { return PlacementAt(index).Position(); }

Gameplay::Entry Gameplay::getPositionComing(int index, bool isBonus, const Place& plane) {
    ZombiePlacement& placement = PlacementAt(index);
    Entry entry{.position = placement.Position(),
                .rotation = placement.zombieRotate,
                .appearance = placement.appearanceType,
                .longRangeAttack = placement.longRangeAttack,
                .fallDownHeight = placement.fallDownHeight,
                .placement = &placement};
    // There are two ways to jump through a window. Half of the enemies take the other one.
    if (entry.appearance == AppearanceType::Jump_Window_1 && engine::Random::Range(0, 100) < 50)
        entry.appearance = AppearanceType::Jump_Window_4;
    if (isBonus && plane) {
        entry.position = plane->Position();
        entry.rotation =
            engine::Rotation::Look(GameHub::instance()->player->Position() - entry.position).EulerAngles().y;
    } else {
        entry.target = placement.GetTargetShouldBeGo();
    }
    return entry;
}

// Adds the navigation mesh for an agent type, if there is a template for it. Most scenes contain the meshes
// for all their enemies, and need no template. GAME_STATE_ACTION_PHRASE is the battle itself, without its
// load.
void Gameplay::LoadNavMesh(int agentType) {
    const GameHub& system = *GameHub::instance();
    if (!navmeshSet.insert(agentType).second || system.gameCurState != GameState::GAME_STATE_ACTION_PHRASE)
        return;
    const std::string path =
        engine::Format("NavMesh/Data/{0}/{1}", system.curSceneID, engine::AgentTypeId(agentType)->name);
    if (const auto ground = engine::Template::Named(path)) ground->Clone();
}

// An entry "teleport:Lane" in the battle's `gift` brings the portal "Teleport_Lane".
void Gameplay::SetupBlockerConfig() {
    for (const std::string& entry : engine::Split(currBattle->gift, "|")) {
        const auto parts = engine::Split(entry, ":");
        if (parts.size() > 1 && parts[0] == "teleport") HandleBlockerTeleport(parts);
    }
}

void Gameplay::HandleBlockerTeleport(const std::vector<std::string>& parts) {
    if (!baseTeleport) {
        const auto original = BundleUtil::LoadGameObjectFromBundle(std::string(DDefine::CDN_BLOCKER_TELEPORT),
                                                                   "Teleport_" + parts[1]);
        if (!original) return;
        baseTeleport = original->Clone(engine::Vec3{})->Get<TeleportBlocker>();
        baseTeleport->Object().SetLocalScale(engine::Vec3::One());
    }
    baseTeleport->Init(parts);
}

}  // namespace Orvale
