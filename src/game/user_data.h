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
// Some fields are only kept because older saves have them: no feature uses them any more.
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
    std::string ggid;  // his id at the games service, under which the cloud keeps his save
    int userType = 0;  // 0 for a player who has never paid
    bool isLoginGoogle = false;
    bool isSynchonized = false;  // this save and the copy in the cloud belong together; see CloudSave
    std::string playerName;
    int langUse = 1;                  // a Language
    std::string countryCode;          // a name of CountryUseLanguages, such as "DE"
    int newUserVersion = 0;           // the version of the game that the player started first
    std::int64_t firstStartTime = 0;  // ticks of the local clock
    bool isCheatingUser = false;
    int breakChangeDataVersion = 0;  // the version of this record's layout
    void CheckBreakChangeData();     // brings an older layout up to date

    // ---- Money. DSystem's operations change it.
    std::int64_t& GameMoney();  // cash
    std::int64_t gameMoney = 0, EST_gameMoney = 0;
    std::int64_t payMoney = 0;     // gold
    std::int64_t diamond = 0;      // no feature uses diamonds
    int tapjoyMoney = 0;           // no feature uses this money
    float goldBonusByGunSkin = 0;  // gold that owned skins add to the rewards of daily quests
    std::int64_t totalCashEarn = 0, totalCashSpend = 0, totalGoldEarn = 0, totalGoldSpend = 0;
    int moneyGameRewardLimit = 0;  // the most cash that a training battle pays; 0 before the first one

    // ---- Guns and gear, by item id
    ById<int>& Inventory();        // guns that the player owns, with their level
    ById<int>& Unlockinventory();  // guns that he can buy, with his own level when they were unlocked
    ById<int>& EquipedItems();     // the gun in each slot (0 and 1)
    int& GunLevel();               // all guns share this level
    int RankLevel() const;         // always 0 in the Outbreak, which has no ranks
    void SetRankLevel(int rank);
    ById<int> inventory, EST_inventory, unlockinventory, EST_unlockinventory, equipedItems, EST_equipedItems;
    int gunLevel = 0, EST_gunLevel = 0, rankLevel = 0, EST_rankLevel = 0;
    ById<int> ammoInventory;        // bullets for each gun
    int curArmor = 0;               // the armour that the player wears, or 0
    ById<Orvale::InfoArmor> armor;  // all armour that he has
    ById<std::int64_t> GunPlayedTime, gunTrialHighScore;
    ById<int> GunKillZb, moduleFarm, dicTechBoxOpenedTrackForOffer;
    ById<std::string> autoPlayPreset;  // the settings of the developers' bot, by number
    std::vector<int> showGunInShop;    // guns that the shop no longer marks as new

    // In older versions a battle could lend special bullets. They were noted under this key, as "amount;gun".
    // If a save still has such a note, CheckSpecialBullet takes the bullets back. New ones are never noted.
    std::string specialBulletKey = "specialBullet";
    void CheckSpecialBullet();
    void SaveSpecialBullet(int, int) {}
    void RemoveSpecialBullet();

    int equippedDrone = -1;       // -1 without a drone
    int currentDroneCount = 0;    // not used
    int currentDroneSession = 0;  // for the notice of a new drone; 4 when the notice is over
    bool VisitDroneShop = false, notiNewDroneOwned = false;
    int GetDroneDataIndex(const Orvale::IItemConfig* drone) const;  // the drone's skin; -1 without a record
    void RemoveNewDroneNotification();

    // ---- Skins, by the gun's picture name ("AK47")
    ByName<int>& GunSkinInfo();               // how older versions stored skins
    ByName<Orvale::SkinData>& GunSkinData();  // how they are stored now
    // New guns ("AK47") and skins ("AK47_2"): 0 until the player has looked at them. Two notices have
    // separate marks.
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
    int TotalAppearMission();  // how many missions are shown or wait
    Orvale::BattleCompleted battleCompleted, EST_battleCompleted;
    int highestMissionWonId = 0, EST_highestMissionWonId = 0;
    ById<Orvale::MisssionInfo> dicMission, EST_dicMission;
    ById<std::vector<Orvale::MisssionInfo>> backupList, EST_backupList;
    ById<int> dicMissionPos, EST_dicMissionPos;
    std::vector<int> completeBattle, EST_completeBattle;  // how older versions stored battleCompleted
    int level = 0;                                        // the player's own level
    int curLevelBossMission = 0;                          // counts the boss missions that he has won
    int curIndexMission = 0, countBattleInit = 3;
    int losingStack = 0, retryTime = 0;  // battles lost in a row, and retries of the current mission
    std::vector<int> listBattleWaitInit, CutSceneMapPlayed;
    int playBattleTimePerSession = 0;  // counts the battles since the game started
    int lastHighestWinMission = 0, curMissionSelectCached = 0;
    int lastPlayedMissionId = -1;                 // -1 before the first mission
    std::string lastPlayedMissionResult = "WIN";  // or "LOSE", "ABANDON"
    bool hasCountedBattlePlayed = false;
    int battlePlayedCount = -1;  // the played battles; -1 until the map has counted them for the first time
    // Enemies that were introduced to the player: "[1][13]". The second text becomes part of the first when
    // the mission is won.
    std::string dataPreviewZombie, dataPreviewZombieTemp;
    std::string raidBoss_SaveData_QZ2;

    // ---- Settings
    bool isEnableSoundBG() const { return _isEnableSoundBG; }
    bool isEnableSoundEffect() const { return _isEnableSoundEffect; }
    void SetIsEnableSoundBG(bool on);  // a change posts SoundChangeEvent
    void SetIsEnableSoundEffect(bool on);
    float sensitivity = 1;
    bool isEnableXRay = true;
    int showDamageType = 2;  // an eShowDamage
    bool isAutoBuyAmmo = true, isFastAnim = false, isControlRightHand = true, isRedBlood = true;
    bool isUseNotification = true, isNotifyPromoPack = true, isNotifyDailyQuest = true, isNotifyDaily = true;
    Orvale::CustomButtonsData::CustomButtonsDataStruct CBDCurrent;

    // ---- Quests and daily rewards
    std::vector<Orvale::DailyQuestData>& dailyQuestData();
    bool& dailyQuestClaimedBigReward();
    bool& dailyQuestClaimedBigRewardX2();
    std::vector<Orvale::DailyQuestData> dailyQuestDataMain, EST_dailyQuestData;
    bool dailyQuestClaimedBigRewardMain = false, EST_dailyQuestClaimedBigReward = false;
    bool dailyQuestClaimedBigRewardX2Main = false, EST_dailyQuestClaimedBigRewardX2 = false;
    std::int64_t EST_dailyQuestResetTime = 0;
    std::vector<Orvale::NewQuestData> dailyBattlePassQuest;
    // The cash for a main quest depends on `levelQuestMission`.
    int levelQuestMission = 1, mainQuestIdRunning = 1, currSkull = 0, questCard = 0;
    std::vector<int> mainQuestDisplay;
    ById<Orvale::MainQuestData> mainQuestList;
    int DailyRecallRewardLevel = -1;  // -1 for none
    ById<int> receivedDailyRewards;
    bool hadGetLoginReward = false;
    int GetClaimableAchievements() const { return 0; }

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
    int EST_currentToken = 0, EST_totalToken = 0, EST_coin = 0, EST_WheelTicket = 0;
    int EST_spinMachineLevel = 0, EST_NumOfBossKill = 0;
    bool EST_activeTokenBoost = false;

    // ---- Tutorials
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
    bool isFirstPurchase = false, isFirstIAPSession = true;
    int curPromo() const;  // the starter offer that is shown now
    // How often the series of starter offers has begun anew.
    int curPromoRepeat() const { return curPromoRepeat_; }
    void SetCurPromo(int offer) { curPromo_ = offer; }
    void SetCurPromoRepeat(int repeat);
    int curIdSpecialCashPackByGun = -1;   // the cash pack that is offered for a gun, or -1
    int idGunSale = 0, idBoostSale = -1;  // the reduced gun (or 0) and the reduced booster (or -1)
    int numofvisitskinshop = 0;
    std::int64_t timeSaleEnd = 0, timeSaleBoostEnd = 0;  // seconds since 2011
    std::string deeplinkGiftReceived;
    ById<int> boughtSKUIDs, boughtLimitedPacks;
    std::vector<int> skinPackListPurchased;
    std::vector<int> boughLegacyCollectionPacks, claimLegacyCollectionSkins,
        claimLegacyCollectionQuestRewards;
    int legacyCollectionMainMissionCompleted = 0;
    int piggyBank_CurGoldAmount() const;
    int piggyBank_PigLevel = 1, piggyBank_CurStep = 0;  // each step adds gold, up to the level's limit
    std::int64_t piggyBank_BuyingTime = 0, piggyBank_ExpirationTime = 0;
    bool piggyBank_ResetPacingMissionWhenFull = false;
    std::int64_t subscriptionAdsOfferEndTime = -1;  // ticks since 1601; -1 when ads are shown
    bool isUserFromSegmentAds = false;

    // ---- Tickets, and what older events ("lazy events") left: two kinds of tokens, and boxes
    int hijackTicket = 0, raidBossTicket = 0, luckySpinnerTicket = 0;
    int GetTotalRaidbossTicket() const { return 0; }
    ByName<int> eventItems;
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
    int dayFirstGetGift = 0, countLastDayGift = 0;  // the days of the first and of the last daily gift
    int dayGetFreeFB = 0;
    std::vector<std::string> usedGiftCode;
    bool isRate5OK = false, IsReceiveFacebookReward = false, IsReceiveDiscordReward = false;
    bool IsClaimRewardWelcomeMail = false;
    bool IsClaimRewardCompensationMailNewVersion76 = false, IsClaimRewardCompensationMailNewVersion75 = false;

    // ---- When and how often the player plays. A session is one run of the game.
    int enterGameCounter = 0;        // how often the player has pressed Play
    int sessionId = 0;               // the number of this session; 0 in the first one
    int sessionPerday = 0;           // sessions today
    int supplyBox_Count_PerDay = 0;  // how often the supplies became available today
    int totalSession_Count = 1, session_TimeStart = 0, session_TimeLastOff = 0;
    std::string timeStartSession_PerDay;      // ticks, as text
    std::int64_t lastLocalTimePlaying = 0;    // ticks
    std::int64_t lastTimePlayed = 0;          // ticks since 1601
    bool hasCheckSession = false;             // `isFirstSession` has been set in this run
    bool isFirstSession = false;              // this is the first run of the day
    int hasShow_PopUp_CheckNotification = 0;  // 1 when the player was asked whether he allows notifications
    bool skipTracking = false, clearCache = false, detected_abc = false;

    // ---- Ads, and where the install came from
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
