#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/screens/config_tutorial.h"
#include "core/is_one_of.h"
#include "core/util/device_id.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/log.h"
#include "engine/core/newer_records.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_text.h"
#include "game/save/save_walk.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/quests/main_quest_helper.h"
#include "meta/skins/skin_collection_controller.h"
#include "services/account/gpgs_manager.h"
#include "services/analytics/ab_test_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using DataNetworkTransfer::UserData;
using engine::SettingsStore;

namespace {

constexpr auto kButtonLayoutKey = "CustomButtonsData";
constexpr int kLoadFailedText = 3021, kPartlyLoadedText = 3024, kLostSaveText = 3028;

// Owned skins raise the gold that daily quests pay.
void SumGoldBonusOfSkins(UserData& user) {
    user.goldBonusByGunSkin = 0;
    for (const auto& [gun, skins] : user.gunSkinData)
        for (const WeaponSkinRecord* skin :
             ConfigManager::instance()->configItemSkin()->GetSkinRecordsForSaleByPicName(gun))
            if (skins.IsEnable(skin->index)) user.goldBonusByGunSkin += skin->goldBonusDailyQuest;
}

// Skins were once owned as a whole (GunSkinInfo), and now consist of parts. Players who had the AK47's first
// skin from that time keep it.
void RepairRifleSkin(UserData& user) {
    SkinData* rifle = user.GunSkinData().Find("AK47");
    constexpr int kFirstSkin = 1;
    if (!user.GunSkinInfo().contains("AK47") || !rifle || rifle->IsEnable(kFirstSkin)) return;
    rifle->AddPart(kFirstSkin, 1);
    rifle->CurrentIndex = kFirstSkin;
}

// Older saves list every won mission (`completeBattle`), together with won raids. Newer saves keep ranges of
// missions (`battleCompleted`), without raids. The first start with an older save converts its list. "EST"
// stands for the Outbreak, a second game with missions of its own.
void ConvertDataBattleCompleted(UserData& user) {
    const auto convert = [](const char* key, const std::vector<int>& battles, BattleCompleted& won) {
        if (SettingsStore::Has(key)) return;
        for (const int battle : battles) won.Add(battle);
        SettingsStore::SetText(key, SaveText::Of(won.ListVal));
        SettingsStore::Flush();
    };
    std::vector<int> missions = user.completeBattle;
    if (!missions.empty())
        for (const BattleConfig* raid : *ConfigManager::instance()->configBattleRaidBoss())
            if (!IsOneOf(raid->battleInfoID, ConfigManager::instance()->configBattle()->records,
                         &BattleConfig::battleInfoID))
                std::erase(missions, raid->battleInfoID);
    convert("BattleCompleted", missions, user.battleCompleted);
    convert("EST_BattleCompleted", user.EST_completeBattle, user.EST_battleCompleted);
}

// Writes all saved values into a file of their own, so that a damaged save is not lost when the game saves
// again. docs/saving.md tells how to repair a save with this file.
void KeepDamagedSave(DSystem& game) {
    engine::Contain(
        &game, [] { engine::UserFiles::Write("damaged-save.json", SettingsStore::Entries().ToJson(2)); });
}

// Writes "1:0:" for true and false.
std::string FlagsText(bool first, bool second) { return engine::Format("{0}:{1}:", int{first}, int{second}); }

}  // namespace

// ---- Writing. SaveGame saves only if something has changed (`isGameResourceChanged`). SaveGameLocal doesn't
// ask for changes. Neither saves while KeepsRecord is false.

// Whether the player has not finished the tutorial's steps. Without `isShowFirstPlay` there is no tutorial.
bool DSystem::IsInFirstPlay() const {
    return isShowFirstPlay &&
           userData->tutorialStep < ConfigManager::instance()->configTutorial()->GetEndTuto();
}

void DSystem::SaveGame() {
    const bool isInTutorial = QZ2TutorialController::IsRunning() || IsInFirstPlay();
    const bool isStarting = gameCurState < GameState::GAME_STATE_CHECK_REQUIREMENT;
    if (isInTutorial || isStarting || !isGameResourceChanged) return;
    SaveGameLocal();
}

// Nothing is saved before the player's second win, in the tutorial, and after a failed load.
bool DSystem::KeepsRecord() const {
    return isDataLoadOK && !QZ2TutorialController::IsRunning() && !IsInFirstPlay() &&
           userData->battleCompleted.Max() >= 2;
}

void DSystem::SaveGameLocal() {
    if (!KeepsRecord()) return;
    if (std::exchange(isGameResourceChanged, false)) CloudSave::BackUp();
    SaveWalk(SaveWalk::Kind::Write, *this);  // the constructor writes all fields of the record
    SaveDailyQuestLocal();
    if (ZombieCategoryController::Instance) ZombieCategoryController::Instance->SaveData();
    SaveDicMissionPos();
    if (GunSystem::IsInstanceValid()) GunSystem::instance()->SavePower();
    if (SkinCollectionController::Instance) SkinCollectionController::Instance->SaveData();
    EventLiveOpsController::SaveData();
    ABTestManager::SaveData();
    SettingsStore::Flush();
}

// The daily quests are stored as a text that begins with two flags: whether the player has claimed the big
// reward, and whether an ad has doubled it ("X2"). The campaign's second flag is in a text of its own,
// "dailyQuestData_X2", so one flag in each of its two texts is unused.
void DSystem::SaveDailyQuestLocal() {
    constexpr bool kUnused = false;
    const UserData& user = *userData;
    const std::string quests = SaveText::Of(user.dailyQuestDataMain);
    SettingsStore::SetText("dailyQuestData",
                           FlagsText(user.dailyQuestClaimedBigRewardMain, kUnused) + quests);
    SettingsStore::SetText("dailyQuestData_X2",
                           FlagsText(user.dailyQuestClaimedBigRewardX2Main, kUnused) + quests);
    if (!user.EST_dailyQuestData.empty())
        SettingsStore::SetText("EST_dailyQuestData", FlagsText(user.EST_dailyQuestClaimedBigReward,
                                                               user.EST_dailyQuestClaimedBigRewardX2) +
                                                         SaveText::Of(user.EST_dailyQuestData));
    SettingsStore::SetText("EST_dailyQuestResetTime", std::to_string(user.EST_dailyQuestResetTime));
}

// Saves the place of each battle on the map. The Outbreak has a key of its own for them.
void DSystem::SaveDicMissionPos() {
    SettingsStore::SetText(StoredKey("dicMissionPos").In(Space::Current),
                           SaveText::Of(userData->DicMissionPos()));
}

void DSystem::SaveReceivedDailyRewards() {
    SettingsStore::SetText("receivedDailyRewards", SaveText::Of(userData->receivedDailyRewards));
}

// ---- Reading

bool DSystem::LoadGameLocal() {
    try {
        SaveWalk(SaveWalk::Kind::Read, *this);  // the constructor reads all fields of the record
        if (!SaveWalk::DamagedThemes().empty()) KeepDamagedSave(*this);
        hasLoadFailureToShow = !SaveWalk::DamagedThemes().empty() || SettingsStore::WasLost();
        isLoadedCountry = true;
        SumGoldBonusOfSkins(*userData);
        RepairRifleSkin(*userData);
        MainQuestHelper::LoadTriggerLocal();
        userData->CheckSpecialBullet();  // takes back bullets that an older version has lent
        ConvertDataBattleCompleted(*userData);
        userData->CheckBreakChangeData();  // converts a record with an older layout
        return true;
    } catch (const std::exception& error) {
        engine::log::Error(engine::Format("The save can't be read: {0}", error.what()));
        KeepDamagedSave(*this);
        // From here on this run writes nothing to the disk. Features have values of their own beside the
        // record, and the two must not drift apart: if a card were spent for something in the record, only
        // the loss of the card would be saved.
        SettingsStore::Freeze();
        hasLoadFailureToShow = true;
        return false;
    }
}

// There are three cases: the save was lost, a part of it was damaged and reset, or none of it could be read.
// In the last case the player can close the game at once, as nothing would be saved.
void DSystem::ShowLoadFailure() {
    if (!std::exchange(hasLoadFailureToShow, false)) return;
    const std::string title = ResourceStringController::GetLocalizedString(SharedText::kError, "Error");
    if (SettingsStore::WasLost())
        return DMessageBox::instance()->ShowNotice(title, DUtil::GetString(kLostSaveText));
    std::vector<std::string> damaged;
    for (const int theme : SaveWalk::DamagedThemes())
        damaged.push_back(ResourceStringController::GetLocalizedString(theme));
    const std::string damagedThemes = engine::Join(damaged, ", ");
    if (isDataLoadOK)
        return DMessageBox::instance()->ShowNotice(title,
                                                   DUtil::ParseString(kPartlyLoadedText, damagedThemes));
    const std::string caption = ResourceStringController::GetLocalizedString(
        kLoadFailedText,
        "Something wrong when loading your saved file.\nSome data may not be incorrect.\nYour save is kept "
        "as it is. Nothing you play now will be saved.\n{0}");
    DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                   .title = title,
                                   .caption = engine::Format(caption, damagedThemes),
                                   .yesAction = [this] { DoPreApplicationQuit(); },
                                   .showCloseBtn = true});
}

// ---- A new player

void DSystem::ClearDataLocal() {
    SettingsStore::DeleteAll();
    InitDataPlayerDefault();
}

void DSystem::InitDataPlayerDefault() {
    using Default = DataPlayerDefault;
    UserData& user = *userData;
    FirebaseCrashlytics::Log("InitDataPlayerDefault");
    // Developers can choose whether tables come from the built-in assets instead of bundles.
    FastPlay::SetLocalConfig(SettingsStore::GetInt(FastPlay::CheatLocalConfig) != 0);
    ConfigManager::instance()->Init();

    user.udid = DUtil::UDID::deviceUniqueID();
    user.fbid.clear();
    user.ggid = GPGSManager::instance()->GetUserID();
    user.isLoginGoogle = user.isSynchonized = isAskedLoadData = false;

    SetLevel(Default::Default_Level);
    SetGameMoney(Default::Default_GameMoney);
    SetPayMoney(Default::Default_PayMoney);
    SetDiamond(0);
    user.curLevelBossMission = Default::Default_LevelBossMission;
    user.curIndexMission = 0;
    user.countBattleInit = Default::Default_CountBattleInit;
    user.dataPreviewZombie.clear();
    user.eventItems.clear();
    GiveDefaultGuns();

    user.sensitivity = 1;
    user.SetIsEnableSoundBG(true);
    user.SetIsEnableSoundEffect(true);
    user.isAutoBuyAmmo = user.isControlRightHand = user.isEnableXRay = true;
    user.isUseNotification = user.isNotifyPromoPack = user.isNotifyDailyQuest = user.isNotifyDaily = true;
    user.isFastAnim = false;
    user.showDamageType = 2;  // all damage numbers are shown

    user.DailyRecallRewardLevel = -1;  // only stored
    user.lastLocalTimePlaying = 0;
    user.SetCurPromo(0);
    user.SetCurPromoRepeat(0);
    user.isFirstPurchase = user.isRate5OK = false;
    user.sessionPerday = 1;
    user.supplyBox_Count_PerDay = 0;
    user.timeStartSession_PerDay = std::to_string(engine::WallClock::Now().Ticks());
}

void DSystem::GiveDefaultGuns() {
    UserData& user = *userData;
    user.GunLevel() = 1;
    user.SetRankLevel(0);
    user.armor.clear();
    for (auto* items :
         {&user.Inventory(), &user.Unlockinventory(), &user.ammoInventory, &user.EquipedItems()})
        items->clear();
    for (const ItemConfig* gun : ConfigManager::instance()->configItem()->GetAllConfigDefault()) {
        user.inventory[gun->idItem] = user.GunLevel();
        user.Unlockinventory()[gun->idItem] = user.level;
        user.ammoInventory[gun->idItem] = DataPlayerDefault::Default_Ammo;
    }
    if (const ItemConfig* first = GetDefaultGun(DataPlayerDefault::Default_SlotEqui1))
        user.EquipedItems()[DataPlayerDefault::Default_SlotEqui1] = first->idItem;
    user.gunSkinData = user.EST_gunSkinData = InitDefaultGunSkin();
    for (auto* visits : {&user.gunAcquiredVisitStatus, &user.EST_gunAcquiredVisitStatus,
                         &user.gunAcquiredSecondaryVisitStatus, &user.EST_gunAcquiredSecondaryVisitStatus})
        visits->clear();
}

void DSystem::OnChangeAllData() {
    GamemoneyChange();
    PaymoneyChange();
    LevelChange();
}

// ---- The battle's controls ("CBD": the places of the buttons, which the player can change)

// A layout that can't be read, or is of another version, is replaced by the standard layout.
void DSystem::LoadCBD() {
    CustomButtonsData::CustomButtonsDataStruct& layout = userData->CBDCurrent;
    const engine::NewerRecords skipUnknown;  // lets FromJson skip fields that it doesn't know
    try {
        layout = {};
        engine::FromJson(layout, SettingsStore::GetText(kButtonLayoutKey, "{}"));
    } catch (const engine::Error&) {
        layout = {};
    }
    if (layout.Version != CustomButtonsData::CURRENT_VERSION)
        layout = CBDDefault ? CBDDefault->Data : CustomButtonsData::CustomButtonsDataStruct();
}

void DSystem::SaveCBD() {
    userData->isControlRightHand = userData->CBDCurrent.IsAimLeft;  // who aims on the left fires on the right
    SettingsStore::SetText(kButtonLayoutKey, engine::ToJson(userData->CBDCurrent));
    SaveGameLocal();
    SettingsStore::Flush();
    if (const auto hud = MainUIEvent::Current()) hud->SetCBD();
}

}  // namespace Orvale
