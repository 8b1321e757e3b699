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

constexpr int kFarthestMission = 100'000, kMostFarmPlays = 1'000, kFastestTime = 100;
constexpr int kFirstSearchedBattle = 10, kBattlesSearched = 1000, kMissionAfterTutorial = 3;

// ---- Missions

void WinUpTo(int mission) {
    if (!ControlMapView::instance()) throw engine::Error("there is no world map now");
    ControlMapView::instance()->CheatMission(mission);
}

// Up to it all count as won. Forced, it is also the next battle; else the tutorial is skipped.
Answer JumpToMission(int mission, bool forces) {
    if (mission > kFarthestMission) return OutOfRange("The mission", 0, kFarthestMission);
    if (mission < 1) {
        FastPlay::SetMission(0);
        return "Remove force mission ";
    }
    forces ? FastPlay::SetMission(mission) : QuickTutorial::SetSkipTutorial(true);
    WinUpTo(mission);
    return Format("Force mission {0}", mission);
}

struct WantedZombie {
    int id = 0;
    ZombieModel model = ZombieModel::None;
    int level = 0;  // 0: any

    bool Is(int zombieId, bool mindsLevel) const {
        const ZombieRecord* row = ConfigManager::instance()->configZombie()->GetZombieRecord(zombieId);
        if (!row) return false;
        if (id > 0) return id == zombieId;
        return model != ZombieModel::None && ZombieModel{row->zombieType} == model &&
               (!mindsLevel || level == 0 || level == row->level);
    }

    bool IsIn(const BattleConfig& battle) const {
        if (battle.bossID != 0) return Is(battle.bossID, false);
        const ConfigMission* waves =
            ConfigManager::instance()->GetConfigMission(battle.SpawnV2, battle.missionID);
        return waves && std::ranges::any_of(waves->GetConfigByMission(battle.missionID),
                                            [&](const auto* spawn) { return Is(spawn->IDZombie, true); });
    }
};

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

Answer CompleteTutorial(const Line&) {
    constexpr int kSecondGun = static_cast<int>(GUNID::AK47);
    TimeScaleManager::SetTimeScale(1);  // a lesson may have stopped it, and what follows may fail
    QZ2TutorialController::StopTutorial();
    for (const auto& lesson : engine::FindAll<BattleLesson>()) lesson->Object().SetActive(false);
    WinUpTo(kMissionAfterTutorial);

    DSystem& system = *DSystem::instance();
    system.InventoryUpdate(kSecondGun, system.userData->GunLevel(), true);
    system.EquipedItems(DataPlayerDefault::Default_SlotEqui1,
                        ConfigManager::instance()->configItem()->GetAllConfigDefault().at(0)->idItem);
    system.EquipedItems(DataPlayerDefault::Default_SlotEqui2, kSecondGun);
    if (MainUIEvent::Current() && system.isGameStarted) PanelCheatButtons::EndBattle(true);
    return {};
}

Answer SetTowerFloor(const Line& line) {
    if (line.Int() > kFarthestMission) return OutOfRange("The floor", 1, kFarthestMission);
    TowerInfoView::SetCurTower(line.Int());
    return Format("Cheat TowerMode to level {0}", line.Int());
}

Answer SetFarmLevel(const Line& line) {
    FarmModeManager::Instance()->CheatAddLevel(line.Int(1, 1));
    return Format(" Add FarmMode Level{0}", line.Int(1, 1));
}

Answer AddFarmPlays(const Line& line, bool forAds) {
    const int plays = line.Int(1, 3);
    if (plays < -kMostFarmPlays || plays > kMostFarmPlays)
        return OutOfRange("Plays", -kMostFarmPlays, kMostFarmPlays);
    FarmModeManager::Instance()->CheatAddLimitPerDay(plays, forAds);
    return Format(" Add FarmMode Limit{0}", plays);
}

Answer SetEventBossKills(const Line& line) {
    DSystem::instance()->userData->EST_NumOfBossKill = line.Int();
    return Format("Set event boss killed = {0}", line.Int());
}

// ---- The battle's switches

Answer SetHealth(const Line& line) {
    DSystem::instance()->cheatHp = line.Int();
    return Format("set player hp {0}", line.Int());
}

Answer SetTimeScale(const Line& line) {
    if (line.Decimal() < 0 || line.Decimal() > kFastestTime)
        return OutOfRange("The timescale", 0, kFastestTime);
    engine::Time::SetScale(line.Decimal());
    return Format("Set timescale {0}", line.Decimal());
}

// Answers with its own word, without the dash.
Answer SwitchByOne(bool& flag, const Line& line) {
    flag = line.Int() == 1;
    return Format("{0} {1}", line.Text(0).substr(1), line.Int());
}

template <class Part>
Part& OfBattle(const engine::Ref<Part>& part) {
    if (!part) throw engine::Error("there is no battle now");
    return *part;
}

Answer AlwaysSlowMotion(const Line& line) {
    return SwitchByOne(OfBattle(SlowmotionController::Instance()).AlwaysActive, line);
}
Answer AlwaysKillCam(const Line& line) {
    return SwitchByOne(OfBattle(CameraSlowMotion::instance()).LastShot100, line);
}
Answer AllowKillCam(const Line& line) {
    return SwitchByOne(DSystem::instance()->userData->isEnableXRay, line);
}

Answer SetPoolSize(const Line& line) {
    ZombiePoolManager::PoolSize() = line.Int();
    return "Change zombie pool size = " + line.Text(1);
}

Answer SwitchAutoPlay(const Line& line) {
    return line.Flag() ? FastPlay::instance()->AutoPlayClick(*line.Flag()) : Answer();
}

Answer FollowFog(const Line& line) {
    return Format("Set Camera Depend On Fog Weather {0}",
                  DSystem::instance()->camFogDepend = line.Int() == 1);
}

Answer CacheMeshes(const Line& line) {
    FastPlay::instance()->useCacheOriginalMesh = line.Int() > 0;
    return Format("use cache original mesh: {0}", line.Int());
}

Answer SetBulletHoles(const Line& line) {
    DSystem::instance()->BloodyBulletHoleType = line.Int();
    return {};
}

// ---- Enemies and the scene

// A command that does this to every enemy that is out, with the command's number.
template <void (*act)(ZombieBase&, int)>
Answer EachZombie(const Line& line) {
    const ZombiePoolManager::List zombies = OfBattle(DSystem::instance()->zombilePool).Zombies();
    for (const auto& zombie : zombies) act(*zombie, line.Size() > 1 ? line.Int() : 0);
    return {};
}

void ShowZombie(ZombieBase& zombie, int on) { zombie.Object().SetActive(on > 0); }

void ShowFigure(ZombieBase& zombie, int on) {
    for (const auto& visual : zombie.Object().GetAllBelow<engine::Visual>(true)) visual->SetEnabled(on > 0);
}

void ShowShadow(ZombieBase& zombie, int on) {
    if (const auto shadow = zombie.Object().GetBelow<ShadowController>(true))
        shadow->Object().SetActive(on > 0);
}

void RunAnimator(ZombieBase& zombie, int on) {
    if (const auto animator = zombie.GetAnimator()) animator->SetEnabled(on > 0);
}

void SetAvoidance(ZombieBase& zombie, int quality) {
    using enum engine::Avoidance;
    if (const auto agent = zombie.GetNavMeshAgent())
        agent->SetAvoidance(quality == 0 ? Low : quality == 1 ? Medium : High);
}

void LogZombie(ZombieBase& zombie, int) {
    engine::log::Info(Format("=======Zombie: {0};{1};{2};{3}", zombie.IDInMission, zombie.isStartedAction,
                             zombie.isDespawned, zombie.isDeadAlready));
}

Answer ShowGround(const Line& line) {
    for (const auto& visual : engine::FindAll<engine::Visual>(true))
        if (visual->Object().IsActive() && visual->Object().Layer() == static_cast<int>(DLayer::Ground))
            visual->SetEnabled(line.Int() > 0);
    return {};
}

// Hides what has the text in its name; the same text again shows it. The console itself stays.
Answer ToggleObjects(const Line& line) {
    FastPlay& console = *FastPlay::instance();
    const auto matches = [&](const engine::SceneObject& object) {
        return !line.Text(1).empty() && object.Name().find(line.Text(1)) != std::string::npos;
    };
    const auto shown =
        std::erase_if(console.objectsOnOff, [&](const engine::Ref<engine::SceneObject>& object) {
            if (!object || !matches(*object)) return false;
            object->SetActive(true);
            return true;
        });
    if (shown > 0) return {};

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
        {"-mission", {Strict}, [](const Line& line) { return JumpToMission(line.Int(), true); }},
        {"-skip", {Strict}, [](const Line& line) { return JumpToMission(line.Int(), false); }},
        {"-find_zb", {Text}, FindZombie, AtLeast},
        {"-complete_tutorial", {}, CompleteTutorial},
        {"-towermode", {Lenient}, SetTowerFloor},
        {"-fm_lv", {Lenient}, SetFarmLevel},
        {"-fm_limit", {Lenient}, [](const Line& line) { return AddFarmPlays(line, false); }},
        {"-fm_limit_ad", {Lenient}, [](const Line& line) { return AddFarmPlays(line, true); }},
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
        {"-bone",
         {Strict},
         [](const Line&) { return Answer(); }},  // nothing to set: each solid follows one bone
        {"-agent", {Strict}, EachZombie<SetAvoidance>},
        {"-logZombie", {}, EachZombie<LogZombie>},
        {"-onoffScene", {Strict}, ShowGround},
        {"-opt1", {Text}, ToggleObjects},
    };
}

}  // namespace Orvale::Commands
