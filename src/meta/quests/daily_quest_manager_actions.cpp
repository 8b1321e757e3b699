// Where the "Go" button of an unfinished quest leads.
#include "core/is_one_of.h"
#include "meta/quests/daily_quest_manager.h"

#include <algorithm>

#include "config/tables/battles/config_battle.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/quests/quest_info_view.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/quest_type.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/ui_state.h"

namespace Orvale {

namespace {

constexpr int kNoMark = 0;  // ControlMapHelper::Shop and Payment ignore their argument

// The action of a quest type, before it is checked whether the player can use it (GetQuestAction).
DailyQuestAction ListedActionOf(DailyQuestType type) {
    using enum DailyQuestType;
    using enum DailyQuestAction;
    static const std::pair<DailyQuestAction, std::vector<DailyQuestType>> ActionDictionary[] = {
        {ENTER_ANY_MISSION_SKIP_ACCEPT,
         {EnterBattleWithSomeBullets, RepairArmor, MultiHeadshot, UseBoostDamage, UseBoostFirerate,
          UseBoostX2Money, UseBoostX2Critical, WinBattle, WinWithoutHeadshot, KillZombies, Headshot,
          PlayMission}},
        {ENTER_ANY_MISSION, {BuyBulletInBattle, KillZombieNoHeadshot, KillZombieArm,    KillZombieLeg,
                             NoShootBeforeRage, NoShootWhileRage,     Recommend,        Critical,
                             BurstZombie,       FreezeZombie,         Multikill,        ContinuousWin,
                             NotLostHealth,     NotBuyBullet,         Megakill,         UseGrenade,
                             RestoreHealth,     RestoreLife,          CollectEventItem, PlayGame}},
        {ENTER_EASY_MISSION, {WinEasy}},
        {ENTER_MEDIUM_MISSION, {WinNormal}},
        {ENTER_HARD_MISSION, {WinHard}},
        {ENTER_BOSS_MISSION, {KillBoss}},
        {OPEN_FREE_BOX, {OpenFreeBox, MakeGoldFromCasino}},
        {OPEN_WEAPON, {BuyBulletInShop, RepairGun, UpgradeGun}},
        {OPEN_STORE, {EnterStore}},
        {OPEN_ACHIEVEMENT, {ShareAchievement}},
        {OPEN_QUEST, {CompleteAnyMission}},
        {OPEN_LUCKY_SPINNER, {Spin}},
        {INVITE_FRIEND, {InviteFriend}},
        {USE_FREE_GOLD, {FreeGold}},
        {OPEN_HIJACK, {PlayHijack}},
        {OPEN_RAIDBOSS, {PlayRaidboss}},
        {LOGIN, {Login}}};
    for (const auto& [action, types] : ActionDictionary)
        if (IsOneOf(type, types)) return action;
    return NONE;
}

// Whether the button opens a mission. The actions for any mission are missing here, because GetQuestAction
// has replaced them with ENTER_EASY_MISSION.
bool IsMissionAction(DailyQuestAction action) {
    return action >= DailyQuestAction::ENTER_EASY_MISSION && action <= DailyQuestAction::ENTER_BOSS_MISSION;
}

bool AreAllCached(const std::vector<std::string>& bundles) {
    return std::ranges::all_of(bundles, [](const std::string& bundle) {
        return DownloadManager::Instance()->IsBundleCached(bundle);
    });
}

// `battle` is 0 for modes without a choice of battles.
void ShowScreenOfMode(MissionType type, int battle) {
    DSystem::instance()->SetMissiontype(type);
    GUIManager::UIState()->UpdateMissionInfoData(type, battle);
    GUIManager::instance()->ShowView(GUIManager::GetViewTypeByMissionMode(type));
}

}  // namespace

// Whether the button leads anywhere now. For a quest about missions, the map must show a mission, and for
// ENTER_BOSS_MISSION one with a boss. Easy, medium and hard missions are not told apart.
bool DailyQuestManager::CanExecuteQuest(DailyQuestAction action) {
    constexpr auto kBossBattle = "B";  // a value of BattleConfig::type
    if (!IsMissionAction(action)) return action != DailyQuestAction::NONE;
    const DSystem& game = *DSystem::instance();
    for (const auto& [offer, mission] : game.userData->DicMission()) {
        const BattleConfig* battle = game.GetConfigByID(mission.battleInfoID, MissionType::Normal);
        const bool needsBoss = action == DailyQuestAction::ENTER_BOSS_MISSION;
        if (battle && (!needsBoss || battle->type == kBossBattle)) return true;
    }
    return false;
}

DailyQuestManager::QuestAction DailyQuestManager::GetQuestAction(DailyQuestType type) {
    using enum DailyQuestAction;
    const DailyQuestAction listed = ListedActionOf(type);
    // "Any mission" is treated like an easy mission, because both buttons open the first mission of the map.
    const bool skipAccept = listed == ENTER_ANY_MISSION_SKIP_ACCEPT;
    const DailyQuestAction action = skipAccept || listed == ENTER_ANY_MISSION ? ENTER_EASY_MISSION : listed;
    return {CanExecuteQuest(action) ? action : NONE, skipAccept};
}

void DailyQuestManager::ExecuteQuest(const DailyQuestData& quest) { GoToPlaceOf(quest.questType); }
void DailyQuestManager::ExecuteQuest(const NewQuestData& quest) { GoToPlaceOf(quest.questType); }

void DailyQuestManager::GoToPlaceOf(DailyQuestType type) {
    using enum DailyQuestAction;
    // INVITE_FRIEND and LOGIN are missing here: their buttons do nothing.
    static constexpr std::pair<DailyQuestAction, void (*)()> kWays[] = {
        {OPEN_FREE_BOX, Open_Free_Box}, {OPEN_WEAPON, Open_Weapon},
        {OPEN_STORE, Open_Store},       {OPEN_ACHIEVEMENT, Open_Achievement},
        {OPEN_QUEST, Open_Quest},       {OPEN_LUCKY_SPINNER, Open_Lucky_Spinner},
        {USE_FREE_GOLD, Open_FreeGold}, {OPEN_HIJACK, Open_Hijack},
        {OPEN_RAIDBOSS, Open_Raidboss}};
    if (ListedActionOf(type) == NONE) return;
    const auto [action, skipAccept] = GetQuestAction(type);
    engine::log::Info("----------daily quest action:" + engine::ToText(action));
    if (IsMissionAction(action)) return Open_Mission(skipAccept);
    for (const auto& [listed, open] : kWays)
        if (listed == action) open();
}

// Hides nothing, but lets the map take clicks again at once. Otherwise it could ignore what follows in the
// functions below.
void DailyQuestManager::HideGuiQuest() { ControlMapHelper::FixCountFrameClick(); }

void DailyQuestManager::Open_Free_Box() {
    HideGuiQuest();
    ShopBankView::Open(ShopBankCategoryType::BOX);
}

void DailyQuestManager::Open_Weapon() {
    HideGuiQuest();
    ControlMapHelper::Shop(kNoMark);
}

void DailyQuestManager::Open_Store() {
    HideGuiQuest();
    ControlMapHelper::Payment(kNoMark);
}

// Opens the daily quests, in place of the main quests, which are switched off.
void DailyQuestManager::Open_Quest() {
    HideGuiQuest();
    if (QuestInfoView::Instance) QuestInfoView::Instance->ShowQuest(QuestSubTab::Main);
}

void DailyQuestManager::Open_Lucky_Spinner() {
    HideGuiQuest();
    GuiManager::instance()->ShowSupplyDepot();  // the spinner, or what an Outbreak has in its place
}

void DailyQuestManager::Open_FreeGold() {
    HideGuiQuest();
    ControlMapHelper::FreeCashOpen();  // without effect: no screen reacts to this event any more
}

// Goes to the first mission on the map, whether the quest asks for an easy, a hard or a boss mission. Without
// `skipAccept` only the map opens, and the player chooses a mission there himself.
void DailyQuestManager::Open_Mission(bool skipAccept) {
    DSystem& game = *DSystem::instance();
    for (const auto& icon : ControlMapView::instance()->GetListIconMissionOnMap()) {
        const BattleConfig* battle = game.GetConfigByID(icon->MissionInfoId, MissionType::Normal);
        if (!battle) continue;
        game.SetMissiontype(EventShortTimeController::IsInSpecialSpace() ? MissionType::EventShortTime
                                                                         : MissionType::Normal);
        HideGuiQuest();
        if (!skipAccept) return GUIManager::instance()->BackHandle(ViewLayerType::Main);
        game.curMissionSelect = battle->idPosition;
        game.curBattleIDSelect = battle->battleInfoID;
        return ShowScreenOfMode(game.missiontype(), battle->battleInfoID);
    }
}

bool DailyQuestManager::IsRaidBossCached() {
    return AreAllCached(RaidBossManager_QZ2::instance()->GetListBundleNames());
}
bool DailyQuestManager::IsFarmModeCached() { return FarmModeManager::GetSceneToDownload().HaveCome(); }

void DailyQuestManager::Open_Hijack() {
    HideGuiQuest();
    if (IsFarmModeCached()) ShowScreenOfMode(MissionType::FarmMode, /*battle=*/0);
}

void DailyQuestManager::Open_Raidboss() {
    HideGuiQuest();
    if (!IsRaidBossCached()) return;
    DSystem::instance()->SetMissiontype(MissionType::RaidBoss_QZ2);
    GUIManager::instance()->ShowView(GUIManager::GetViewTypeByMissionMode(MissionType::RaidBoss_QZ2));
}

bool DailyQuestManager::IsSceneNeedDownload(std::string_view scene) {
    return IsOneOf(scene, sceneNeedDownload);
}

}  // namespace Orvale
