#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "core/constant_map.h"
#include "core/global_layers_mask.h"
#include "engine/data/date_time.h"
#include "terms/card_rarity.h"
#include "terms/equipment_type.h"
#include "terms/gun_id.h"
#include "terms/item_type.h"
#include "terms/scene_id.h"
#include "terms/zombie_model.h"

namespace Orvale {

enum class AnimGlobalState : int;

// Numbers, names and paths that several features share.
namespace DDefine {

DESCRIBED_ENUM(Species, int, INFECTED = 0, BEAST = 1, BOSS = 2, SPECIAL = 3)

// ---- Raid bosses

inline constexpr int RAIDBOSS_QZ2_LIMIT_PLAY_PERDAY = 2;  // free raids a day, and as many more for ads

// ---- Ids in a wave: lower ids are enemies, ids from MinCrateId on are crates, those from MinEggId on eggs

inline constexpr std::uint16_t MinCrateId = 65000;
inline constexpr std::uint16_t MinEggId = 65300;

// ---- Missions that unlock something. No player reaches kNever, so it stands for what stays locked.

inline constexpr int kNever = std::numeric_limits<int>::max();
inline constexpr int SIDE_MISSION_UNLOCK_MISSION = 25;

// ---- Battles

inline constexpr std::array NewGunRelease{GUNID::Magnum, GUNID::MGL};  // the armoury marks these as new
// The enemies whom the chainsaw can cut in two.
inline constexpr std::array CutAbleZombie{
    ZombieModel::Homeless,   ZombieModel::Machinist, ZombieModel::Police,     ZombieModel::NormalFemale,
    ZombieModel::NormalMale, ZombieModel::Hazmat,    ZombieModel::HazmatBurn, ZombieModel::Screamer,
    ZombieModel::Athlete,    ZombieModel::Beggar,    ZombieModel::Worker};
// The additional set of animations that an enemy needs. The map is empty, as no enemy needs one.
inline constexpr ConstantMap<ZombieModel, AnimGlobalState, 0> MapAnimStateWithType{};

// ---- Tags and layers. A mask is the set of layers that a ray can hit. Several names tell little:
// `BlockMoveLayer` stops shots, `MoveLayerMask` is for finding the ground, and `BipMask` has enemies' bones.

inline constexpr std::string_view FenceTag = "fence";
inline constexpr std::string_view WindowTag = "window";
inline constexpr std::string_view ZombieTag = "Zombie";
inline constexpr std::string_view ZombieObjectBlockerTag = "ZombieObjectBlocker";
inline constexpr engine::LayerMask WallLayerMask =
    GlobalLayersMask::ObstacleMask | GlobalLayersMask::GroundMask | GlobalLayersMask::ConsumableMask |
    GlobalLayersMask::WindowMask;
inline constexpr engine::LayerMask BlockMoveLayer = WallLayerMask | GlobalLayersMask::PlayerMask;
inline constexpr engine::LayerMask BlockSeeableObjectFromePlayer =
    BlockMoveLayer | GlobalLayersMask::DynamicObjectMask | GlobalLayersMask::ZombieMask;
inline constexpr engine::LayerMask MoveLayerMask = WallLayerMask | engine::LayerMask::Of(DLayer::NavMesh);
inline constexpr engine::LayerMask BipMask = engine::LayerMask::Of(DLayer::Bip);

// ---- Gear of enemies

inline constexpr std::string_view Hat_Equip_Path = "Prefab/Equipment/Hat/";
inline constexpr std::string_view Shield_Equip_Path = "Prefab/Equipment/Shield/";
inline constexpr std::string_view Energy_Shield_Equip_Path = "Prefab/Equipment/EnergyShield/";
inline constexpr std::string_view Hand_Weapon_Equip_Path = "Prefab/Equipment/HandWeapon/";
inline constexpr std::string_view Pumpkin_Equip_Path = "Prefab/Equipment/Pumpkin/Zombie_pumpkin_001";
// The folders of gear that comes from downloaded bundles ("CDN").
inline constexpr std::string_view Hat_Equip_CDN_Path = "Assets/AssetBundles/Hat/";
inline constexpr std::string_view CDN_EQUIPMENTS_PATH = "Assets/AssetBundles/Equipments/";

// ---- Content bundles. "CDN" in a name marks content that can be downloaded.

inline constexpr std::string_view CDN_BLOCKER_TELEPORT = "Teleport";
inline constexpr std::string_view CDN_EQUIPMENT_NEW = "ZombieEquipment_New";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_RAIDBOSS_ROCKY = "Z_RaidBoss_Rocky";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_RAIDBOSS_CHIEF = "Z_RaidBoss_Chief";
inline constexpr ConstantMap<ZombieModel, std::string_view, 2> CDN_ZOMBIE_RAIDBOSS{
    {{{ZombieModel::RockyRaidboss, CDN_ZOMBIE_BUNDLE_RAIDBOSS_ROCKY},
      {ZombieModel::ChiefRaidboss, CDN_ZOMBIE_BUNDLE_RAIDBOSS_CHIEF}}}};
// A pack with such an item is only offered when this bundle has been downloaded.
inline constexpr ConstantMap<ItemType, std::string_view, 1> dic_Promotion_RequiredBundle{
    {{{ItemType::CARD, "CardSystem.qzobj"}}}};
std::string LocalCDNFilePath();  // nothing uses this path
// Adds nothing to the list, as no scene has enemies that need a download of their own.
inline void GetListZombieDownloadWithBundle(SceneID, std::vector<std::string>&) {}

// ---- Offers, rewards and daily items

inline constexpr int SOCIAL_INTERACTIVE_GOLD_REWARDS = 5;  // for the first visit to each social page
// After the player has got a gun, deals with guns pause for 5 missions, and packs of skins for 1 mission.
inline constexpr int GUN_RECOMMENDATION_MISSION_CHECK = 5;
inline constexpr int SKIN_COMBO_MISSION_CHECK = 1;
inline constexpr std::array s_skipPacksByPurchaseId{71};       // ConfigRecommendPack never lists these packs
inline constexpr std::string_view MYSTERY_SSR_RARITY = "ssr";  // the big rewards of an older spinner

// ---- Events

// The names "The Second Hunt" and "Wheel of Fortune". Both are read once, at the first call of either
// function, so they keep that language when the player chooses another one.
const std::string& BPN_NAME_2();
const std::string& BPN_NAME_WHEEL();

// ---- Pictures, names and colours

// Only src/unused/ needs this list: the first picture is for cash, and the second for gold.
inline constexpr std::array<std::string_view, 19> COMMON_SPRITES{
    "Icon_Money3",     "Icon_Gold1",      "ItemGra",         "ItemAID",   "50Dam",
    "DoubleFatal",     "30Firerate",      "InfiBullet",      "NoReload",  "monkeyTicket_f0",
    "monkeyTicket_f0", "monkeyTicket_f0", "monkeyTicket_f0", "skin_part", "BattlePassIconPaid",
    "DoubleCash",      "NeverRepair",     "Icon_Diamond1",   "GunToken"};

// ---- Tutorials, hints and services

inline constexpr int defaultLanguage = 1;  // CountryUseLanguages::US
inline constexpr std::string_view SHOW_HINT_PLAYER_NAME = "show_player_name";
// The id of an achievement at the games service.
inline constexpr std::string_view PATH_OF_GLORY_1 = "path_of_glory_0001";
inline engine::DateTime baseDateTime() { return {1970, 1, 1, 0, 0, 0, engine::TimeKind::Utc}; }

// ---- Nothing reads the constants from here on. They document the keys of stored data, and older features.

inline constexpr int SkillRateVar = 0;
inline constexpr int SkillDmgRateVar = 1;
inline constexpr int SkillDelayMinVar = 2;
inline constexpr std::string_view PREF_PLAYER_TOTAL_COMMON_CARD = "player_total_common_card";
inline constexpr std::string_view PREF_PLAYER_TOTAL_UNCOMMON_CARD = "player_total_uncommon_card";
inline constexpr std::string_view PREF_PLAYER_TOTAL_RARE_CARD = "player_total_rare_card";
inline constexpr std::string_view PREF_PLAYER_TOTAL_LEGENDARY_CARD = "player_total_legendary_card";
inline constexpr std::string_view PREF_PLAYER_GACHA_LEVEL = "player_gacha_level";
inline constexpr std::string_view PREF_PLAYER_GACHA_CURRENT_EXP = "player_gacha_current_exp";
inline constexpr std::string_view PREF_PLAYER_CURRENT_FREE_OPEN = "player_current_free_open";
inline constexpr std::string_view PREF_PLAYER_CURRENT_ADS_OPEN = "player_current_ads_open";
inline constexpr std::string_view PREF_PLAYER_TOTAL_FREE_BOX_OPEN = "player_total_free_box_open";
inline constexpr std::string_view PREF_PLAYER_FREE_OPEN_BOX_TIME = "player_free_box_open_time";
inline constexpr std::string_view PREF_PLAYER_ADS_OPEN_BOX_TIME = "player_ads_box_open_time";
inline constexpr std::string_view PREF_PLAYER_FREE_BOX_FULL_TIME = "player_free_box_full_time";
inline constexpr std::string_view PREF_PLAYER_ADS_BOX_FULL_TIME = "player_ads_box_full_time";
inline constexpr std::string_view PREF_PLAYER_FREE_NEXT_TIME = "player_free_next_time";
inline constexpr std::string_view PREF_PLAYER_ADS_NEXT_TIME = "player_ads_next_time";
inline constexpr std::string_view PREF_PLAYER_FIRST_TIME_OPEN_BOX = "player_first_time_open_box";
inline constexpr std::string_view PREF_BOX_OPEN_COUNT_DIC = "box_open_count_dic";
inline constexpr std::string_view EST_PREF_PLAYER_GACHA_LEVEL = "EST_player_gacha_level";
inline constexpr std::string_view EST_PREF_PLAYER_GACHA_CURRENT_EXP = "EST_player_gacha_current_exp";
inline constexpr std::string_view EST_PREF_PLAYER_CURRENT_FREE_OPEN = "EST_player_current_free_open";
inline constexpr std::string_view EST_PREF_PLAYER_CURRENT_ADS_OPEN = "EST_player_current_ads_open";
inline constexpr std::string_view EST_PREF_PLAYER_TOTAL_FREE_BOX_OPEN = "EST_player_total_free_box_open";
inline constexpr std::string_view EST_PREF_PLAYER_FREE_OPEN_BOX_TIME = "EST_player_free_box_open_time";
inline constexpr std::string_view EST_PREF_PLAYER_ADS_OPEN_BOX_TIME = "EST_player_ads_box_open_time";
inline constexpr std::string_view EST_PREF_PLAYER_FREE_BOX_FULL_TIME = "EST_player_free_box_full_time";
inline constexpr std::string_view EST_PREF_PLAYER_ADS_BOX_FULL_TIME = "EST_player_ads_box_full_time";
inline constexpr std::string_view EST_PREF_PLAYER_FREE_NEXT_TIME = "EST_player_free_next_time";
inline constexpr std::string_view EST_PREF_PLAYER_ADS_NEXT_TIME = "EST_player_ads_next_time";
inline constexpr std::string_view EST_PREF_BOX_OPEN_COUNT_DIC = "EST_box_open_count_dic";
inline constexpr int TIME_REGEN_FREE_OPEN = 6;
inline constexpr int TIME_REGEN_ADS_OPEN = 2;
inline constexpr int MAX_FREE_BOX = 2;
inline constexpr int MAX_ADS_BOX = 5;
inline constexpr int FREE_BOX_CHANGE_UPPER = 5;
inline constexpr int DefaultPlayerId = 0;
inline constexpr int RaidbossRewardGachaBoxMaxTime = 10;
inline constexpr float RaidbossConnectCheckTime = 60;
inline constexpr float RaidBossShieldTime = 3;
inline constexpr float RaidBossRespawnTime = 10;
inline constexpr float RaidBossMaxPauseTime = 10;
inline constexpr int RaidbossMaxCountNoDronePart = 3;
inline constexpr int RaidbossMaxCountLost = 3;
inline constexpr int RaidbossMinRankForBoxReward = 1;
inline constexpr int RaidBossReviveIncreaseGold = 10;
inline constexpr int RaidBossFreeTicketPerDay = 3;
inline constexpr float RaidBossMaxRespawnTime = 2147483648.0f;
inline constexpr int MaxDroneNotificationSession = 3;
inline constexpr int Min2ZbId = 100000;
inline constexpr int EggMinSpawnPointIdx = 10000;
inline constexpr int MIN_MISSION_SHOW_RAIDBOSS_MISSION = kNever;
inline constexpr int MIN_MISSION_UNLOCK_RAIDBOSS_MISSION = kNever;
inline constexpr int MIN_MISSION_UNLOCK_DRONE_MISSION = kNever;
inline constexpr int MIN_MISSION_UNLOCK_ENLESS_MISSION = kNever;
inline constexpr int MIN_LEVEL_UNLOCK_ENDLESS_MISSION_DISABLE = 1;
inline constexpr int MIN_LEVEL_UNLOCK_AR_MISSION = 6;
inline constexpr int MIN_LEVEL_UNLOCK_AR_MISSION_DISABLE = 1;
inline constexpr int MIN_LEVEL_UNLOCK_SNIPER_MISSION_DISABLE = 7;
inline constexpr int MISSION_UNLOCK_PIGGY_BANK = 5;
inline constexpr SceneID MAX_SCENE_UNLOCK = SceneID::Slum;
inline constexpr int CUR_MISSION_PASS_RECOMMEND_MISSION = 85;
inline constexpr int NUM_MISSION_WIN_FOR_TRIGGER_RECOMMEND = 2;
inline constexpr int MIN_IDMISSION_DAILY_BONUS = 1000;
inline constexpr int MAX_IDMISSION_DAILY_BONUS = 1009;
inline constexpr int SIDE_MISSION_ICON_ID_POSITION = 103;
inline constexpr int SIDE_MISSION_SHOW_MISSION = 9;
inline constexpr int SIDE_MISSION_MAX_POOL_COUNT = 15;
inline constexpr int FARMMODE_LIMIT_PLAY_PERDAY = 2;
inline constexpr std::string_view PYLON_MODE_TYPE = "C";
inline constexpr bool UNLIMIT_TIME_OF_PLAY_ENDLESS = true;
inline constexpr bool UNLIMIT_GOLD_REWARD = false;
inline constexpr bool REFRESH_REWARD_BY_NEW_DAY = true;
inline constexpr int NUM_OF_TIMES_PLAY_ENDLESS_PER_DAY = 1;
inline constexpr int NUM_OF_TIMES_REVIVE_ENDLESS = 1;
inline constexpr int NUM_OF_DAYS_REFRESH_ENDLESS_REWARD = 7;
inline constexpr int NUM_OF_HOURS_REFRESH_ENDLESS_REWARD_FOR_CHEAT = 1;
inline constexpr int NUM_OF_ENDLESS_WAVE = 45;
inline constexpr float ENDLESS_WAVE_BIAS_HEALTH_MULTI = 0.5f;
inline constexpr bool UNLIMIT_TIME_OF_PLAY_AR = true;
inline constexpr bool UNLIMIT_GOLD_REWARD_AR = false;
inline constexpr bool REFRESH_REWARD_BY_NEW_DAY_AR = true;
inline constexpr int NUM_OF_TIMES_PLAY_AR_PER_DAY = 1;
inline constexpr int NUM_OF_TIMES_REVIVE_AR = 1;
inline constexpr int NUM_OF_DAYS_REFRESH_AR_REWARD = 7;
inline constexpr int NUM_OF_HOURS_REFRESH_AR_REWARD_FOR_CHEAT = 1;
inline constexpr int NUM_OF_AR_WAVE = 20;
inline constexpr float AR_WAVE_BIAS_HEALTH_MULTI = 0.5f;
inline constexpr float RATE_OF_RANGE_ZOMBIE_TARGET_AR = 0.5f;
inline constexpr int LEVEL_UNLOCK_CHALLENGE_MODE = 1;
inline constexpr float NEW_CHALLENGE_MODE_REWARD_RATE = 1.2f;
inline constexpr float NEW_CHALLENGE_MODE_BASE_HP_RATE = 2;
inline constexpr std::string_view USE_NEW_CHALLENGE_MODE = "use_new_chlg";
inline constexpr std::string_view NEW_CHALLENGE_MODE = "new_chlg";
inline constexpr std::string_view NEW_CHALLENGE_MODE_REWARD_ID = "new_chlg_id";
inline constexpr std::string_view NEW_CHALLENGE_MODE_REWARD_COUNT = "new_chlg_count";
inline constexpr std::string_view NEW_CHALLENGE_MODE_STRONGER_GUNID = "new_chlg_stronger_gun_equip";
inline constexpr std::string_view NEW_CHALLENGE_MODE_SHOW_DEACTIVE = "new_chlg_deactive";
inline constexpr std::string_view NEW_CHALLENGE_MODE_UNLOCKED = "new_chlg_unlock";
inline constexpr std::array GunChallengModeUnlocked{
    GUNID::M1911,  GUNID::MP5,     GUNID::M3S90,        GUNID::P90,        GUNID::Magnum,
    GUNID::XM1014, GUNID::AK47,    GUNID::FlameThrower, GUNID::McMilanCS5, GUNID::M249,
    GUNID::Laser,  GUNID::Minigun, GUNID::MGL,          GUNID::AC12,       GUNID::SoundBreaker};
inline constexpr float RATE_OF_RANGE_ZOMBIE_TARGET_NORMAL = 0.7f;
inline constexpr float RATE_OF_RANGE_ZOMBIE_TARGET_ENDLESS = 0.5f;
inline constexpr float RATE_OF_RANGE_ZOMBIE_TARGET_BEACON = 0.3f;
inline constexpr int LENGHT_RAYCAST_NORMAL = 45;
inline constexpr int LENGHT_RAYCAST_ENDLESS = 55;
inline constexpr int LENGHT_RAYCAST_EXTRA_LONG_MAP = 250;
inline constexpr int LENGHT_RAYCAST_SNIPER = 250;
inline constexpr bool USE_CUSTOM_PLAYER_POSITION = true;
inline constexpr float MY_GRAVITY_MODIFIER = 1.5f;
inline constexpr int MAX_ZOMBIE = 15;
inline constexpr int MAX_GUN_LEVEL = std::numeric_limits<int>::max();
inline constexpr std::array ComplexMap{SceneID::Jungle1,
                                       SceneID::Jungle2,
                                       SceneID::RefugeeCampGround,
                                       SceneID::RefugeeCampInside,
                                       SceneID::RefugeeCampOutside,
                                       SceneID::RefugeeCampTop,
                                       SceneID::City};
inline constexpr std::string_view CURRENT_BATTLE_ID = "cnrt_battle_id";
inline constexpr std::string_view CURRENT_BATTLE_TYPE = "cnrt_battle_type";
inline constexpr std::string_view CURRENT_GUN_BATTLE_NAME = "cnrt_gun_name";
inline constexpr std::string_view CURRENT_GUN_BATTLE_LEVEL = "cnrt_gun_level";
inline constexpr std::string_view BATTLE_MANUAL_LEAVE = "battle_manual_leave_";
inline constexpr std::string_view PlayerTag = "Player";
inline constexpr std::array LOCAL_EQUIPMENTS{EquipmentType::WoodenShield, EquipmentType::NormalHat,
                                             EquipmentType::EventHalloweenPumpkin,
                                             EquipmentType::EventNoelHat};
inline constexpr std::string_view Event_Hat_Equip_Path_1 = "Prefab/Equipment/Anniversary/Laurel_Wreath_001";
inline constexpr std::string_view Event_Hat_Equip_Path_2 = "Prefab/Equipment/Anniversary/Laurel_Wreath_001";
inline constexpr std::string_view Event_Hand_Equip_Path_1 = "Prefab/Equipment/HandEquip/Hammer_001";
inline constexpr std::string_view Event_Hand_Equip_Path_2 = "Prefab/Equipment/HandEquip/Spanner_001";
inline constexpr std::string_view CDN_BLOCKER_PARASITE = "Hat_Parasite";
inline constexpr std::string_view CDN_ZOMBIE_RIPPERS = "Z_Ripper";
inline constexpr std::string_view CDN_POLY = "Poly";
inline constexpr std::string_view CDN_ZOMBIE_RIPPERS_2023 = "Z_Ripper2023";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_QUEEN = "Z_Queen";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_QUEEN2024 = "Z_Queen2024";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_SAILOR2022 = "Z_Sailor2022";
inline constexpr std::string_view CDN_ZOMBIE_ROCKY2022 = "Z_Rocky2022";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_CHIEF = "Z_Chief";
inline constexpr std::string_view CDN_ZOMBIE_BUNDLE_CHIEF2023 = "Z_Chief2023";
inline constexpr std::string_view CDN_P2P = "P2P";
inline constexpr std::string_view BOSS_SURGEON_BUNDLE_NAME = "Z_BossSurgeon";
inline constexpr std::string_view BOSS_SURGEON_PREFAB_NAME = "Z_BossSurgeon";
inline constexpr int MAX_ADS_WORLDMAP_FREE_USER = 300;
inline constexpr int MAX_ADS_WORLDMAP_PAY_USER = 300;
inline constexpr int MAX_ADS_WORLDMAP_LIMIT_INTIME_PAY_USER = 2;
inline constexpr int MAX_ADS_WORLDMAP_LIMIT_INTIME_FREE_USER = 7;
inline constexpr int MAX_ADS_WORLDMAP_IN_TIME = 7;
inline constexpr int MAX_ADS_FREE_GOLD = 10;
inline constexpr int MAX_ADS_SPIN_FREE_USER = 300;
inline constexpr int MAX_ADS_SPIN_PAY_USER = 300;
inline constexpr int MAX_ADS_RESPAWN_FREE_USER = 300;
inline constexpr int MAX_ADS_RESPAWN_PAY_USER = 300;
inline constexpr int MAX_ADS_RESPAWN_NEW_USER = 0;
inline constexpr int MAX_ADS_VICTORY_FREE_USER = 300;
inline constexpr int MAX_ADS_VICTORY_PAY_USER = 300;
inline constexpr int CUR_MISSION_PASS_VIDEO_ADS = 2;
inline constexpr int CUR_MISSION_PASS_INTERSTITIAL_ADS = 10;
inline constexpr int NUMBER_MISION_SHOW_ADS_1 = 2;
inline constexpr int NUMBER_MISION_SHOW_ADS_2 = 3;
inline constexpr int MAX_DAILY_MISSION_SHOW_DISABLE = 1;
inline constexpr int TIME_FREE_CASH_SECTION = 30;
inline constexpr float RATIO_FORCE_DIFF = 0.7f;
inline constexpr int MAX_BOOST_BONUS_DAILY = 3;
inline constexpr int MIN_AVAILABLE_BOOST_BONUS_LEVEL = 9;
inline constexpr int MIN_LOSE_SHOW_BOOST_BONUS = 3;
inline constexpr std::string_view STR_FIRST_BOOST_BONUS = "bb_local";
inline constexpr std::string_view STR_BOOST_BONUS_COUNT = "bb_count";
inline constexpr std::string_view STR_BOOST_BONUS_COUNT_LOST = "bb_unlock";
inline constexpr int FREE_SPIN_MAX = 2;
inline constexpr int ADS_SPIN_MAX = 5;
inline constexpr int ADS_SPINV2_MAX = 2;
inline constexpr int LIMIT_POPUP_PER_SESSION = 2;
inline constexpr int ANALYTICS_TRIGGER_PACK_SKIP_WITH_MAX_GUN_IDX = 8;
inline constexpr std::string_view BPN_CODE_NAME_1 = "bpn_1";
inline constexpr std::string_view BPN_CODE_NAME_2 = "bpn_2";
inline constexpr std::string_view BPN_NAME_1 = "Ravide Rovurera Event";
inline constexpr std::string_view BPN_NAME_BOSS_CHALLENGE = "Frankenstein Event";
inline constexpr std::string_view FirstLoadingSceneSprite = "FirstLoadingScene";
inline constexpr std::array<std::string_view, 6> DronePartIcons{"icon_buy_drone_2", "icon_buy_drone_1",
                                                                "icon_buy_drone_3", "icon_buy_drone_3",
                                                                "icon_buy_drone_3", "icon_buy_drone_3"};
inline constexpr std::array<std::string_view, 5> COMMON_ITEM_NAMES{
    "Infinite bullets", "No reload", "Damage +50%", "Firerate +30%", "Double Critical"};
inline constexpr ConstantMap<CardRarity, std::string_view, 4> dic_CardRarityColor{
    {{{CardRarity::Common, "#C3C4C6"},
      {CardRarity::Uncommon, "#6B732D"},
      {CardRarity::Rare, "#5AD9EB"},
      {CardRarity::Legendary, "#E49B0C"}}}};
inline constexpr int UNOWNED_AVATAR_LV = -1;
inline constexpr int MAX_AVATAR_LV = 10;
inline constexpr int LEVEL_UNLOCK_TUTORIAL_INVITEFRIEND = -1;
inline constexpr int LEVEL_UNLOCK_TUTORIAL_SNIPER = 4;
inline constexpr int TUTORIAL_LAYER = 590;
inline constexpr int TUTORIAL_HAND_LAYER_ON_WM = 109;
inline constexpr int LEVEL_UNLOCK_POPUP_REMINDFB = 4;
inline constexpr int MAXIMUM_ASKING_POPUP_REMINDFB = 3;
inline constexpr std::string_view ENTERGAME_APPSFLYER = "ENTER_GAM_TIME";
inline constexpr std::string_view PATH_OF_GLORY_2 = "path_of_glory_0002";
inline constexpr std::string_view PATH_OF_GLORY_3 = "path_of_glory_0003";
inline constexpr std::string_view PATH_OF_GLORY_4 = "path_of_glory_0004";
inline constexpr std::string_view PATH_OF_GLORY_5 = "path_of_glory_0005";

}  // namespace DDefine

namespace ChallengeMode {
inline constexpr int TIME_BY_HOUR_TO_RECHARGE_1FREEPLAY = 8;
inline constexpr int PRICE_TO_BUY_3_PLAYABLE_TURN = 20;
}  // namespace ChallengeMode

}  // namespace Orvale
