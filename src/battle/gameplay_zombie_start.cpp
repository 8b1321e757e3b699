#include <algorithm>

#include "battle/boss_traits.h"
#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/level/area_manager.h"
#include "battle/level/zombie_placement.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_battle_farm_mode.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/dissolving.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/rada.h"
#include "ui/screens/hud/revive_ui.h"
#include "zombies/zombie_normal_new.h"

// Takes a prepared enemy from where it waits and sets it going. How it enters depends on its kind.
namespace Orvale {

namespace {

WayIn WayInOf(ZombieModel kind) {
    using enum ZombieModel;
    switch (kind) {
        case CrawlCeiling:
            return WayIn::Route;
        case Desmodus:
            return WayIn::FromEgg;
        case Bat:
        case MadGenius:
            return WayIn::AreaRoute;
        case Raven:
            return WayIn::Raven;
        case Boomer:  // no boss, but he enters like one
            return WayIn::WalkingBoss;
        default:
            return BossTraits::Of(kind).wayIn;
    }
}

constexpr int kFirstEggPoint = 10000;       // the first spawn point at which enemies come out of an egg
constexpr float kToadSpeedFactor = 1.5f;    // Toads are faster than the tables say
constexpr float kLessonSlowMotion = 0.01f;  // the pace of enemies while a hint is shown; 1 is the usual pace

void StartAt(ZombieBase& zombie, const ZombieSpawned& slot, const Gameplay::Entry& entry) {
    zombie.StartAction(slot.zombieId, entry.appearance, entry.position, slot.spawnPointIndex, entry.rotation);
}

void StartAtSpawnPoint(ZombieBase& zombie, const ZombieSpawned& slot, const Gameplay::Entry& entry) {
    zombie.attackAfterAppear = entry.longRangeAttack;
    zombie.fallDownHeight = entry.fallDownHeight;
    zombie.AppearHeight = entry.placement->AppearHeight;
    zombie.SkipFalldownStep0 = entry.placement->SkipFalldownStep0;
    zombie.AppearDistanceOfAnimationJumpAnyHeight = entry.placement->AppearJumpDistance;
    zombie.AppearHeightOfAnimationJumpRunAnyHeight = entry.placement->AppearJumpRunHeight;
    zombie.SetWayPoint(entry.target);
    zombie.SetOriginalSpeed(slot.zombieMoveSpeed * (slot.Kind() == ZombieModel::Toad ? kToadSpeedFactor : 1));
    zombie.SetAction(slot.zombieAction);
    StartAt(zombie, slot, entry);
}

void StartOnRoute(ZombieBase& zombie, const ZombieSpawned& slot, int route) {
    zombie.route = route;
    zombie.SetOriginalSpeed(slot.zombieMoveSpeed);
    zombie.StartAction(slot.zombieId, AppearanceType::Normal, /*pos=*/{}, /*index=*/0, /*zombieRotate=*/0);
}

// The second part of the action, which is separated by "|", is the number of the area from which the enemy
// attacks.
void TakeAttackArea(ZombieBase& zombie, const std::string& action) {
    const auto parts = engine::Split(action, "|");
    const auto number = parts.size() > 1 ? engine::ParseInt(parts[1]) : std::nullopt;
    if (const auto area = AreaManager::GetAttackAreaPosWithIndex(number.value_or(0)))
        zombie.AttackAreaRef = area;
}

// An enemy without a special entrance starts in the open street, in full view, so he fades in. The fade runs
// to its end even if he is hit or killed. A kill-cam ends the fade at once: it stops the time, and would show
// the enemy half faded.
engine::Routine<> Appear(engine::Ref<ZombieBase> zombie) {
    constexpr float kSeconds = 0.6f;
    bool isFilmed = false;
    for (float gone = 1; zombie && gone > 0 && !isFilmed; gone -= engine::Time::Delta() / kSeconds) {
        Dissolve(zombie->Object(), gone, /*seconds=*/0);
        isFilmed = CameraSlowMotion::IsRunning();  // the kill-cam's picture begins in the next frame
        co_await engine::NextFrame();
    }
    if (zombie) Dissolve(zombie->Object(), /*to=*/0, /*seconds=*/0);
}

// The spawn point of the hijack's armoured car.
int FarmBossPosition() {
    const int battle = DSystem::instance()->GetCurBattleSelect()->battleInfoID;
    const auto* row = ConfigManager::instance()->configBattleFarmMode()->GetRecordByBattleId(battle);
    return row ? row->bossPosition : 0;
}

}  // namespace

// Starts one prepared enemy. Only a bonus enemy of an AR battle enters at `plane`.
void Gameplay::StartZombieType(const ZombieSpawned& slot, const Place& plane) {
    // If the bot plays at a high speed, the game has its usual speed for the few frames of an entrance.
    if (CheatManager::Instance()->IsApplyCheat()) CheatManager::Instance()->ForceTimeScaleTo1();
    ZombieBase& zombie = *slot.zombieBase;
    zombie.SetPosition(ZOMBIE_HIDDEN_PLACE);
    Enter(zombie, slot, plane);
    if (zombie.zombieAppType == AppearanceType::Normal && !zombie.IsBoss()) StartRoutine(Appear(zombie));
    if (WayInOf(slot.Kind()) != WayIn::Vehicle) {
        zombie.SetHighlightColor(slot.highlightColor);
        zombie.SetBaseScore(slot.baseScore);
        SoundManager::instance()->ZombieAppear(slot.Kind(), zombie.Object());
    }
    if (DSystem::instance()->curSceneID != SceneID::Map)  // only battles have the radar ("rada")
        GuiManager::instance()->radaController->rada->CreateRada(zombie.Object());

    if (zombiesState == eZombiesState::SlowMotion) zombie.SetSlowMotion(kRageSlowMotion);
    if (*DTutorialManager::isSlowMotion) zombie.SetSlowMotion(kLessonSlowMotion);
    if (*ReviveUI::isNeedPauseZB) zombie.SetSlowMotion(0);  // while the player can choose to revive
}

void Gameplay::Enter(ZombieBase& zombie, const ZombieSpawned& slot, const Place& plane) {
    const int index = slot.spawnPointIndex;
    switch (const WayIn way = WayInOf(slot.Kind())) {
        case WayIn::SpawnPoint:
            return StartAtSpawnPoint(zombie, slot, getPositionComing(index, slot.isBonus, plane));
        case WayIn::Route:
            StartOnRoute(zombie, slot, index);
            return zombie.SetAction(slot.zombieAction);
        case WayIn::FromEgg: {
            // An egg has no spawn point of its own, so the enemy starts at the first one. Without an egg, the
            // index is the number of a route.
            const bool comesFromEgg = index >= kFirstEggPoint;
            if (comesFromEgg) zombie.SetPosition(getPositionComing(index, slot.isBonus, plane).position);
            return StartOnRoute(zombie, slot, comesFromEgg ? 0 : index);
        }
        case WayIn::AreaRoute:
        case WayIn::Raven:
            zombie.SetOriginalSpeed(slot.zombieMoveSpeed);
            StartAt(zombie, slot, /*entry=*/{});  // the route decides where the enemy starts
            zombie.SetAction(slot.zombieAction);
            if (way == WayIn::AreaRoute) TakeAttackArea(zombie, slot.zombieAction);
            return;
        case WayIn::WalkingBoss:
        case WayIn::StandingBoss: {
            Entry entry = BossEntry(slot, plane);
            if (way == WayIn::StandingBoss) {
                entry.appearance = AppearanceType::Normal;
            } else {
                zombie.attackAfterAppear = entry.longRangeAttack;
                if (entry.target) zombie.SetWayPoint(entry.target);
            }
            // A boss of the squad raid comes down from the air to this point.
            if (zombie.IsRaidbossBossWalk()) RaidBossController::Instance().appearPosEnd = entry.position;
            zombie.SetOriginalSpeed(slot.zombieMoveSpeed);
            return StartAt(zombie, slot, entry);
        }
        case WayIn::Vehicle: {
            const Entry entry = getPositionComing(FarmBossPosition(), slot.isBonus, plane);
            zombie.SetPosition(entry.position);
            return StartAt(zombie, slot, entry);
        }
    }
}

// Bosses enter at the scene's own spawn points, even if the mission brings others for its waves.
Gameplay::Entry Gameplay::BossEntry(const ZombieSpawned& slot, const Place& plane) {
    if (zombieSpawnPointsDefault.empty()) return getPositionComing(slot.spawnPointIndex, slot.isBonus, plane);
    const bool isKnown = slot.spawnPointIndex < std::ssize(zombieSpawnPointsDefault);
    const Place& point = zombieSpawnPointsDefault[isKnown ? slot.spawnPointIndex : 0];
    return {.position = point->Position(), .rotation = point->Get<ZombiePlacement>()->zombieRotate};
}

}  // namespace Orvale
