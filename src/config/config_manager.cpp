#include "config/config_manager.h"

#include <algorithm>

#include "config/config_data_table.h"
#include "config/config_loader.h"
#include "config/tables/battles/config_battle.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/bundle_util.h"

namespace Orvale {

using VAzaveziru::ConfigLoader, VAzaveziru::ConfigSlotBase, VAzaveziru::IConfigDataTable;

namespace {

// Whether the player is in the short-time event, which has its own map, guns and cards.
bool InSpecialSpace() { return EventShortTimeController::IsInSpecialSpace(); }

MissionType CurrentMissionType() {
    return GameHub::instance() ? GameHub::instance()->missiontype() : MissionType::Normal;
}

// The version of the game that the player installed first. Versions are whole numbers here, counted like
// DataPlayerDefault::CUR_NEW_USER_VERSION.
int FirstInstalledVersion() {
    return GameHub::instance() ? GameHub::instance()->userData->newUserVersion : 0;
}
bool HasEverPaid() { return GameHub::instance() && GameHub::instance()->userData->userType != 0; }

// Players who began with this version or an older one keep the older packs and skins.
constexpr int kLastVersionOfOldPacks = 72;
// Players who began with this version or an older one can keep the older rewards of the first quest pass.
constexpr int kLastVersionOfFirstQuestPass = 62;

// Adds the rows of a mission's file to the slot's table, unless the table has them already. `file` is the
// path with a place for the mission's number.
void AddMissionFile(ConfigSlotBase& slot, const char* file, int mission) {
    const bool isLoaded = slot.Table() && slot.Table()->FindRow("Mission", mission);
    if (isLoaded) return;
    IConfigDataTable& table = slot.Table() ? *slot.Table() : slot.NewTable();
    table.BeginLoadAppend();
    table.LoadFromAssetPath(engine::Format(file, mission));
    table.EndLoadAppend();
}

}  // namespace

ConfigManager::ConfigManager()
    : dicConfigDynamic{{"ConfigBasicGamePack", "_configBasicGamePack"},
                       {"ConfigBoost", "_configSupportBoost"},
                       {"ConfigBoostPacks", "_configSupportBoostPack"},
                       {"ConfigBoostPacksItems", "_configSupportBoostPackItem"},
                       {"ConfigGold", "_configGold"},
                       {"ConfigGoldPacks", "_configGoldPack"},
                       {"ConfigGoldPacksItems", "_configGoldPackItem"},
                       {"ConfigGold_IOS", "_configGold"},
                       {"ConfigGoldPacks_IOS", "_configGoldPack"},
                       {"ConfigGoldPacksItems_IOS", "_configGoldPackItem"},
                       {"ConfigItem", "_configSupportItem"},
                       {"ConfigItemPacks", "_configSupportItemPack"},
                       {"ConfigItemPacksItems", "_configSupportItemPackItem"},
                       {"ConfigPermanent4_14", "_configRecommend_Permanent"},
                       {"ConfigPermanentPacks4_14", "_configRecommendPack_Permanent"},
                       {"ConfigPermanentPacksItems4_14", "_configRecommendPackItem_Permanent"},
                       {"ConfigSkinForSale", "_configskinforsale"},
                       {"X2Pricing", "configx2pricing"}} {}

ConfigManager::~ConfigManager() = default;

void ConfigManager::Init() { BundleUtil::LoadDefaultConfig(); }  // loads nothing, despite the name

// ---- Dropping tables

void ConfigManager::UnLoadConfigsInList(const std::vector<std::string>& configList) {
    for (ConfigSlotBase* slot : slots)
        if (std::ranges::find(configList, slot->Name()) != configList.end()) slot->Drop();
}

void ConfigManager::UnloadStaticSelling() {
    configTargetUserPackItem.Drop();
    configTargetUser.Drop();
    configTargetUserOfferTrigger.Drop();
}

void ConfigManager::UnloadConfigList() {
    std::vector<std::string> replacedSlots;
    for (const auto& [asset, slot] : dicConfigDynamic)
        if (BundleUtil::firstBundle() && BundleUtil::firstBundle()->Contains(asset))
            replacedSlots.push_back(slot);
    UnLoadConfigsInList(replacedSlots);
}

// Stops at the first table that can't be read. The tables after it are then read when they are first used.
void ConfigManager::ResetConfigForLevelDesign() {
    const std::initializer_list<ConfigSlotBase*> tables = {
        &configPlayerPos,   &_configBattle, &_configMissionV2, &configMission,
        &configUpgradeItem, &configZombie,  &base_configItem};
    for (ConfigSlotBase* slot : tables) slot->Drop();
    for (ConfigSlotBase* slot : tables) {
        // Battles are loaded by the getter configBattle, because only this getter applies the rows of
        // ConfigLevelInfo.
        const bool isBattle = slot == &_configBattle;
        const IConfigDataTable* table = isBattle ? configBattle() : slot->LoadTable();
        if (!table || !table->isLoaded()) return;
    }
}

// ---- Missions

class ConfigMission* ConfigManager::GetConfigMission(int spawnVersion, int mission) {
    if (spawnVersion == 2) return GetConfigMissionV3(mission);
    return spawnVersion == 1 ? configMissionV2() : configMission();
}

class ConfigMission* ConfigManager::GetConfigMissionV3(int mission) {
    AddMissionFile(_configMissionV3, "Config/MissionV3/LD_{0:D5}", mission);  // five digits: LD_00012
    return _configMissionV3.Get();
}

class ConfigLevelDesignPosition* ConfigManager::GetConfigLevelDesignPosition(int mission) {
    AddMissionFile(_configLevelDesignPosition, "Config/MissionV3/LP_{0:D5}", mission);
    return _configLevelDesignPosition.Get();
}

// ---- Getters that choose between several tables
// For most tables of the event, Get returns the slot's table without reading a file, because the event itself
// fills the slot from its bundle. The two slots that are called with () have a file of their own.

class ConfigWeapon* ConfigManager::configItem() {
    return InSpecialSpace() ? EST_configItem.Get() : base_configItem();
}

class ConfigBattle* ConfigManager::configBattle() {
    if (InSpecialSpace()) return EST_configBattle.Get();
    if (!_configBattle.Table()) _configBattle()->TakeLevelInfo(*ConfigLevelInfo());
    return _configBattle.Get();
}

class ConfigMission* ConfigManager::configMissionV2() {
    return InSpecialSpace() ? EST_configMissionV2.Get() : _configMissionV2();
}

class ConfigCard* ConfigManager::ConfigCard() {
    return InSpecialSpace() ? EST_ConfigCard.Get() : Base_ConfigCard();
}

class ConfigBoxDetail* ConfigManager::ConfigBoxDetail() {
    return InSpecialSpace() ? EST_ConfigBoxDetail.Get() : configBoxDetail();
}

class ConfigBoxBaseStats* ConfigManager::ConfigBoxBaseStats() {
    return InSpecialSpace() ? EST_ConfigBoxBaseStats.Get() : configBoxBaseStats();
}

class ConfigCardAwaken* ConfigManager::ConfigCardAwaken() {
    return InSpecialSpace() ? EST_ConfigCardAwaken() : base_ConfigCardAwaken();
}

class ConfigCardByProgressionGachaBox* ConfigManager::ConfigCardByProgressionGachaBox() {
    return InSpecialSpace() ? EST_ConfigCardByProgressionGachaBox() : Base_ConfigCardByProgressionGachaBox();
}

class ConfigBeforeLoading* ConfigManager::ConfigBeforeLoading() {
    switch (CurrentMissionType()) {
        case MissionType::Extreme:  // the tower
            return configBeforeLoadingPylon();
        case MissionType::EventShortTime:
            return configBeforeLoadingEST();
        case MissionType::FarmMode:  // the hijack
            return configBeforeLoadingFarmMode();
        default:
            return configBeforeLoadingNormal();
    }
}

class ConfigAfterLoading* ConfigManager::ConfigAfterLoading() {
    switch (CurrentMissionType()) {
        case MissionType::Extreme:  // the tower
            return configAfterLoadingPylon();
        case MissionType::EventShortTime:
            return configAfterLoadingEST();
        default:  // also the hijack, which only has a table for the time before loading
            return configAfterLoadingNormal();
    }
}

class ConfigBossLoading* ConfigManager::configBossLoading() {
    switch (CurrentMissionType()) {
        case MissionType::Extreme:  // the tower
            return _configBossLoadingPylon();
        case MissionType::RaidBoss_QZ2:  // the daily raid
            return _configBossLoadingRaidBoss();
        case MissionType::EventShortTime:
            return _configBossLoadingEST();
        default:
            return ConfigBossLoadingBase();
    }
}

class ConfigRecommend* ConfigManager::configRecommend_Starter() {
    return HasEverPaid() ? configRecommend_Starter_PUser() : configRecommend_Starter_FUser();
}

class ConfigRecommendPack* ConfigManager::configRecommendPack_Starter() {
    return HasEverPaid() ? configRecommendPack_Starter_PUser() : configRecommendPack_Starter_FUser();
}

class ConfigRecommendPackItem* ConfigManager::configRecommendPackItem_Starter() {
    return HasEverPaid() ? configRecommendPackItem_Starter_PUser() : configRecommendPackItem_Starter_FUser();
}

// Players of an old version who had reached tier 2 of the first season keep the rewards that this season had
// at first. The choice is made at each call, because the tier and the season change.
class ConfigRaidPass* ConfigManager::configQuestPass() {
    if (FirstInstalledVersion() > kLastVersionOfFirstQuestPass) return _configQuestPass();
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    const bool keepsOldRewards = pass.seasonId == 1 && pass.passTier >= 2;
    return keepsOldRewards ? _configQuestPassBefore124() : _configQuestPass();
}

class ConfigQuestPassGunSkin* ConfigManager::configQuestPassGunSkin() {
    if (!_configQuestPassGunSkin.Table())
        ConfigLoader::LoadDataConfig(_configQuestPassGunSkin,
                                     {FirstInstalledVersion() > kLastVersionOfOldPacks
                                          ? "Config/BattlePass/ConfigQuestPassGunSkin"
                                          : "Config/BattlePass/ConfigQuestPassGunSkin_before_1.34.4"});
    return _configQuestPassGunSkin.Get();
}

// Newer players get other versions of some packs. Their rows replace the usual rows with the same id. The
// same is true for the items in the packs. After LoadTable, Table() is never null here: if a file can't be
// read, its table is empty.
class ConfigPromotionPacks* ConfigManager::configPromotionPacks() {
    if (!_configPromotionPacks.Table()) {
        _configPromotionPacks.LoadTable();
        if (FirstInstalledVersion() > kLastVersionOfOldPacks)
            _configPromotionPacks.Table()->OverrideBy(*_configPromotionPacksOverride.LoadTable(), "id");
    }
    return _configPromotionPacks.Get();
}

class ConfigPromotionPacksItems* ConfigManager::configPromotionPacksItems() {
    if (!_configPromotionPacksItems.Table()) {
        _configPromotionPacksItems.LoadTable();
        if (FirstInstalledVersion() > kLastVersionOfOldPacks) {
            VAzaveziru::ConfigSlot<class ConfigPromotionPacksItems> newerItems;
            ConfigLoader::LoadDataConfig(newerItems, {"Config/Promotion/ConfigPromotionPacksItemsOverride"});
            _configPromotionPacksItems.Table()->OverrideBy(*newerItems.Table(), "id");
        }
    }
    return _configPromotionPacksItems.Get();
}

std::array<class ConfigDailyQuest*, 4> ConfigManager::configDailyQuest() {
    return {_configDailyQuest[0](), _configDailyQuest[1](), _configDailyQuest[2](), _configDailyQuest[3]()};
}

class ConfigLevelInfo* ConfigManager::ConfigLevelInfo() {
    if (!_configLevelInfo.Table())
        ConfigLoader::LoadDataConfig(_configLevelInfo,
                                     engine::Resources::TextsIn("Config/MissionV3/MissionInfo"));
    return _configLevelInfo.Get();
}

}  // namespace Orvale
