#include <algorithm>
#include <limits>

#include "battle/camera_slow_motion.h"
#include "battle/slowmotion_controller.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/cheats/fast_play.h"
#include "debug/cheats/panel_cheat_buttons.h"
#include "debug/commands/command.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/figure.h"
#include "engine/render/visual.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/tower/tower_info_view.h"
#include "terms/d_layer.h"
#include "terms/gun_id.h"
#include "terms/zombie_model.h"
#include "tutorial/battle_lesson.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/map/control_map_view.h"
#include "zombies/body/shadow_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

// The largest numbers that commands accept.
constexpr int kFarthestMission = 100'000, kMostFarmPlays = 1'000, kFastestTime = 100;
constexpr int kFirstSearchedBattle = 10, kBattlesSearched = 1000;  // for -find_zb
constexpr int kLastMissionOfTutorial = 3;

// ---- Missions

// All missions up to this one count as won.
void WinUpTo(int mission) {
    if (!ControlMapView::instance()) throw engine::Error("there is no world map now");
    ControlMapView::instance()->CheatMission(mission);
}

// For -mission and -skip. All missions up to this one count as won. With `forces`, each battle is also this
// mission from now on. Without it, the tutorial is skipped, and only the answer speaks of a forced mission.
Answer JumpToMission(int mission, bool forces) {
    if (mission > kFarthestMission) return OutOfRange("The mission", 0, kFarthestMission);
    if (mission < 1) {
        FastPlay::SetMission(0);  // 0 for no forced mission
        return "Remove force mission ";
    }
    if (forces)
        FastPlay::SetMission(mission);
    else
        QuickTutorial::SetSkipTutorial(true);
    WinUpTo(mission);
    return Format("Force mission {0}", mission);
}

// The enemy that -find_zb looks for, either by his id or by his kind and level.
struct WantedZombie {
    int id = 0;  // 0 if the kind is given
    ZombieModel model = ZombieModel::None;
    int level = 0;  // 0 for any level

    bool Is(int zombieId, bool mindsLevel) const {
        const ZombieRecord* row = ConfigManager::instance()->configZombie()->GetZombieRecord(zombieId);
        if (!row) return false;
        if (id > 0) return id == zombieId;
        return model != ZombieModel::None && ZombieModel{row->zombieType} == model &&
               (!mindsLevel || level == 0 || level == row->level);
    }

    // If the battle has a boss of its own, only he counts, whatever his level is.
    bool IsIn(const BattleConfig& battle) const {
        if (battle.bossID != 0) return Is(battle.bossID, /*mindsLevel=*/false);
        // Three tables contain waves. `SpawnV2` is the number of the battle's table.
        const ConfigMission* waves =
            ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
        const auto isWanted = [&](const auto* spawn) { return Is(spawn->IDZombie, /*mindsLevel=*/true); };
        return waves && std::ranges::any_of(waves->GetConfigByMission(battle.missionID), isWanted);
    }
};

// -find_zb ENEMY [FIRST MISSION] [LEVEL] looks for a mission with this enemy, and makes it the next mission
// on the map. ENEMY is an id or a name.
Answer FindZombie(const Line& line) {
    WantedZombie wanted{.id = line.Int(), .level = line.Size() > 3 ? line.Int(3) : 0};
    if (!engine::ParseInt(line.Text(1))) {
        const auto* model = DescribedEnum(ZombieModel{}).Find(line.Text(1));
        if (!model) return "Cannot parse " + line.Text(1);
        wanted.model = static_cast<ZombieModel>(model->value);
    }
    const int first = std::max(line.Size() > 2 ? line.Int(2, kFirstSearchedBattle) : kFirstSearchedBattle, 1);
    for (int id = first; id <= kFarthestMission && id < first + kBattlesSearched; ++id) {
        const BattleConfig* battle =
            ConfigManager::instance()->configBattle()->GetConfigByID(id, MissionType::Normal);
        if (!battle || !wanted.IsIn(*battle)) continue;
        QuickTutorial::SetSkipTutorial(true);
        WinUpTo(id - 1);
        return Format("Zombie {0} spawn at mission {1}",
                      wanted.id > 0 ? line.Text(1) : engine::ToText(wanted.model), id);
    }
    return Format("Zombie {0} spawns in no mission", line.Text(1));
}

// Gives the player what he would have after the tutorial: the first missions won, and the AK47 beside his
// first gun. If a battle runs, it is won.
Answer CompleteTutorial(const Line&) {
    constexpr int kSecondGun = static_cast<int>(GUNID::AK47);
    // A lesson may have stopped the time. This comes first, because WinUpTo fails where there is no map.
    TimeScaleManager::SetTimeScale(1);
    QZ2TutorialController::StopTutorial();
    for (const auto& lesson : engine::FindAll<BattleLesson>()) lesson->Object().SetActive(false);
    WinUpTo(kLastMissionOfTutorial);

    DSystem& system = *DSystem::instance();
    system.InventoryUpdate(kSecondGun, system.userData->GunLevel(), /*unlock=*/true);
    system.EquipedItems(DataPlayerDefault::Default_SlotEqui1,
                        ConfigManager::instance()->configItem()->GetAllConfigDefault().at(0)->idItem);
    system.EquipedItems(DataPlayerDefault::Default_SlotEqui2, kSecondGun);
    if (MainUIEvent::Current() && system.isGameStarted) PanelCheatButtons::EndBattle(/*won=*/true);
    return {};
}

// Sets the floor of the tower that the player fights on next.
Answer SetTowerFloor(const Line& line) {
    if (line.Int() > kFarthestMission) return OutOfRange("The floor", 1, kFarthestMission);
    TowerInfoView::SetCurTower(line.Int());
    return Format("Cheat TowerMode to level {0}", line.Int());
}

// Sets the level of the farm mode, although the answer says "Add". Players know this mode as the hijack.
Answer SetFarmLevel(const Line& line) {
    const int level = line.Int(1, /*otherwise=*/1);
    FarmModeManager::Instance()->CheatAddLevel(level);
    return Format(" Add FarmMode Level{0}", level);
}

// Gives more plays of the farm mode today. With `forAds`, the player has to watch an ad for each of them.
Answer AddFarmPlays(const Line& line, bool forAds) {
    const int plays = line.Int(1, /*otherwise=*/3);
    if (plays < -kMostFarmPlays || plays > kMostFarmPlays)
        return OutOfRange("Plays", -kMostFarmPlays, kMostFarmPlays);
    FarmModeManager::Instance()->CheatAddLimitPerDay(plays, forAds);
    return Format(" Add FarmMode Limit{0}", plays);
}

// How many bosses the player has killed in the Outbreak event ("EST" in names).
Answer SetEventBossKills(const Line& line) {
    DSystem::instance()->userData->EST_NumOfBossKill = line.Int();
    return Format("Set event boss killed = {0}", line.Int());
}

// ---- The battle's switches

// The player begins each battle with this health. A number below 1 gives him his usual health again.
Answer SetHealth(const Line& line) {
    DSystem::instance()->cheatHp = line.Int();
    return Format("set player hp {0}", line.Int());
}

// The speed lasts until the game sets another one, for example for a slow motion.
Answer SetTimeScale(const Line& line) {
    if (line.Decimal() < 0 || line.Decimal() > kFastestTime)
        return OutOfRange("The timescale", 0, kFastestTime);
    engine::Time::SetScale(line.Decimal());
    return Format("Set timescale {0}", line.Decimal());
}

// Sets the flag if the argument is 1, else clears it. The answer repeats the line without its dash.
Answer SwitchByOne(bool& flag, const Line& line) {
    flag = line.Int() == 1;
    return Format("{0} {1}", line.Text(0).substr(1), line.Int());
}

// Returns an object that only exists during a battle.
template <class Part>
Part& OfBattle(const engine::Ref<Part>& part) {
    if (!part) throw engine::Error("there is no battle now");
    return *part;
}

// With 1, every kill starts a slow motion.
Answer AlwaysSlowMotion(const Line& line) {
    return SwitchByOne(OfBattle(SlowmotionController::Instance()).AlwaysActive, line);
}
// The kill cam is the slow motion in which the camera follows a deadly bullet. With 1, it shows each kill
// that it can show, not only some.
Answer AlwaysKillCam(const Line& line) {
    return SwitchByOne(OfBattle(CameraSlowMotion::instance()).LastShot100, line);
}
// The same switch as in the settings. Despite its name, `isEnableXRay` allows the kill cam.
Answer AllowKillCam(const Line& line) {
    return SwitchByOne(DSystem::instance()->userData->isEnableXRay, line);
}

// Would limit how many kinds of enemies stay loaded. It has no effect, because nothing asks whether there are
// too many (ZombiePoolManager::IsOverloadPool).
Answer SetPoolSize(const Line& line) {
    ZombiePoolManager::PoolSize() = line.Int();
    return "Change zombie pool size = " + line.Text(1);
}

// "-autoplay on" or "-autoplay off". Other arguments do nothing.
Answer SwitchAutoPlay(const Line& line) {
    return line.Flag() ? FastPlay::instance()->AutoPlayClick(*line.Flag()) : Answer();
}

// With 1, the camera draws nothing behind the fog.
Answer FollowFog(const Line& line) {
    const bool isOn = line.Int() == 1;
    DSystem::instance()->camFogDepend = isOn;
    return Format("Set Camera Depend On Fog Weather {0}", isOn);
}

// Has no effect but the answer, because the game doesn't read this value.
Answer CacheMeshes(const Line& line) {
    FastPlay::instance()->useCacheOriginalMesh = line.Int() > 0;
    return Format("use cache original mesh: {0}", line.Int());
}

// Chooses how the game finds the place of a wound. The numbers are those of BloodyBulletHole::MyType.
Answer SetBulletHoles(const Line& line) {
    DSystem::instance()->BloodyBulletHoleType = line.Int();
    return {};
}

// ---- Enemies and the scene
// Most of these commands take a number: 0 switches something off, and 1 switches it on again.

// The handler of a command that calls `act` for each enemy in the scene, with the command's number.
template <void (*act)(ZombieBase&, int)>
Answer EachZombie(const Line& line) {
    const ZombiePoolManager::List zombies = OfBattle(DSystem::instance()->zombilePool).Zombies();
    const int number = line.Size() > 1 ? line.Int() : 0;
    for (const auto& zombie : zombies) act(*zombie, number);
    return {};
}

constexpr bool kWithInactive = true;  // for GetBelow, GetAllBelow and FindAll

void ShowZombie(ZombieBase& zombie, int on) { zombie.Object().SetActive(on > 0); }

void ShowFigure(ZombieBase& zombie, int on) {
    for (const auto& visual : zombie.Object().GetAllBelow<engine::Visual>(kWithInactive))
        visual->SetEnabled(on > 0);
}

void ShowShadow(ZombieBase& zombie, int on) {
    if (const auto shadow = zombie.Object().GetBelow<ShadowController>(kWithInactive))
        shadow->Object().SetActive(on > 0);
}

void RunAnimator(ZombieBase& zombie, int on) {
    if (const auto animator = zombie.GetAnimator()) animator->SetEnabled(on > 0);
}

// Sets how carefully enemies walk around each other: 0 is low, 1 medium, and any other number high.
void SetAvoidance(ZombieBase& zombie, int quality) {
    using enum engine::Avoidance;
    const auto agent = zombie.GetNavMeshAgent();
    if (!agent) return;
    if (quality == 0)
        agent->SetAvoidance(Low);
    else
        agent->SetAvoidance(quality == 1 ? Medium : High);
}

// Logs the enemy's row in the mission's table, and whether he acts already, has been removed, and is dead.
void LogZombie(ZombieBase& zombie, int) {
    engine::log::Info(Format("=======Zombie: {0};{1};{2};{3}", zombie.IDInMission, zombie.isStartedAction,
                             zombie.isDespawned, zombie.isDeadAlready));
}

Answer ShowGround(const Line& line) {
    for (const auto& visual : engine::FindAll<engine::Visual>(kWithInactive))
        if (visual->Object().IsActive() && visual->Object().Layer() == static_cast<int>(DLayer::Ground))
            visual->SetEnabled(line.Int() > 0);
    return {};
}

// Hides all objects whose names contain the text. The same text again shows them. The console itself, and the
// objects above it, are never hidden.
Answer ToggleObjects(const Line& line) {
    FastPlay& console = *FastPlay::instance();
    const auto matches = [&](const engine::SceneObject& object) {
        return !line.Text(1).empty() && object.Name().find(line.Text(1)) != std::string::npos;
    };
    const auto shownAgain =
        std::erase_if(console.objectsOnOff, [&](const engine::Ref<engine::SceneObject>& object) {
            if (!object || !matches(*object)) return false;
            object->SetActive(true);
            return true;
        });
    if (shownAgain > 0) return {};

    std::vector<engine::Ref<engine::SceneObject>> found;
    for (const auto& component : engine::FindAll<engine::Component>())
        for (engine::SceneObject* object = &component->Object(); object; object = object->Parent())
            if (matches(*object) && !console.Object().IsBelow(*object) && !object->IsBelow(console.Object()))
                found.emplace_back(object);
    for (const auto& object : found) {
        if (!object || !object->IsActiveSelf()) continue;
        object->SetActive(false);
        console.objectsOnOff.push_back(object);
    }
    return {};
}

}  // namespace

Family MissionsAndBattles() {
    using enum Rule;
    using enum Count;
    return {
        {"-mission", {Strict}, [](const Line& line) { return JumpToMission(line.Int(), /*forces=*/true); }},
        {"-skip", {Strict}, [](const Line& line) { return JumpToMission(line.Int(), /*forces=*/false); }},
        {"-find_zb", {Text}, FindZombie, AtLeast},
        {"-complete_tutorial", {}, CompleteTutorial},
        {"-towermode", {Lenient}, SetTowerFloor},
        {"-fm_lv", {Lenient}, SetFarmLevel},
        {"-fm_limit", {Lenient}, [](const Line& line) { return AddFarmPlays(line, /*forAds=*/false); }},
        {"-fm_limit_ad", {Lenient}, [](const Line& line) { return AddFarmPlays(line, /*forAds=*/true); }},
        {"-eventbosskill", {Guarded}, SetEventBossKills, Exactly},
        {"-hp", {Guarded}, SetHealth},
        {"-timescale", {GuardedDecimal}, SetTimeScale},
        {"-sm100", {Lenient}, AlwaysSlowMotion},
        {"-ls100", {Lenient}, AlwaysKillCam},
        {"-lsonoff", {Lenient}, AllowKillCam},
        {"-zombie_pool_size", {Strict}, SetPoolSize, AtLeast},
        {"-autoplay", {Text}, SwitchAutoPlay},
        {"-camset", {Guarded}, FollowFog},
        {"-cachemesh", {Guarded}, CacheMeshes},
        {"-bbh", {Strict}, SetBulletHoles, AtLeast},
        {"-onoffZombie", {Strict}, EachZombie<ShowZombie>},
        {"-onoffMesh", {Strict}, EachZombie<ShowFigure>},
        {"-onoffShadow", {Strict}, EachZombie<ShowShadow>},
        {"-onoffAnimator", {Strict}, EachZombie<RunAnimator>},
        // Would set how many bones move a point of a figure. It has no effect, as here it is always one bone.
        {"-bone", {Strict}, [](const Line&) { return Answer(); }},
        {"-agent", {Strict}, EachZombie<SetAvoidance>},
        {"-logZombie", {}, EachZombie<LogZombie>},
        {"-onoffScene", {Strict}, ShowGround},
        {"-opt1", {Text}, ToggleObjects},
    };
}

}  // namespace Orvale::Commands
