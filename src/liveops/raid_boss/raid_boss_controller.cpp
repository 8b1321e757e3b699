#include "liveops/raid_boss/raid_boss_controller.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/liveops/config_raidboss.h"
#include "config/tables/rewards/config_contribute.h"
#include "core/list_extensions.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/host/script_target.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/username_generator.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "liveops/raid_boss/control_bot_player_info.h"
#include "player/bot_controller.h"
#include "skills/drones/drone_manager.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/revive_ui_controller.h"
#include "ui/screens/hud/ui_battle_countdown.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(RaidBossController, selectedBossId, PlayTime, ChooseBoss, FillLobby, StartBattle)

namespace {

const engine::ScriptTarget squadInScripts([] { return &RaidBossController::Instance(); });

constexpr float kRaidBossTime = 90;
constexpr int kBossShare = 90, kZombieShare = 10;  // percent of the pool
constexpr int kArmorRate = 60, kHealthRate = 40;   // of a boss's blow
constexpr int kWaveWithoutWeight = 10, kZombieWithoutWeight = 5;
constexpr double kUnlistedHP = 100;
constexpr double kArrives = 0.5;  // of that power: armour takes a part, and who has fallen shoots at nobody
constexpr float kConnectionCheck = 60;
constexpr double kArmourOfOthers = 50;

double WholeDivision(double dividend, double divisor) {
    return divisor == 0 ? 0 : std::trunc(dividend / divisor);
}

// The user and as many others as the lobby has room for.
engine::Routine<> GatherSquad(engine::Ref<ControlBotPlayerInfo> lobby) {
    RaidbossPlayerInfo::raidbossPlayerInfos->clear();
    RaidbossPlayerInfo::raidbossPlayerInfoList->clear();
    const auto user = std::make_shared<RaidbossPlayerInfo>();
    const RaidBossController::Guns guns = RaidBossController::GetUserInfo();
    const std::string& name = DSystem::instance()->userData->playerName;
    user->name = name.empty() ? "Player" : name;
    user->mainGunId = guns.mainGunId, user->gundLv = guns.gundLv, user->skinId = guns.skinId;
    user->subGunId = guns.subGunId, user->subGundLv = guns.subGundLv, user->subSkinId = guns.subSkinId;
    RaidbossPlayerInfo::Join(user);
    lobby->Init();
    co_await UsernameGenerator::GenerateName();
    for (int id = 1; id < lobby->SquadSize(); ++id) lobby->AddPlayer(id, kArmourOfOthers, false, false);
    lobby->OnReady.Add([lobby] {
        lobby->Object().Destroy();
        RaidBossController::Instance().StartBattle();
    });
    co_await lobby->ShowSync();
}

template <class Controller>
void ShowPanel(const std::string& name, bool isShown) {
    static engine::PerRun<engine::Ref<Controller>> panel;
    GuiManager& host = *GuiManager::instance();
    if (!*panel && !isShown) return;
    if (!*panel) {
        *panel = host.Object().Add<Controller>();
        (*panel)->PrefabName = name;
        (*panel)->autoDestroyOnLoad = true;
    }
    isShown ? host.Show(*panel) : host.Hide(*panel);
}

float DpsOf(int gun, int level) {
    const auto* record = ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun, level);
    return record ? record->dps : 0;
}

}  // namespace

RaidBossController::RaidBossController() : raid(std::make_unique<RaidbossRecord>()) {}
RaidBossController::~RaidBossController() = default;

RaidBossController& RaidBossController::Instance() {
    static engine::PerRun<RaidBossController> controller;
    return *controller;
}

bool RaidBossController::IsInBattle() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

// ---- The players who join

RaidBossController::Guns RaidBossController::GetUserInfo() {
    const auto& slots = DSystem::instance()->userData->EquipedItems();
    const auto gunIn = [&](int slot) {
        const int* gun = slots.Find(slot);
        return gun ? *gun : 0;
    };
    const int first = gunIn(DataPlayerDefault::Default_SlotEqui1),
              second = gunIn(DataPlayerDefault::Default_SlotEqui2);
    return {first,  DUtil::GetGunLevel(first),  GunSkinManager::GetCurSkinIndex(first),
            second, DUtil::GetGunLevel(second), GunSkinManager::GetCurSkinIndex(second)};
}

RaidBossController::Guns RaidBossController::RandomGun(bool onlyWeakerGun, bool onlyWeakerLv) {
    constexpr float kTolerance = 0.15f;
    const ConfigWeapon& weapons = *ConfigManager::instance()->configItem();
    const Guns user = GetUserInfo();
    auto first =
        weapons.GetGunNearGun(user.mainGunId, ConfigWeapon::kNoOtherGun, DpsOf(user.mainGunId, user.gundLv),
                              kTolerance, onlyWeakerGun, onlyWeakerLv);
    const int secondGun = user.subGunId != 0 ? user.subGunId : user.mainGunId;
    auto second =
        weapons.GetGunNearGun(secondGun, first.first, DpsOf(secondGun, DUtil::GetGunLevel(secondGun)),
                              kTolerance, onlyWeakerGun, onlyWeakerLv);
    if (second.second->dps > first.second->dps) std::swap(first, second);
    return {
        .mainGunId = first.first, .gundLv = user.gundLv, .subGunId = second.first, .subGundLv = user.gundLv};
}

int RaidBossController::RandomSkin(int gun) {
    constexpr int kWithSkin = 25;  // percent
    if (engine::Random::Range(0, 100) >= kWithSkin) return 0;
    ConfigManager& tables = *ConfigManager::instance();
    std::vector<int> skins;
    for (const auto& [index, skin] :
         tables.configItemSkin()->GetSkinRecords(tables.configItem()->GetPicNameFromID(gun)))
        skins.push_back(index);
    return skins.empty() ? 0 : ZURExtensions::ListExtensions::RandomElement(skins);
}

std::pair<std::string, std::string> RaidBossController::GetBoxSpriteName(RaidBossGachaBox box) {
    const std::string kind = box == RaidBossGachaBox::High  ? "high"
                             : box == RaidBossGachaBox::Vip ? "vip"
                                                            : "normal";
    return {"drone_" + kind + "_box_close", "drone_" + kind + "_box_open"};
}

void RaidBossController::ChooseBoss() { GUIManager::instance()->ShowView<Screen_RaidbossSelectionView>(); }

void RaidBossController::FillLobby() {
    GuiManager& host = *GuiManager::instance();
    const auto lobby = engine::Template::Named("Prefab/UI/Raid/Lobby")->Clone(&host.UIRoot());
    lobby->Get<ControlBotPlayerInfo>()->StartRoutine(GatherSquad(lobby->Get<ControlBotPlayerInfo>()));
}

void RaidBossController::StartBattle() {
    DSystem& game = *DSystem::instance();
    ConfigManager& tables = *ConfigManager::instance();
    BattleConfig& battle =
        *tables.configBattleRaidBoss()->FindFirst([&](auto& row) { return row.bossID == selectedBossId; });
    const int scene = tables.configPosition()->GetConfigByID(battle.idPosition)->idScene;
    *raid = {
        .sceneId = scene, .battleId = battle.battleInfoID, .bossSpawnPosId = "0", .bossId = selectedBossId};
    raid->scene = SceneID{scene};
    game.raidbossInfo = raid.get();
    game.SetMissiontype(MissionType::RaidBoss);
    game.GetAllZbTypeInBattle(battle, tables.configMissionRaidboss()->GetConfigByMission(battle.missionID),
                              true);
    ControlMapHelper::ShowBattleNotification();
}

// ---- The battle

void RaidBossController::SpawnSquad() {
    constexpr engine::Vec3 kPlaces[] = {{-2.4f, 0, 4.2f}, {2.4f, 0, 4.2f}, {4, 0, 6}};
    if (!IsInBattle()) return;
    DSystem& game = *DSystem::instance();
    const engine::Vec3 feet = game.player->Position().Flat();
    for (const auto& [id, info] : *RaidbossPlayerInfo::raidbossPlayerInfos) {
        if (id == 0) continue;
        const auto ally = engine::Template::Named("Prefab/Player/Ally")
                              ->Clone(feet + kPlaces[(id - 1) % std::size(kPlaces)])
                              ->Get<BotController>();
        ally->id = id;
        game.players.push_back(ally);
        if (info->droneId >= 0) DroneManager::Equip(*ally, info->droneId, info->droneLevel);
    }
}

void RaidBossController::ShowRevive(bool waits) { ShowPanel<ReviveUIController>("Raid/Revive", waits); }

void RaidBossController::Reset() {
    isPlaying = wasCounting = isDisconnectedDueToLock = startCheckingConnection = IsSurrender = false;
    totalhp = PlayTime = 0;
    grenadeCount = aidKitCount = droneCount = 0;
    connectCheckTime = kConnectionCheck;
}

void RaidBossController::BeginBattle(int mission) {
    Reset();
    for (const auto& info : *RaidbossPlayerInfo::raidbossPlayerInfoList) info->ResetStat();
    InitZombieHP(mission);
}

void RaidBossController::StopCountTime() {
    isPlaying = false;
    if (IsInBattle()) ShowRevive(false);
}

void RaidBossController::SetupPlayers() {
    for (const auto& player : DSystem::instance()->players) {
        player->SetupWindWallSkill();
        player->gun->CheckShowBrokenThor();
    }
}

void RaidBossController::Update() {
    if (isPlaying) PlayTime += engine::Time::UnscaledDelta();
    const bool isCounting = PlayTime == 0 || isDisconnectedDueToLock;
    if (isCounting != std::exchange(wasCounting, isCounting))
        ShowPanel<UIBattleCountdownController>("BattleCountdown", isCounting);
    if (connectCheckTime <= 0 || (connectCheckTime -= engine::Time::UnscaledDelta()) > 0) return;
    connectCheckTime = kConnectionCheck;
    DSystem::instance()->QuickCheckNetworkShell(GuiManager::instance()->Object(), [](bool isOnline) {
        if (!isOnline) GuiManager::instance()->ShowRaidbossDisconnectDialog();
    });
}

void RaidBossController::Surrender() {
    IsSurrender = true;
    DMessageBox::instance()->Hide();
    Gameplay::instance()->Lose("");
    MainUIEvent::Current()->ToggleDead(false);
}

// ---- Health and blows

double RaidBossController::TotalHP() {
    if (totalhp != 0) return totalhp;
    float dps = 0;
    for (const auto& info : *RaidbossPlayerInfo::raidbossPlayerInfoList)
        dps += std::max(DpsOf(info->mainGunId, info->gundLv), DpsOf(info->subGunId, info->subGundLv));
    // The tables tell how guns compare; what they do is the user's power.
    return totalhp = std::trunc(dps * kRaidBossTime * GunSystem::instance()->GetFirePower() * kArrives);
}

void RaidBossController::InitZombieHP(int mission) {
    waveinfos.clear();
    waveRateHPTotal = 0;
    for (const ConfigMissionRecord* row : *ConfigManager::instance()->configMissionRaidboss()) {
        if (row->Mission != mission) continue;
        const auto [found, isNew] = waveinfos.try_emplace(row->Wave);
        WaveInfo& wave = found->second;
        if (isNew) waveRateHPTotal += wave.HPRate = GetHPRateOnWave(mission, row->Wave);
        ZombieInWaveInfo& kind = wave.wavedetail[row->IDZombie];
        if (kind.total == 0) kind.point = GetZombiePoint(row->IDZombie);
        kind.total += row->Number;
        wave.Point += kind.point * row->Number;
    }

    const double share = WholeDivision(TotalHP(), 100) * kZombieShare;
    for (auto& [number, wave] : waveinfos) {
        wave.TotalHP = WholeDivision(share, waveRateHPTotal) * wave.HPRate;
        for (auto& [id, kind] : wave.wavedetail) {
            kind.hp = WholeDivision(wave.TotalHP, wave.Point) * kind.point;
            if (kind.hp == 0) kind.hp = WholeDivision(wave.TotalHP * kind.point, wave.Point);
        }
    }
}

int RaidBossController::GetHPRateOnWave(int mission, int wave) {
    if (const auto* row = ConfigManager::instance()->configContributeOnWave()->GetConfigById(mission, wave))
        return row->hprate;
    engine::log::Error(
        engine::Format("Error: Cannot find hp contribute on wave: {0}, mission: {1}", wave, mission));
    return kWaveWithoutWeight;
}

int RaidBossController::GetZombiePoint(int zombieId) {
    const ZombieRecord* zombie = ConfigManager::instance()->configZombieRaidBoss()->GetZombieRecord(zombieId);
    const int kind = zombie ? zombie->zombieType : 0;
    if (const auto* row = ConfigManager::instance()->configContributeOnZombie()->GetConfigById(kind, 0, 0))
        return row->hprate;
    engine::log::Error(engine::Format(
        "Error: Cannot find hp contribute on zombie: {0}, hatid: {1}, shiedid: {2}", kind, 0, 0));
    return kZombieWithoutWeight;
}

double RaidBossController::GetZombieRaidBossHP(int zombieId, int wave) const {
    const auto planned = waveinfos.find(wave == -1 ? 1 : wave + 1);
    if (planned == waveinfos.end()) return kUnlistedHP;
    const auto kind = planned->second.wavedetail.find(zombieId & 0xFFFF);
    return kind == planned->second.wavedetail.end() ? kUnlistedHP : kind->second.hp;
}

double RaidBossController::GetHPBossRaidBossMode() { return WholeDivision(TotalHP(), 100) * kBossShare; }

float RaidBossController::GetBossDamage() {
    const auto& user = *DSystem::instance()->userData;
    const ConfigPlayerArmorRecord* worn =
        ConfigManager::instance()->configPlayerArmor()->GetConfigPlayerRecordByID(user.curArmor);
    if (user.curArmor == 0 || !worn) return kHealthRate;
    const InfoArmor* owned = user.armor.Find(user.curArmor);
    const double armor = worn->armor + worn->GetInfoUpgradeArmor(owned ? owned->level : 1)->valueArmor;
    return static_cast<float>((armor * kArmorRate + 100 * kHealthRate) / 100);
}

// ---- The bar

RaidBossHP::Layer RaidBossHP::GetColor(float rawPercent) {
    static constexpr std::array kLayers = {0x262629, 0xF90D1D, 0xC49D28, 0xC900FF,
                                           0xFFF700, 0x002BFF, 0x2FFF00};
    const float filled = static_cast<float>(kLayers.size() - 1) * rawPercent;
    const int index = static_cast<int>(std::ceil(filled));
    const float rest = std::fmod(filled, 1.0f);
    const float percent = rest == 0 && rawPercent > 0 ? 1 : rest;
    if (index == std::exchange(lastIdx, index))
        return {false, percent, engine::Colour::Hex(0x000000), engine::Colour::Hex(0x000000)};
    return {true, percent, engine::Colour::Hex(kLayers[static_cast<std::size_t>(std::max(index - 1, 0))]),
            engine::Colour::Hex(kLayers[static_cast<std::size_t>(index)])};
}

}  // namespace Orvale
