#pragma once

#include <array>
#include <string>
#include <vector>

#include "config/config_slot.h"
#include "core/singleton.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// Gives access to all tables, which contain the fixed data of the game. A table is read from its file when it
// is first used:
//     ConfigManager::instance()->configCurrency()->GetRecordById(id)
// Code that uses a table includes the table's own header, too.
//
// Each line of the long list below declares one table with four things: its class, the name of its getter,
// the name of its slot, and its file. A/B tests and downloaded data use the slot's name to make the game read
// the table again. docs/tables.md shows how to add a table.
//
// Some names need an explanation (docs/terms.md has more):
// - EST is the short-time event, which players know as the Outbreak.
// - Pylon is the tower here, and not the battles with beacons.
// - FUser is a player who has never paid, PUser one who has.
// - Some getters have the same name as a table's class. So the word `class` stands before each class.
// - Recommend is an older system of offers. All its tables are empty at present.
// - Two pairs of getters differ only in the first letter. ConfigBoxDetail and ConfigBoxBaseStats can return
//   tables of the event. The getters configBoxDetail and configBoxBaseStats always return the usual tables.
class ConfigManager : public Singleton<ConfigManager> {
    VAzaveziru::ConfigSlots slots;

    template <class T>
    using Table = VAzaveziru::ConfigSlot<T>;
    static constexpr VAzaveziru::NoFile kNoFile{};

public:
    ConfigManager();
    ~ConfigManager();

    void Init();  // loads nothing: tables load when they are first used

    // These functions drop tables, so that the next use reads their files again.
    void UnLoadConfigsInList(const std::vector<std::string>& configList);  // names of slots
    void UnloadStaticSelling();        // the offers for chosen groups of players
    void UnloadConfigList();           // the tables that the bundle FirstBundle updates, see dicConfigDynamic
    void ResetConfigForLevelDesign();  // the tables of battles and guns, which are read again at once

    const VAzaveziru::ConfigSlots& Slots() const { return slots; }

    // Names of tables that the bundle FirstBundle can have, each with a slot's name. If the bundle has the
    // table, UnloadConfigList drops the slot's table. The next use finds the bundle's table only if this
    // table has the name of the slot's file.
    const engine::OrderedMap<std::string, std::string> dicConfigDynamic;

    // ---- The waves and spawn points of missions
    // The table with the waves of a mission. `spawnVersion` is the column SpawnV2 of the mission's battle:
    // - 0: the table configMission
    // - 1: the table configMissionV2
    // - 2: the mission has its own files, which GetConfigMissionV3 and GetConfigLevelDesignPosition read
    class ConfigMission* GetConfigMission(int spawnVersion, int mission);
    // Each of these two returns one table for all missions with own files. When a mission is first asked for,
    // the rows of its file are added.
    class ConfigMission* GetConfigMissionV3(int mission);
    class ConfigLevelDesignPosition* GetConfigLevelDesignPosition(int mission);

    // ---- Getters that choose between several tables
    // The short-time event has its own guns, missions and cards. While the player is in the event, these
    // getters return its tables. The first six then return null until the event has loaded them.
    class ConfigWeapon* configItem();  // the guns
    class ConfigBattle* configBattle();
    class ConfigMission* configMissionV2();
    class ConfigCard* ConfigCard();
    class ConfigBoxDetail* ConfigBoxDetail();
    class ConfigBoxBaseStats* ConfigBoxBaseStats();
    class ConfigCardAwaken* ConfigCardAwaken();
    class ConfigCardByProgressionGachaBox* ConfigCardByProgressionGachaBox();
    // These three tables are for loading screens. The type of the current mission decides between them.
    class ConfigBeforeLoading* ConfigBeforeLoading();
    class ConfigAfterLoading* ConfigAfterLoading();
    class ConfigBossLoading* configBossLoading();
    // These three depend on whether the player has ever paid.
    class ConfigRecommend* configRecommend_Starter();
    class ConfigRecommendPack* configRecommendPack_Starter();
    class ConfigRecommendPackItem* configRecommendPackItem_Starter();
    // These four depend on the version of the game that the player installed first. The quest pass and the
    // raid pass have the same columns, so both use the class ConfigRaidPass.
    class ConfigRaidPass* configQuestPass();
    class ConfigQuestPassGunSkin* configQuestPassGunSkin();
    class ConfigPromotionPacks* configPromotionPacks();
    class ConfigPromotionPacksItems* configPromotionPacksItems();

    std::array<class ConfigDailyQuest*, 4> configDailyQuest();  // default, easy, normal, hard
    class ConfigLevelInfo* ConfigLevelInfo();  // the table with the rows of all files in a folder

    // ---- Tables, mostly sorted by file
    // configBoxDetail and ConfigBoxMainMission read the same file into two tables. Only tests use the second
    // one. Config/RaidBoss and Config/Raidboss are two different folders.
    // Some files don't exist, mostly those of offers and older events. Their tables stay without records, and
    // an error is logged when they are first used.
    // clang-format off
    Table<class ConfigFeatureABTest> configFeatureABTest{slots, "_configFeatureABTest", "Config/ABTest/ConfigFeatureABTest"};
    Table<class ConfigAFKRewards> configAFKRewards{slots, "_configAFKRewards", "Config/AFKRewards/ConfigAFKRewards"};
    Table<class ConfigSponsorTV> configSponsorTV{slots, "_configSponsorTV", "Config/Ads/ConfigSponsorInterstitialAds"};
    Table<class ConfigFreeSkin> ConfigFreeSkin{slots, "configFreeSkin", "Config/AllItem/ConfigFreeSkin"};
    Table<class ConfigGunReworkNewStat> configGunReworkNewStat{slots, "_configGunReworkNewStat", "Config/AllItem/ConfigGunReworkNewStat"};
    Table<class ConfigGunRotationDelay> configGunRotationDelay{slots, "_configGunRotationDelay", "Config/AllItem/ConfigGunRotationDelay"};
    Table<class ConfigGunTransform> configGunTransform{slots, "_configGunTransform", "Config/AllItem/ConfigGunTransform"};
    Table<class ConfigPlayerArmor> configPlayerArmor{slots, "_configPlayerArmor", "Config/AllItem/ConfigPlayerArmor"};
    Table<class ConfigResourceConvertToGold> ConfigRsConvertToGold{slots, "_configRsConvertToGold", "Config/AllItem/ConfigResourceConvertToGold"};
    Table<class ConfigSkinForSale> configSkinForSale{slots, "_configskinforsale", "Config/AllItem/ConfigSkinForSale"};
    Table<class ConfigUpgradeArmor> configUpgradeArmor{slots, "_configUpgradeArmor", "Config/AllItem/ConfigUpgradeArmor"};
    Table<class ConfigUpgradeDPS> configUpgradeDPS{slots, "_configUpgradeDPS", "Config/AllItem/ConfigUpgradeDPS"};
    Table<class ConfigUpgradeWeapon> configUpgradeItem{slots, "_configUpgradeItem", "Config/AllItem/ConfigUpgradeWeapon_4.43"};
    Table<class ConfigWeaponAnim> configWeaponAnim{slots, "_configWeaponAnim", "Config/AllItem/ConfigWeaponAnimation"};
    Table<class ConfigWeaponExtent> configWeaponExtent{slots, "_configWeaponExtent", "Config/AllItem/ConfigWeaponExtent"};
    Table<class ConfigGunFullModelAnim> configGunFullModelAnim{slots, "_configGunFullModelAnim", "Config/AllItem/ConfigWeaponFullModelAnimation"};
    Table<class ConfigWeaponSaleIAP> configWeaponSaleIAP{slots, "_configWeaponSaleIAP", "Config/AllItem/ConfigWeaponIAP"};
    Table<class ConfigWeaponSkin> configItemSkin{slots, "_configItemSkin", "Config/AllItem/ConfigWeaponSkin"};
    Table<class ConfigWeaponSkinExtend> configItemSkinExtend{slots, "_configItemSkinExtend", "Config/AllItem/ConfigWeaponSkinExtend"};
    Table<class ConfigWeaponUpgradeEffect> configItemUpgradeEffect{slots, "_configItemUpgradeEffect", "Config/AllItem/ConfigWeaponUpgradeEffect"};
    Table<class ConfigSupplyBox> configSupplyBox{slots, "_configSupplyBox", "Config/Battle/ConfigSupplyBox"};
    Table<class ConfigXraySlowmotionMission> configXraySlowmotionMission{slots, "_configXraySlowmotionMission", "Config/Battle/ConfigXraySlowmotionMission"};
    Table<class ConfigBattlePassIntro> configBattlePassIntro{slots, "_configBattlePassIntro", "Config/BattlePass/ConfigBattlePassIntro"};
    Table<class ConfigEventCalendar> configEventCalendar{slots, "_configEventCalendar", "Config/Events/ConfigEventCalendar"};
    Table<class ConfigPassBenefits> configPassBenefits{slots, "_configPassBenefits", "Config/BattlePass/ConfigPassBenefits"};
    Table<class ConfigPassRule> configPassRule{slots, "_configPassRule", "Config/BattlePass/ConfigPassRule"};
    Table<class ConfigQuestPassEXP> configQuestPassEXP{slots, "_configQuestPassEXP", "Config/BattlePass/ConfigQuestPassEXP"};
    Table<class ConfigQuestPassLoopGoldConvert> configQuestPassLoopGoldConvert{slots, "_configQuestPassLoopGoldConvert", "Config/BattlePass/ConfigQuestPassLoopGoldConvert"};
    Table<class ConfigRaidPass> configRaidPass{slots, "_configRaidPass", "Config/BattlePass/ConfigRaidPass"};
    Table<class ConfigTowerPass> ConfigTowerPass{slots, "_configTowerPass", "Config/BattlePass/ConfigTowerPass"};
    Table<class ConfigCard> Base_ConfigCard{slots, "base_ConfigCard", "Config/CardSystem/ConfigCard"};
    Table<class ConfigCardByProgressionGachaBox> Base_ConfigCardByProgressionGachaBox{slots, "base_ConfigCardByProgressionGachaBox", "Config/CardSystem/ConfigCardByProgressionGachaBox"};
    Table<class ConfigCardByProgressionGachaBox> EST_ConfigCardByProgressionGachaBox{slots, "_EST_ConfigCardByProgressionGachaBox", "Config/CardSystem/ConfigCardByProgressionGachaBox_EST"};
    Table<class ConfigCardRarity> ConfigCardRarity{slots, "_configCardRarity", "Config/CardSystem/ConfigCardRarity"};
    Table<class ConfigCardVideo> ConfigCardVideo{slots, "configCardVideo", "Config/CardSystem/ConfigCardVideo"};
    Table<class ConfigBadWords> ConfigBadWords{slots, "_configBadWords", "Config/ConfigBadWords"};
    Table<class ConfigBossLoading> ConfigBossLoadingBase{slots, "_configBossLoading", "Config/ConfigBossLoading"};
    Table<class ConfigBossLoadingSkill> configBossLoadingSkill{slots, "_configBossLoadingSkill", "Config/ConfigBossLoadingSkill"};
    Table<class ConfigCurrency> configCurrency{slots, "_configCurrency", "Config/ConfigCurrency"};
    Table<class ConfigDownload> configDownload{slots, "_configDownload", "Config/ConfigDownload"};
    Table<class ConfigEquipment> configEquipment{slots, "_configEquipment", "Config/ConfigEquipment"};
    Table<class ConfigEquipmentNew> configEquipmentNew{slots, "_configEquipmentNew", "Config/ConfigEquipmentNew"};
    Table<class ConfigGoogleAchievement> configGoogleAchievement{slots, "_configGoogleAchievement", "Config/ConfigGoogleAchievement"};
    Table<class ConfigLevelUp> configLevelUp{slots, "_configLevelUp", "Config/ConfigLevelUp"};
    Table<class ConfigLoadScene> ConfigLoadScene{slots, "_configLoadScene", "Config/ConfigLoadScene"};
    Table<class ConfigMoneyHeadShot> configMoneyHeadShot{slots, "_configMoneyHeadShot", "Config/ConfigMoneyHeadShot"};
    Table<class ConfigPassLoopReward> configdPassLoopReward{slots, "_configPassLoopReward", "Config/ConfigPassLoopReward"};
    Table<class ConfigSKU> configSKU{slots, "_configSKU", "Config/ConfigSKU"};
    Table<class ConfigSkillSpAb> configSkillSpAb{slots, "_configSkillSpAb", "Config/ConfigSkillSpAb"};
    Table<class ConfigSkillSpAbEff> configSkillSpAbEff{slots, "_configSkillSpAbEff", "Config/ConfigSkillSpAbEff"};
    Table<class ConfigStaticBowLevel> configStaticBowLevel{slots, "_configStaticBowLevel", "Config/ConfigStaticBowLevel"};
    Table<class ConfigStaticBowSceneCameraFollow> configStaticBowSceneCameraFollow{slots, "_configStaticBowSceneCameraFollow", "Config/ConfigStaticBowSceneCameraFollow"};
    Table<class ConfigStreamingAssetsBundles> ConfigStreamingAssetsBundles{slots, "configStreamingAssetsBundles", "Config/ConfigStreamingAssetsBundles"};
    Table<class ConfigUsername> configUsername{slots, "_configUsername", "Config/ConfigUsername"};
    Table<class ConfigZombieCategoryStats> configZombieCategoryStats{slots, "_configZombieCategoryStats", "Config/ConfigZombieCategoryStats"};
    Table<class ConfigDailyBonus> configDailyBonus{slots, "_configDailyBonus", "Config/DailyBonus/ConfigDailyBonus_v3"};
    Table<class ConfigDroneSkin> configDroneSkin{slots, "_configDroneSkin", "Config/Drone/ConfigDroneSkin_1.1"};
    Table<class ConfigDrone> configDrone{slots, "_configDrone", "Config/Drone/ConfigDrone_1.2"};
    Table<class ConfigUpgradeDroneLoopInfi> configUpgradeDroneLoopInfi{slots, "_configUpgradeDroneLoopInfi", "Config/Drone/ConfigUpgradeDroneLoopInfi_1.2"};
    Table<class ConfigUpgradeDrone> configUpgradeDrone{slots, "_configUpgradeDrone", "Config/Drone/ConfigUpgradeDrone_1.2"};
    Table<class ConfigEff> configEff{slots, "_configEff", "Config/Effect/ConfigEff"};
    Table<class ConfigBattleFarmMode> configBattleFarmMode{slots, "_configBattleFarmMode", "Config/FarmMode/ConfigBattleFarmMode"};
    Table<class ConfigBoxBaseStats> configBoxBaseStats{slots, "_configBoxBaseStats", "Config/Gacha/ConfigBoxBaseStats"};
    Table<class ConfigBoxDetail> configBoxDetail{slots, "_configBoxDetail", "Config/Gacha/ConfigBoxDetail"};
    Table<class ConfigBoxDetail> ConfigBoxMainMission{slots, "_configBoxMainMission", "Config/Gacha/ConfigBoxDetail"};
    Table<class ConfigBoxGachaGuarantee> configBoxGachaGuarantee{slots, "_configBoxGachaGuarantee", "Config/Gacha/ConfigBoxGachaGuarantee"};
    Table<class ConfigBoxGuaranteeCardFirstOpenTimes> configBoxGuaranteeCardFirstOpenTimes{slots, "_configBoxGuaranteeCardFirstOpenTimes", "Config/Gacha/ConfigBoxGuaranteeCardFirstOpenTimes"};
    Table<class ConfigBoxLevel> configBoxLevel{slots, "_configBoxLevel", "Config/Gacha/ConfigBoxLevel"};
    Table<class ConfigZombieCategory> configZombieCategory{slots, "_configZombieCategory", "Config/Generated/ConfigZombieCategory"};
    Table<class ConfigGrowthFund> configGrowthFunds{slots, "_configGrowthFund", "Config/GrowthFund/ConfigGrowthFund"};
    Table<class ConfigDefaultIcon> configDefaultIcon{slots, "_configDefaultIcon", "Config/Map/ConfigDefaultIcon"};
    Table<class ConfigGiftRewardLimit> ConfigGiftRewardLimit{slots, "_configGiftRewardLimit", "Config/Map/ConfigGiftRewardLimit"};
    Table<class ConfigIconOnMapUI> configIconOnMapUI{slots, "_configIconOnMapUI", "Config/Map/ConfigIconOnMapUI"};
    Table<class ConfigLoopMission> ConfigLoopMission{slots, "_configLoopMission", "Config/Map/ConfigLoopMission"};
    Table<class ConfigLoopMission> ConfigLoopTowerMode{slots, "_configLoopTowerMode", "Config/Map/ConfigLoopTowerMode"};
    Table<class ConfigMission> configMission{slots, "_configMission", "Config/Map/ConfigMission"};
    Table<class ConfigMissionGunLight> configMissionGunLight{slots, "_configMissionGunLight", "Config/Map/ConfigMissionGunLight"};
    Table<class ConfigMission> configMissionSniper{slots, "_configMissionSniper", "Config/Map/ConfigMissionSniper"};
    Table<class ConfigPlayerMoving> configPlayerMoving{slots, "_configPlayerMoving", "Config/Map/ConfigPlayerMoveInBattle"};
    Table<class ConfigPlayerPosition> configPlayerPos{slots, "_configPlayerPos", "Config/Map/ConfigPlayerPosition"};
    Table<class ConfigPosition> configPosition{slots, "_configPosition", "Config/Map/ConfigPosition"};
    Table<class ConfigPromotionOfferOnMap> configPromotionOfferOnMaps{slots, "_configPromotionOfferOnMaps", "Config/Map/ConfigPromotionOfferOnMap"};
    Table<class ConfigSceneRotate> configSceneRotate{slots, "_configSceneRotate", "Config/Map/ConfigSceneRotate"};
    Table<class ConfigSpecialMission> configSpecialMission{slots, "_configspecialmission", "Config/Map/ConfigSpecialMission"};
    Table<class ConfigSwitchDirection> configSwitchDirection{slots, "_configSwitchDirection", "Config/Map/ConfigSwitchDirection"};
    Table<class ConfigBattle> configTowerMode{slots, "_configTowerMode", "Config/Map/ConfigTowerMode"};
    Table<class ConfigSpin> ConfigSpin{slots, "_configSpin", "Config/Mystery/ConfigSpins4_69"};
    Table<class ConfigGPURanking> ConfigGPURanking{slots, "configGPURanking", "Config/Optimize/ConfigGPURanking"};
    Table<class ConfigPiggyBankInfo> configPiggyBankInfo{slots, "_configPiggyBankInfo", "Config/PiggyBank/ConfigPiggyBankInfo"};
    Table<class ConfigPowerCalculate> ConfigPowerCalculate{slots, "configPowerCalculate", "Config/PowerCalculate/ConfigPowerCalculate"};
    Table<class ConfigQuestMission> configQuestMission{slots, "_configQuestMission", "Config/Quest/ConfigQuestMission"};
    Table<class ConfigQuestType> configQuestType{slots, "_configQuestType", "Config/Quest/ConfigQuestType"};
    Table<class ConfigQuest> configQuest{slots, "_configQuest", "Config/Quest/ConfigQuestv2"};
    Table<class ConfigBattle> configBattleRaidBoss{slots, "_configRaidBoss", "Config/RaidBoss/ConfigBattleRaidBoss"};
    Table<class ConfigContributeOnWave> configContributeOnWave{slots, "_configContributeOnWave", "Config/RaidBoss/ConfigRaidBossHPContributeOnWave"};
    Table<class ConfigContributeOnZombie> configContributeOnZombie{slots, "_configContributeOnZombie", "Config/RaidBoss/ConfigRaidBossHPContributeOnZombie"};
    Table<class ConfigRaidBossScene> configRaidBossScene{slots, "_configRaidBossScene", "Config/RaidBoss/ConfigRaidBossScene"};
    Table<class ConfigZombie> configZombieRaidBoss{slots, "_configZombieRaidBoss", "Config/RaidBoss/ConfigZombieRaidBossV2"};
    Table<class ConfigRaidbossBoss> configRaidbossBoss{slots, "_configRaidbossBoss", "Config/RaidBoss/RaidbossBossList"};
    Table<class ConfigRaidboss> configRaidboss{slots, "_configRaidboss", "Config/RaidBoss/RaidbossConfig"};
    Table<class ConfigRaidbossReward> configRaidbossRewardGacha{slots, "_configRaidbossRewardGacha", "Config/RaidBoss/RaidbossRankingGacha_v2"};
    Table<class ConfigRaidBossBoxGacha> configRaidBossBoxGacha{slots, "_configRaidBossBoxGacha", "Config/Raidboss/ConfigRaidBossBoxGacha"};
    Table<class ConfigRaidBossHPScale> configRaidBossHPScale{slots, "_configRaidBossHPScale", "Config/Raidboss/ConfigRaidBossHPScale"};
    Table<class ConfigRewardScaleRaidBoss> configRewardScaleRaidboss{slots, "_configRewardScaleRaidboss", "Config/Raidboss/ConfigRewardScaleRaidBoss"};
    Table<class ConfigMission> configMissionRaidboss{slots, "_configMissionRaidboss", "Config/Raidboss/RaidbossConfigMission"};
    Table<class ConfigRankIcon> configRankIcon{slots, "_configRankIcon", "Config/Rank/ConfigRankIcon"};
    Table<class ConfigRankUp> configRankUp{slots, "_configRankUp", "Config/RankUp/ConfigRankUp"};
    Table<class ConfigRecommend> configRecommend_Challenge{slots, "_configRecommend_Challenge", "Config/Recommend/ChallengePack/ConfigChallenge"};
    Table<class ConfigRecommend> configScheduleEvent{slots, "_configScheduleEvent", "Config/Recommend/EventPack/ConfigScheduleEvent"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers00{slots, "_configRecommend_SpecialOffers00", "Config/Recommend/EventPack/ConfigSpecialOffer"};
    Table<class ConfigRecommend> configRecommend_SpecialOffersFree{slots, "_configRecommend_SpecialOffersFree", "Config/Recommend/EventPack/FreeUser_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffersFree{slots, "_configRecommendPack_SpecialOffersFree", "Config/Recommend/EventPack/FreeUser_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffersFree{slots, "_configRecommendPackItem_SpecialOffersFree", "Config/Recommend/EventPack/FreeUser_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers01{slots, "_configRecommend_SpecialOffers01", "Config/Recommend/EventPack/Loop1_ConfigSpecialOffer"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers02{slots, "_configRecommend_SpecialOffers02", "Config/Recommend/EventPack/Loop2_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffers02{slots, "_configRecommendPack_SpecialOffers02", "Config/Recommend/EventPack/Loop2_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffers02{slots, "_configRecommendPackItem_SpecialOffers02", "Config/Recommend/EventPack/Loop2_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers03{slots, "_configRecommend_SpecialOffers03", "Config/Recommend/EventPack/Loop3_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffers03{slots, "_configRecommendPack_SpecialOffers03", "Config/Recommend/EventPack/Loop3_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffers03{slots, "_configRecommendPackItem_SpecialOffers03", "Config/Recommend/EventPack/Loop3_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers04{slots, "_configRecommend_SpecialOffers04", "Config/Recommend/EventPack/Loop4_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffers04{slots, "_configRecommendPack_SpecialOffers04", "Config/Recommend/EventPack/Loop4_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffers04{slots, "_configRecommendPackItem_SpecialOffers04", "Config/Recommend/EventPack/Loop4_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers05{slots, "_configRecommend_SpecialOffers05", "Config/Recommend/EventPack/Loop5_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffers05{slots, "_configRecommendPack_SpecialOffers05", "Config/Recommend/EventPack/Loop5_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffers05{slots, "_configRecommendPackItem_SpecialOffers05", "Config/Recommend/EventPack/Loop5_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigRecommend> configRecommend_SpecialOffersPaid{slots, "_configRecommend_SpecialOffersPaid", "Config/Recommend/EventPack/PaidUser_ConfigSpecialOffer"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffersPaid{slots, "_configRecommendPack_SpecialOffersPaid", "Config/Recommend/EventPack/PaidUser_ConfigSpecialOfferPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffersPaid{slots, "_configRecommendPackItem_SpecialOffersPaid", "Config/Recommend/EventPack/PaidUser_ConfigSpecialOfferPacksItems4_44"};
    Table<class ConfigBasicGamePack> configBasicGamePack{slots, "_configBasicGamePack", "Config/Recommend/Payment/ConfigBasicGamePack"};
    Table<class ConfigRecommend> configSupportBoost{slots, "_configSupportBoost", "Config/Recommend/Payment/ConfigBoost"};
    Table<class ConfigRecommendPack> configSupportBoostPack{slots, "_configSupportBoostPack", "Config/Recommend/Payment/ConfigBoostPacks"};
    Table<class ConfigRecommendPackItem> configSupportBoostPackItem{slots, "_configSupportBoostPackItem", "Config/Recommend/Payment/ConfigBoostPacksItems"};
    Table<class ConfigRecommend> configGold{slots, "_configGold", "Config/Recommend/Payment/ConfigGold"};
    Table<class ConfigRecommendPack> configGoldPack{slots, "_configGoldPack", "Config/Recommend/Payment/ConfigGoldPacks"};
    Table<class ConfigRecommendPackItem> configGoldPackItem{slots, "_configGoldPackItem", "Config/Recommend/Payment/ConfigGoldPacksItems"};
    Table<class ConfigRecommend> configSupportItem{slots, "_configSupportItem", "Config/Recommend/Payment/ConfigItem"};
    Table<class ConfigRecommendPack> configSupportItemPack{slots, "_configSupportItemPack", "Config/Recommend/Payment/ConfigItemPacks"};
    Table<class ConfigRecommendPackItem> configSupportItemPackItem{slots, "_configSupportItemPackItem", "Config/Recommend/Payment/ConfigItemPacksItems"};
    Table<class ConfigRecommend> configRecommend_Permanent{slots, "_configRecommend_Permanent", "Config/Recommend/PermanentPack/ConfigPermanent4_15"};
    Table<class ConfigRecommendPack> configRecommendPack_Permanent{slots, "_configRecommendPack_Permanent", "Config/Recommend/PermanentPack/ConfigPermanentPacks4_44"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_Permanent{slots, "_configRecommendPackItem_Permanent", "Config/Recommend/PermanentPack/ConfigPermanentPacksItems4_44"};
    Table<class ConfigRecommend> configSegmentOffer{slots, "_configSegmentOffer", "Config/Recommend/SegmentUserConfig/ConfigSegmentUser"};
    Table<class ConfigRecommend> configRecommend_Starter_FUser{slots, "_configRecommend_Starter_FUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2FUser"};
    Table<class ConfigRecommendPack> configRecommendPack_Starter_FUser{slots, "_configRecommendPack_Starter_FUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2FUserPacks"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_Starter_FUser{slots, "_configRecommendPackItem_Starter_FUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2FUserPacksItems"};
    Table<class ConfigRecommend> configRecommend_Starter_PUser{slots, "_configRecommend_Starter_PUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2PUser"};
    Table<class ConfigRecommendPack> configRecommendPack_Starter_PUser{slots, "_configRecommendPack_Starter_PUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2PUserPacks"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_Starter_PUser{slots, "_configRecommendPackItem_Starter_PUser", "Config/Recommend/StarterPack_v2/ConfigPromoV2PUserPacksItems"};
    Table<class ConfigOfferBaseOnGun> configOfferBaseOnGun{slots, "_configOfferBaseOnGun", "Config/Recommend/TargetUserOffer/ConfigOfferBaseOnGun"};
    Table<class ConfigRecommend> configTargetUser{slots, "_configTargetUser", "Config/Recommend/TargetUserOffer/ConfigTargetUser"};
    Table<class ConfigRecommendPackItem> configTargetUserPackItem{slots, "_configTargetUserPackItem", "Config/Recommend/TargetUserOffer/ConfigTargetUserPackItems_4_44"};
    Table<class ConfigTargetUserOfferTrigger> configTargetUserOfferTrigger{slots, "_configTargetUserOfferTrigger", "Config/Recommend/TargetUserOffer/ConfigTargetUserTrigger"};
    Table<class ConfigRecommend> configRecommend_Trigger{slots, "_configRecommend_Trigger", "Config/Recommend/TriggerPack/ConfigTrigger"};
    Table<class ConfigRecommendPack> configRecommendPack_Trigger{slots, "_configRecommendPack_Trigger", "Config/Recommend/TriggerPack/ConfigTriggerPacks"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_Trigger{slots, "_configRecommendPackItem_Trigger", "Config/Recommend/TriggerPack/ConfigTriggerPacksItems"};
    Table<class ConfigX2Pricing> configX2Pricing{slots, "configx2pricing", "Config/Recommend/X2Pricing"};
    Table<class ConfigCashGoldFirstPurchase> configCashGoldFirstPurchase{slots, "_configCashGoldFirstPurchase", "Config/ShopBank/ConfigCashGoldFirstPurchase"};
    Table<class ConfigCashGoldPromotion> configCashGoldPromotion{slots, "_configCashGoldPromotion", "Config/ShopBank/ConfigCashGoldPromotion"};
    Table<class ConfigShopBankItem> configShopBankBoxItem{slots, "_configShopBankBoxItem", "Config/ShopBank/ConfigShopBankBoxItem"};
    Table<class ConfigShopBankItem> configShopBankCashItem{slots, "_configShopBankCashItem", "Config/ShopBank/ConfigShopBankCashItem"};
    Table<class ConfigShopBankCashProgression> ConfigShopBankCashProgression{slots, "_configShopBankCashProgression", "Config/ShopBank/ConfigShopBankCashProgression"};
    Table<class ConfigShopBankItem> configShopBankExchangeItem{slots, "_configShopBankExchangeItem", "Config/ShopBank/ConfigShopBankExchangeItem"};
    Table<class ConfigShopBankFormatItem> configShopBankFormatItem{slots, "_configShopBankFormatItem", "Config/ShopBank/ConfigShopBankFormatItem"};
    Table<class ConfigShopBankItem> configShopBankGoldItem{slots, "_configShopBankGoldItem", "Config/ShopBank/ConfigShopBankGoldItem"};
    Table<class ConfigShopBankItem> configGrowthFundPackItem{slots, "_configGrowthFundPackItem", "Config/ShopBank/ConfigShopBankGrowthFundPackItem"};
    Table<class ConfigShopBankItem> configShopbankOfferItem{slots, "_configShopbankOfferItem", "Config/ShopBank/ConfigShopBankOfferItem"};
    Table<class ConfigShopBankItem> configShopBankVIPSubscriptionItem{slots, "_configShopBankVIPSubscriptionItem", "Config/ShopBank/ConfigShopBankVIPSubscriptionItem"};
    Table<class ConfigShopBankView> configShopBankView{slots, "_configShopBankView", "Config/ShopBank/ConfigShopBankView"};
    Table<class ConfigSkinCollection> ConfigSkinCollection{slots, "configSkinCollection", "Config/SkinCollection/ConfigSkinCollection"};
    Table<class ConfigAmmoCrate> configAmmoCrate{slots, "_configAmmoCrate", "Config/SpecialBullet/ConfigAmmoCrate"};
    Table<class ConfigSpecialBullet> configSpecialBullet{slots, "_configSpecialBullet", "Config/SpecialBullet/ConfigSpecialBullet"};
    Table<class ConfigLuckySpinnerReward> configLuckySpinnerReward{slots, "_configLuckySpinnerReward", "Config/TimingGift/ConfigLuckySpinnerReward"};
    Table<class ConfigLuckySpin> configLuckySpinForFree{slots, "_configLuckySpinForFree", "Config/TimingGift/LuckySpinnerScenarioFreeSpin"};
    Table<class ConfigLuckySpin> configLuckySpinForRewardedAds{slots, "_configLuckySpinForRewardedAds", "Config/TimingGift/LuckySpinnerScenarioRewardedAdsSpin"};
    Table<class ConfigTimingGiftItem> configTGItem{slots, "_configTGItem", "Config/TimingGift/TimingGiftItems"};
    Table<class ConfigTutorial> configTutorial{slots, "_configTutorial", "Config/Tutorial/ConfigTutorial"};
    Table<class ConfigTutorial> configTutorial2{slots, "_configTutorial2", "Config/Tutorial/ConfigTutorial2"};
    Table<class ConfigTutorial> configTutorialSniper{slots, "_configTutorialSniper", "Config/Tutorial/ConfigTutorialSniper"};
    Table<class ConfigBossAction> ConfigBossAction{slots, "_configBossAction", "Config/Zombie/ConfigBossAction"};
    Table<class ConfigZombie> configZombie{slots, "_configZombie", "Config/Zombie/ConfigZombie"};
    Table<class ConfigZombiePreview> configZombiePreview{slots, "_configZombiePreview", "Config/Zombie/ConfigZombiePreview"};
    Table<class ConfigZombieSpeed> configZombieSpeed{slots, "_configZombieSpeed", "Config/Zombie/ConfigZombieSpeed"};
    Table<class ConfigZombieEgg> configZombieEgg{slots, "_configZombieEgg", "Config/Zombie/Egg/ConfigZombieEgg"};
    Table<class ConfigZombieBehavior> configZombieBehavior{slots, "_configZombieBehavior", "Config/ZombieBehavior/ZombieBehavior"};
    Table<class ConfigBehaviorTrigger> configBehaviorTrigger{slots, "_configBehaviorTrigger", "Config/ZombieBehavior/ZombieChangeBehaviorCondition"};
    Table<class ConfigZombieTargetPos> configZombieTargetPos{slots, "_configZombieTargetPos", "Config/ZombieBehavior/ZombieTargetPositionOnMap"};
    Table<class ConfigEventQuest> configEventQuest{slots, "_configEventQuest", "DataEvents/ConfigEventQuest"};
    Table<class ConfigRecommend> configRecommend_EventSkin{slots, "_configRecommend_EventSkin", "DataEvents/ConfigEventSkin"};
    Table<class ConfigRecommendPack> configRecommendPack_EventSkin{slots, "_configRecommendPack_EventSkin", "DataEvents/ConfigEventSkinPacks"};
    Table<class ConfigRecommend> configRecommend_EventSkinSaleOff{slots, "_configRecommend_EventSkinSaleOff", "DataEvents/ConfigEventSkinSaleOff"};
    Table<class ConfigRecommendPack> configRecommendPack_EventSkinSaleOff{slots, "_configRecommendPack_EventSkinSaleOff", "DataEvents/ConfigEventSkinSaleOffPacks"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_MonkeyEvent{slots, "_configRecommendPackItem_MonkeyEvent", "DataEvents/ConfigMonkeyEventPacksItems_v2"};
    Table<class ConfigRecommendPack> configRecommendPack_MonkeyEvent{slots, "_configRecommendPack_MonkeyEvent", "DataEvents/ConfigMonkeyEventPacks_v2"};
    Table<class ConfigSkillSet> configSkillSet{slots, "_configSkillSet", "DataEvents/ConfigSkillSet"};

    // ---- Tables without a file
    // Tables with kNoFile are always empty. The slots without a path are filled by other code, for example by
    // an event with the tables of its bundle. Until then, their getters return null.
    Table<class ConfigLocalizeStatic> configLocalizeStatic{slots, "configLocalizeStatic", kNoFile};
    Table<class ConfigWeaponUpgradeEffect> configDroneUpgradeEffect{slots, "_configDroneUpgradeEffect", kNoFile};
    Table<class ConfigHandSkin> configHandSkin{slots, "_configHandSkin", kNoFile};
    Table<class ConfigHandSkinExtend> configHandSkinExtend{slots, "_configHandSkinExtend", kNoFile};
    Table<class ConfigResourceString> ConfigResourceString{slots, "ConfigResourceString"};
    Table<class ConfigEventShortTimeMilestone> ConfigEventShortTimeMilestone{slots, "ConfigEventShortTimeMilestone"};
    Table<class ConfigESTLeaderboard> ConfigESTLeaderboard{slots, "ConfigESTLeaderboard"};
    Table<class ConfigESTTokenDrop> ConfigESTTokenDrop{slots, "ConfigESTTokenDrop"};
    Table<class ConfigESTHiddenObject> ConfigESTHiddenObject{slots, "ConfigESTHiddenObject"};
    Table<class ConfigESTSpinMachineRewardPattern> ConfigESTSpinMachineRewardPattern{slots, "ConfigESTSpinMachineRewardPattern"};
    Table<class ConfigESTSpinMachineLevel> ConfigESTSpinMachineLevel{slots, "ConfigESTSpinMachineLevel"};
    Table<class ConfigESTSpinMachineRewardBase> ConfigESTSpinMachineRewardBase{slots, "ConfigESTSpinMachineRewardBase"};
    Table<class ConfigESTTokenBooster> ConfigESTTokenBooster{slots, "ConfigESTTokenBooster"};
    Table<class ConfigDecor> configDecor{slots, "configDecor"};
    Table<class ConfigOBRandomScene> configOBRandomScene{slots, "configOBRandomScene"};
    Table<class ConfigLootBox> configLootBox{slots, "configLootBox"};
    Table<class ConfigCardUpgrade> ConfigCardUpgrade{slots, "ConfigCardUpgrade"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffers{slots, "configRecommendPack_SpecialOffers"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffers{slots, "configRecommendPackItem_SpecialOffers"};
    Table<class ConfigRecommend> configRecommend_SpecialOffers{slots, "configRecommend_SpecialOffers"};
    Table<class ConfigRecommendPack> configRecommendPack_SpecialOffersForm2{slots, "configRecommendPack_SpecialOffersForm2"};
    Table<class ConfigRecommendPackItem> configRecommendPackItem_SpecialOffersForm2{slots, "configRecommendPackItem_SpecialOffersForm2"};
    Table<class ConfigRecommend> configRecommend_SpecialOffersForm2{slots, "configRecommend_SpecialOffersForm2"};

    // ---- The slots from which the getters at the top of this class choose
    Table<class ConfigWeapon> base_configItem{slots, "base_configItem", "Config/AllItem/ConfigWeapon_4.92"};
    Table<class ConfigWeapon> EST_configItem{slots, "EST_configItem"};
    Table<class ConfigBattle> _configBattle{slots, "_configBattle", "Config/Map/ConfigBattleUpBurningTown_4.43"};
    Table<class ConfigBattle> EST_configBattle{slots, "EST_configBattle"};
    Table<class ConfigMission> _configMissionV2{slots, "_configMissionV2", "Config/Map/ConfigMission2"};
    Table<class ConfigMission> EST_configMissionV2{slots, "EST_configMissionV2"};
    Table<class ConfigCard> EST_ConfigCard{slots, "EST_ConfigCard"};
    Table<class ConfigBoxDetail> EST_ConfigBoxDetail{slots, "EST_ConfigBoxDetail"};
    Table<class ConfigBoxBaseStats> EST_ConfigBoxBaseStats{slots, "EST_ConfigBoxBaseStats"};
    Table<class ConfigCardAwaken> base_ConfigCardAwaken{slots, "base_ConfigCardAwaken", "Config/CardSystem/ConfigCardAwaken"};
    // The event has a slot of its own for awakenings, but reads the usual file.
    Table<class ConfigCardAwaken> EST_ConfigCardAwaken{slots, "EST_ConfigCardAwaken", "Config/CardSystem/ConfigCardAwaken"};
    Table<class ConfigBeforeLoading> configBeforeLoadingPylon{slots, "configBeforeLoadingPylon", "Config/ConfigBeforeLoadingPylon"};
    Table<class ConfigBeforeLoading> configBeforeLoadingEST{slots, "configBeforeLoadingEST", "Config/ConfigBeforeLoadingEST"};
    Table<class ConfigBeforeLoading> configBeforeLoadingFarmMode{slots, "configBeforeLoadingFarmMode", "Config/ConfigBeforeLoadingFarmMode"};
    Table<class ConfigBeforeLoading> configBeforeLoadingNormal{slots, "configBeforeLoadingNormal", "Config/ConfigBeforeLoadingNormal"};
    Table<class ConfigAfterLoading> configAfterLoadingPylon{slots, "configAfterLoadingPylon", "Config/ConfigAfterLoadingPylon"};
    Table<class ConfigAfterLoading> configAfterLoadingEST{slots, "configAfterLoadingEST", "Config/ConfigAfterLoadingEST"};
    Table<class ConfigAfterLoading> configAfterLoadingNormal{slots, "configAfterLoadingNormal", "Config/ConfigAfterLoadingNormal"};
    Table<class ConfigBossLoading> _configBossLoadingPylon{slots, "_configBossLoadingPylon", "Config/ConfigBossLoadingPylon"};
    Table<class ConfigBossLoading> _configBossLoadingRaidBoss{slots, "_configBossLoadingRaidBoss", "Config/ConfigBossLoadingRaidBoss"};
    Table<class ConfigBossLoading> _configBossLoadingEST{slots, "_configBossLoadingEST", "Config/ConfigBossLoadingEST"};
    Table<class ConfigRaidPass> _configQuestPass{slots, "_configQuestPass", "Config/BattlePass/ConfigQuestPass"};
    Table<class ConfigRaidPass> _configQuestPassBefore124{slots, "_configQuestPassBefore124", "Config/BattlePass/ConfigQuestPass_before_1.24"};
    Table<class ConfigQuestPassGunSkin> _configQuestPassGunSkin{slots, "_configQuestPassGunSkin"};
    Table<class ConfigPromotionPacks> _configPromotionPacks{slots, "_configPromotionPacks", "Config/Promotion/ConfigPromotionPacks"};
    Table<class ConfigPromotionPacks> _configPromotionPacksOverride{slots, "_configPromotionPacksOverride", "Config/Promotion/ConfigPromotionPacksOverride"};
    Table<class ConfigPromotionPacksItems> _configPromotionPacksItems{slots, "_configPromotionPacksItems", "Config/Promotion/ConfigPromotionPacksItems"};
    // These four slots have the same name, so UnLoadConfigsInList drops all of them together.
    std::array<Table<class ConfigDailyQuest>, 4> _configDailyQuest{
        {{slots, "_configDailyQuest", "Config/Quest/ConfigDailyQuest_0Default"},
         {slots, "_configDailyQuest", "Config/Quest/ConfigDailyQuest_1Easy"},
         {slots, "_configDailyQuest", "Config/Quest/ConfigDailyQuest_2Normal"},
         {slots, "_configDailyQuest", "Config/Quest/ConfigDailyQuest_3Hard"}}};
    Table<class ConfigLevelInfo> _configLevelInfo{slots, "_configLevelInfo"};
    Table<class ConfigMission> _configMissionV3{slots, "_configMissionV3"};
    Table<class ConfigLevelDesignPosition> _configLevelDesignPosition{slots, "_configLevelDesignPosition"};
    // clang-format on
};

}  // namespace Orvale
