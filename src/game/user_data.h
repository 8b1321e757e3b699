#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "game/misssion_info.h"
#include "game/records/battle_completed.h"
#include "game/records/custom_buttons_data.h"
#include "game/records/daily_quest_data.h"
#include "game/records/info_armor.h"
#include "game/records/main_quest_data.h"
#include "game/records/skin_data.h"
#include "game/records/video_ads_info.h"

namespace Orvale {
class IItemConfig;
}

namespace DataNetworkTransfer {

// The player's save record: every lasting value, except those that features keep for themselves. The game has
// one record, `DSystem::userData`. `game/save/save_walk.cpp` says which of the fields are stored, and how.
//
// The Outbreak (the short-time event) is a second campaign with money, guns and missions of its own. Its
// values are in the fields that begin with EST_. Operations such as `GameMoney()` give the value of the
// campaign that the player is in, so use them instead of `gameMoney` and `EST_gameMoney`.
//
// Some fields are only kept because older saves have them: no feature uses them any more. The words "only
// saved" mark such fields.
class UserData {
    DESCRIBED_RECORD()
public:
    template <class Value>
    using ById = engine::OrderedMap<int, Value>;
    template <class Value>
    using ByName = engine::OrderedMap<std::string, Value>;

    UserData();
    UserData(const UserData&);
    UserData& operator=(const UserData&);
    ~UserData();
    UserData Clone() const { return *this; }

    // ---- Who the player is
    std::string udid;  // the id of this install
    std::string fbid;  // the player's id at the mail service
    std::string ggid;  // the player's id at the games service; the cloud keeps his save under this id
    int userType = 0;  // 0 for a player who has never paid
    bool isLoginGoogle = false;
    bool isSynchonized = false;  // whether this save and the copy in the cloud belong together; see CloudSave
    std::string playerName;
    int langUse = 1;                  // the language of the game's texts, a Language
    std::string countryCode;          // a name of CountryUseLanguages, such as "DE"
    int newUserVersion = 0;           // the version of the game that the player started first
    std::int64_t firstStartTime = 0;  // ticks of the local clock
    bool isCheatingUser = false;      // only for analytics and the server; true in some older saves
    int breakChangeDataVersion = 0;   // the version of this record's layout
    void CheckBreakChangeData();      // converts a record with an older layout

    // ---- Money. DSystem's operations change it.
    std::int64_t& GameMoney();  // cash
    std::int64_t gameMoney = 0, EST_gameMoney = 0;
    std::int64_t payMoney = 0;     // gold
    std::int64_t diamond = 0;      // no feature uses diamonds
    int tapjoyMoney = 0;           // no feature uses this money
    float goldBonusByGunSkin = 0;  // gold that owned skins add to the rewards of daily quests
    std::int64_t totalCashEarn = 0, totalCashSpend = 0, totalGoldEarn = 0, totalGoldSpend = 0;
    int moneyGameRewardLimit = 0;  // only saved

    // ---- Guns and gear, by item id
    ById<int>& Inventory();        // guns that the player owns, with their level
    ById<int>& Unlockinventory();  // guns that the player can buy, with his own level at their unlocking
    ById<int>& EquipedItems();     // the gun in each slot (0 and 1)
    int& GunLevel();               // all guns share this level
    int RankLevel() const;         // the player's rank; always 0 in the Outbreak, which has no ranks
    void SetRankLevel(int rank);
    ById<int> inventory, EST_inventory, unlockinventory, EST_unlockinventory, equipedItems, EST_equipedItems;
    int gunLevel = 0, EST_gunLevel = 0, rankLevel = 0, EST_rankLevel = 0;
    ById<int> ammoInventory;        // bullets for each gun
    int curArmor = 0;               // the id of the armour that the player wears; 0 for none
    ById<Orvale::InfoArmor> armor;  // all armour that the player has
    // How long the player has held each gun in battles, in ticks. The high scores are not used.
    ById<std::int64_t> GunPlayedTime, gunTrialHighScore;
    // How many enemies have died while the gun was in the first slot. The other two fields are only saved.
    ById<int> GunKillZb, moduleFarm, dicTechBoxOpenedTrackForOffer;
    ById<std::string> autoPlayPreset;  // the settings of the developers' bot, by number
    std::vector<int> showGunInShop;    // new guns at which the player has looked in the shop

    // In older versions a battle could lend special bullets. They were noted under this key, as "amount;gun".
    // If a save still has such a note, CheckSpecialBullet takes the bullets back. SaveSpecialBullet does
    // nothing, as the bullets that battles lend now need no note. RemoveSpecialBullet only deletes the note.
    std::string specialBulletKey = "specialBullet";
    void CheckSpecialBullet();
    void SaveSpecialBullet(int, int) {}
    void RemoveSpecialBullet();

    int equippedDrone = -1;       // -1 without a drone
    int currentDroneCount = 0;    // not used
    int currentDroneSession = 0;  // for the notice of a new drone; 4 when the notice is over
    bool VisitDroneShop = false, notiNewDroneOwned = false;         // only saved
    int GetDroneDataIndex(const Orvale::IItemConfig* drone) const;  // the drone's skin; -1 without a record
    void RemoveNewDroneNotification();

    // ---- Skins, by the gun's picture name ("AK47")
    ByName<int>& GunSkinInfo();               // the skins as older versions stored them
    ByName<Orvale::SkinData>& GunSkinData();  // the skins as they are stored now
    // New guns ("AK47") and skins ("AK47_2"): 0 until the player has looked at them. The secondary list is
    // for new skins whose gun the player lacks, and for those guns.
    ByName<int>& GunAcquiredVisitStatus();
    ByName<int>& GunAcquiredSecondaryVisitStatus();
    ByName<int> gunSkinInfo, EST_gunSkinInfo;
    ByName<Orvale::SkinData> gunSkinData, EST_gunSkinData, droneSkinData;
    ByName<int> gunAcquiredVisitStatus, EST_gunAcquiredVisitStatus;
    ByName<int> gunAcquiredSecondaryVisitStatus, EST_gunAcquiredSecondaryVisitStatus;

    // ---- Missions
    Orvale::BattleCompleted& BattleCompletedVal();  // the missions that the player has won
    int& HighestMissionWonId();                     // 0 before the first win
    ById<Orvale::MisssionInfo>& DicMission();       // the missions that the map shows, by slot; not saved
    ById<std::vector<Orvale::MisssionInfo>>& BackupList();  // the missions that wait behind each slot
    ById<int>& DicMissionPos();                             // the slot of each battle
    // The shown or waiting mission with this battle. If there is none, the answer is the first mission.
    Orvale::MisssionInfo GetDicByBattleId(int battle);
    int TotalAppearMission();  // how many missions the map shows, or will show later
    Orvale::BattleCompleted battleCompleted, EST_battleCompleted;
    int highestMissionWonId = 0, EST_highestMissionWonId = 0;
    ById<Orvale::MisssionInfo> dicMission, EST_dicMission;
    ById<std::vector<Orvale::MisssionInfo>> backupList, EST_backupList;
    ById<int> dicMissionPos, EST_dicMissionPos;
    std::vector<int> completeBattle, EST_completeBattle;  // how older versions stored battleCompleted
    int level = 0;                                        // the player's own level
    int curLevelBossMission = 0;                          // counts the boss missions that he has won
    int curIndexMission = 0, countBattleInit = 3;         // only saved
    int losingStack = 0, retryTime = 0;  // battles lost in a row, and retries of the current mission
    // The second list has the scenes (SceneID) whose cut scene the player has seen. The first is only saved.
    std::vector<int> listBattleWaitInit, CutSceneMapPlayed;
    int playBattleTimePerSession = 0;                           // counts the battles since the game started
    int lastHighestWinMission = 0, curMissionSelectCached = 0;  // only saved
    int lastPlayedMissionId = -1;                               // -1 before the first mission
    std::string lastPlayedMissionResult = "WIN";                // or "LOSE", "ABANDON"
    bool hasCountedBattlePlayed = false;  // whether the player has been on the map before
    int battlePlayedCount = -1;  // the played battles; -1 until the map has counted them for the first time
    // The ids of enemies that were introduced to the player: "[1][13]". When he wins the mission, the second
    // text becomes part of the first.
    std::string dataPreviewZombie, dataPreviewZombieTemp;
    std::string raidBoss_SaveData_QZ2;  // the state of the daily raids, as JSON

    // ---- Settings
    bool isEnableSoundBG() const { return _isEnableSoundBG; }
    bool isEnableSoundEffect() const { return _isEnableSoundEffect; }
    void SetIsEnableSoundBG(bool on);  // "BG" stands for the music; a change posts SoundChangeEvent
    void SetIsEnableSoundEffect(bool on);
    float sensitivity = 1;
    bool isEnableXRay = true;  // despite its name, whether the game may show the kill cam
    int showDamageType = 2;    // an eShowDamage
    // `isFastAnim` speeds up the map. `isControlRightHand` puts the fire button on the right.
    bool isAutoBuyAmmo = true, isFastAnim = false, isControlRightHand = true, isRedBlood = true;
    // `isUseNotification` is the switch for all notifications. The other three are only saved.
    bool isUseNotification = true, isNotifyPromoPack = true, isNotifyDailyQuest = true, isNotifyDaily = true;
    Orvale::CustomButtonsData::CustomButtonsDataStruct CBDCurrent;  // the places of the battle's controls

    // ---- Quests and daily rewards
    std::vector<Orvale::DailyQuestData>& dailyQuestData();
    bool& dailyQuestClaimedBigReward();    // whether the reward for finishing the day's quests is claimed
    bool& dailyQuestClaimedBigRewardX2();  // whether an ad has doubled that reward
    std::vector<Orvale::DailyQuestData> dailyQuestDataMain, EST_dailyQuestData;
    bool dailyQuestClaimedBigRewardMain = false, EST_dailyQuestClaimedBigReward = false;
    bool dailyQuestClaimedBigRewardX2Main = false, EST_dailyQuestClaimedBigRewardX2 = false;
    std::int64_t EST_dailyQuestResetTime = 0;  // when the Outbreak gets new quests; 0 before its first ones
    std::vector<Orvale::NewQuestData> dailyBattlePassQuest;  // only saved
    // `levelQuestMission` is the player's level in the main quests, which pay more cash at a higher level.
    // The id of the next main quest follows from the counter `mainQuestIdRunning`. The others are only saved.
    int levelQuestMission = 1, mainQuestIdRunning = 1, currSkull = 0, questCard = 0;
    std::vector<int> mainQuestDisplay;                  // the ids of the main quests that the player has now
    ById<Orvale::MainQuestData> mainQuestList;          // all main quests
    int DailyRecallRewardLevel = -1;                    // only saved
    ById<int> receivedDailyRewards;                     // by the gift's number; only the keys count
    bool hadGetLoginReward = false;                     // not used
    int GetClaimableAchievements() const { return 0; }  // nothing uses this function

    // ---- The short texts beside the map's icons, such as "New" or "Sale"; empty if there is nothing to say
    std::string GetQuestNoticeString();
    std::string GetWeaponNoticeText();
    std::string GetStoreNoticeText() const;

    // ---- The Outbreak. While the player is away ("AFK") he collects rewards there. The two setters also
    // write their value into the settings store at once.
    const ById<int>& AFKRewardStored() const { return EST_afkRewardStored; }
    void SetAFKRewardStored(ById<int> rewards);
    std::int64_t AFKStartTime() const { return EST_afkStartTime; }
    void SetAFKStartTime(std::int64_t time);
    ById<int> EST_afkRewardStored;
    std::int64_t EST_afkStartTime = 0;
    // Enemies drop tokens, and `EST_totalToken` also counts those that are spent. Coins pay for the slot
    // machine ("spin machine"), and tickets for the wheel.
    int EST_currentToken = 0, EST_totalToken = 0, EST_coin = 0, EST_WheelTicket = 0;
    // `EST_NumOfBossKill` counts the battles with a boss that the player has won in the Outbreak.
    int EST_spinMachineLevel = 0, EST_NumOfBossKill = 0;
    bool EST_activeTokenBoost = false;  // whether the player has bought the booster for tokens

    // ---- Tutorials. Features only use the steps of the first two, and `TutorialNodeTriggered`, which has
    // the hints that were shown. The other fields are only saved.
    int tutorialStep = 1, tutorialStep2 = 1, tutorialStep3 = 1, tutorialCheckPoint = 0;
    bool tutorialStep2Active = false, tutorialStep3Active = false, playedMission_3 = false;
    bool hasShowedTutorialRage = false, hasShowedTutorialAidKit = false, hasShowedSneakPeekVenom = false;
    std::vector<int> TutorialNodeTriggered, listHintTriggered;

    // ---- Purchases and offers
    // The real money that the player has spent, and how often he has bought something with it.
    float purchasedMoney = 0;
    int purchasedCount = 0;
    int lifeIAPCounter = 0;               // the purchases with this install of the game
    std::int64_t lasttime_purchased = 0;  // ticks of the local clock; 0 before the first purchase
    bool isFirstPurchase = false, isFirstIAPSession = true;  // only saved
    int curPromo() const;  // the starter offer that is shown now, from 0; -1 without such offers
    // How often the series of starter offers has begun anew.
    int curPromoRepeat() const { return curPromoRepeat_; }
    void SetCurPromo(int offer) { curPromo_ = offer; }
    void SetCurPromoRepeat(int repeat);
    int curIdSpecialCashPackByGun = -1;                  // only saved
    int idGunSale = 0, idBoostSale = -1;                 // the gun on sale, or 0; the booster is only saved
    int numofvisitskinshop = 0;                          // only saved
    std::int64_t timeSaleEnd = 0, timeSaleBoostEnd = 0;  // the end of each sale, in seconds since 2011
    std::string deeplinkGiftReceived;                    // only saved
    ById<int> boughtSKUIDs, boughtLimitedPacks;  // how often each was bought; the packs are only saved
    // No feature uses the next four lists and the counter after them.
    std::vector<int> skinPackListPurchased;
    std::vector<int> boughLegacyCollectionPacks, claimLegacyCollectionSkins,
        claimLegacyCollectionQuestRewards;
    int legacyCollectionMainMissionCompleted = 0;
    // The piggy bank collects gold, which the player gets when he buys it with real money.
    int piggyBank_CurGoldAmount() const;
    int piggyBank_PigLevel = 1, piggyBank_CurStep = 0;  // each step adds gold, up to the level's limit
    // A full piggy bank is on sale until `piggyBank_ExpirationTime` (ticks; 0 before the piggy bank is full).
    // `piggyBank_BuyingTime` is only saved.
    std::int64_t piggyBank_BuyingTime = 0, piggyBank_ExpirationTime = 0;
    bool piggyBank_ResetPacingMissionWhenFull = false;  // only saved
    std::int64_t subscriptionAdsOfferEndTime = -1;      // no ads until then (ticks since 1601); -1 with ads
    bool isUserFromSegmentAds = false;                  // only saved

    // ---- Tickets for more hijacks, raids and spins, and what older events ("lazy events") left: two kinds
    // of tokens, and boxes
    int hijackTicket = 0, raidBossTicket = 0, luckySpinnerTicket = 0;
    int GetTotalRaidbossTicket() const { return 0; }  // always 0; only src/unused/ asks for it
    ByName<int> eventItems;
    // "Redemp" marks the second kind of tokens.
    int lazyEventTokens = 0, redempTokens = 0, redempNotiTier = 0, multiTokenInBattle = 1;
    int SilverBoxOpened = 0, GoldenBoxOpened = 0, HQBox = 0;
    std::vector<int> eventBoxes;  // pairs: a box's number, then how many the player has
    bool isLazyEventPaidUser = false, havex2Token = false, useBoardV2 = false;
    bool firstTimeEvent = true, firstTimeRedemp = true, firstTimeShowX2Token = true, showRedempNoti = true;
    int battlePassEventCodeNumberV2 = -1, battlePassTier = 0, claimAllRewardsCounter = 0;
    std::vector<int> claimRankRewardEvent2, claimFreePass, claimBattlePass, goldenSkinClaimInEvent;
    std::vector<int> battlePassQuestClaimWeeklyReward, battlePassQuestStatus, redeemStatus;
    std::string lazyEventCDNSuffix;

    // ---- Gifts
    // The numbers of the days on which the player got his first and his last daily gift. The first number
    // grows by 1 for each day without a gift, so that the next gift in the list waits for him.
    int dayFirstGetGift = 0, countLastDayGift = 0;
    int dayGetFreeFB = 0;  // only saved
    std::vector<std::string> usedGiftCode;
    bool isRate5OK = false, IsReceiveFacebookReward = false, IsReceiveDiscordReward = false;
    bool IsClaimRewardWelcomeMail = false;
    bool IsClaimRewardCompensationMailNewVersion76 = false, IsClaimRewardCompensationMailNewVersion75 = false;

    // ---- When and how often the player plays. A session is one run of the game.
    int enterGameCounter = 0;        // how often the player has pressed Play
    int sessionId = 0;               // the number of this session; 0 in the first one
    int sessionPerday = 0;           // sessions today
    int supplyBox_Count_PerDay = 0;  // how often the supplies became available today
    // Analytics begins a new session after a pause of 30 minutes. The times are seconds since 1970.
    int totalSession_Count = 1, session_TimeStart = 0, session_TimeLastOff = 0;
    std::string timeStartSession_PerDay;      // ticks, as text
    std::int64_t lastLocalTimePlaying = 0;    // ticks
    std::int64_t lastTimePlayed = 0;          // ticks since 1601
    bool hasCheckSession = false;             // whether `isFirstSession` has been set in this run
    bool isFirstSession = false;              // whether this is the first run of the day
    int hasShow_PopUp_CheckNotification = 0;  // 1 when the player was asked whether he allows notifications
    // `clearCache` tells whether the bundles of older versions have been deleted. The others are only saved.
    bool skipTracking = false, clearCache = false, detected_abc = false;

    // ---- Ads, and where the install came from. The two counters of watched ads are only saved.
    Orvale::VideoAdsInfo dicVideoAdsInfo;
    int intersAdsTimelifeCounter = 0, rewardedVideoAdsTimelifeCounter = 0;
    std::string appsflyerMediaSource, appsflyerIsFirstLaunch, appsflyerStatus;
    std::string appsflyerCampaignName, appsflyerCampaignID, appsflyerSiteID;
    ById<std::string> abTestUserData;  // the variant in each A/B test: "base", a letter or "no_ab_test"

private:
    bool _isEnableSoundBG = true, _isEnableSoundEffect = true;
    int curPromo_ = 0, curPromoRepeat_ = 0;
};

}  // namespace DataNetworkTransfer
