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

// The player's save record: every lasting value that no feature keeps for itself. DSystem holds the one, and
// `game/save/save_walk.cpp` says what of it is stored, and how.
//
// The short-time event's own space has a copy of much of it, the fields that begin with EST_. The operations
// that give a reference choose the copy that counts now: use them, not the fields.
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
    std::string udid;  // of this install
    std::string fbid;  // at the mail service
    std::string ggid;  // at the games service; the key of the backup
    int userType = 0;  // 0: never paid
    bool isLoginGoogle = false;
    bool isSynchonized = false;  // a backup or restore has worked
    std::string playerName;
    int langUse = 1;  // a Language
    std::string countryCode;
    int newUserVersion = 0;           // of the build that was started first
    std::int64_t firstStartTime = 0;  // ticks of the local clock
    bool isCheatingUser = false;
    int breakChangeDataVersion = 0;  // of this record's layout
    void CheckBreakChangeData();     // brings an older layout up to date

    // ---- Money. DSystem's operations change it.
    std::int64_t& GameMoney();  // cash
    std::int64_t gameMoney = 0, EST_gameMoney = 0;
    std::int64_t payMoney = 0;  // gold
    std::int64_t diamond = 0;
    int tapjoyMoney = 0;
    float goldBonusByGunSkin = 0;
    std::int64_t totalCashEarn = 0, totalCashSpend = 0, totalGoldEarn = 0, totalGoldSpend = 0;
    int moneyGameRewardLimit = 0;  // the most cash that a training battle pays; 0 before the first one

    // ---- Guns and gear, by item id
    ById<int>& Inventory();        // owned
    ById<int>& Unlockinventory();  // for sale
    ById<int>& EquipedItems();     // slot to gun
    int& GunLevel();               // of all guns
    int RankLevel() const;         // 0 in the event's space, which has no ranks
    void SetRankLevel(int rank);
    ById<int> inventory, EST_inventory, unlockinventory, EST_unlockinventory, equipedItems, EST_equipedItems;
    int gunLevel = 0, EST_gunLevel = 0, rankLevel = 0, EST_rankLevel = 0;
    ById<int> ammoInventory;
    int curArmor = 0;
    ById<Orvale::InfoArmor> armor;
    ById<std::int64_t> GunPlayedTime, gunTrialHighScore;
    ById<int> GunKillZb, moduleFarm, dicTechBoxOpenedTrackForOffer;
    ById<std::string> autoPlayPreset;
    std::vector<int> showGunInShop;  // no longer new there

    // Older versions noted the special bullets that a battle lent here. They are taken back once.
    std::string specialBulletKey = "specialBullet";
    void CheckSpecialBullet();
    void SaveSpecialBullet(int, int) {}
    void RemoveSpecialBullet();

    int equippedDrone = -1;
    int currentDroneCount = 0, currentDroneSession = 0;
    bool VisitDroneShop = false, notiNewDroneOwned = false;
    int GetDroneDataIndex(const Orvale::IItemConfig* drone) const;  // the skin it wears; -1 without a record
    void RemoveNewDroneNotification();

    // ---- Skins, by the gun's picture name
    ByName<int>& GunSkinInfo();
    ByName<Orvale::SkinData>& GunSkinData();
    ByName<int>& GunAcquiredVisitStatus();
    ByName<int>& GunAcquiredSecondaryVisitStatus();
    ByName<int> gunSkinInfo, EST_gunSkinInfo;
    ByName<Orvale::SkinData> gunSkinData, EST_gunSkinData, droneSkinData;
    ByName<int> gunAcquiredVisitStatus, EST_gunAcquiredVisitStatus;
    ByName<int> gunAcquiredSecondaryVisitStatus, EST_gunAcquiredSecondaryVisitStatus;

    // ---- Missions
    Orvale::BattleCompleted& BattleCompletedVal();
    int& HighestMissionWonId();                             // 0 before the first win
    ById<Orvale::MisssionInfo>& DicMission();               // on offer; not saved
    ById<std::vector<Orvale::MisssionInfo>>& BackupList();  // queued behind those
    ById<int>& DicMissionPos();                             // battle to its slot on the map
    Orvale::MisssionInfo GetDicByBattleId(int battle);      // battle 1 for one that is not offered or queued
    int TotalAppearMission();
    Orvale::BattleCompleted battleCompleted, EST_battleCompleted;
    int highestMissionWonId = 0, EST_highestMissionWonId = 0;
    ById<Orvale::MisssionInfo> dicMission, EST_dicMission;
    ById<std::vector<Orvale::MisssionInfo>> backupList, EST_backupList;
    ById<int> dicMissionPos, EST_dicMissionPos;
    std::vector<int> completeBattle, EST_completeBattle;  // the older form of battleCompleted; each once
    int level = 0;                                        // the player's
    int curLevelBossMission = 0, curIndexMission = 0, countBattleInit = 3;
    int losingStack = 0, retryTime = 0;
    std::vector<int> listBattleWaitInit, CutSceneMapPlayed;
    int playBattleTimePerSession = 0;
    int lastHighestWinMission = 0, curMissionSelectCached = 0;
    int lastPlayedMissionId = -1;
    std::string lastPlayedMissionResult = "WIN";  // or "LOSE", "ABANDON"
    bool hasCountedBattlePlayed = false;
    int battlePlayedCount = -1;
    std::string dataPreviewZombie, dataPreviewZombieTemp;  // enemies that were introduced: "[1][13]"
    std::string raidBoss_SaveData_QZ2;

    // ---- Settings
    bool isEnableSoundBG() const { return _isEnableSoundBG; }
    bool isEnableSoundEffect() const { return _isEnableSoundEffect; }
    void SetIsEnableSoundBG(bool on);  // a change posts SoundChangeEvent
    void SetIsEnableSoundEffect(bool on);
    float sensitivity = 1;
    bool isEnableXRay = true;
    int showDamageType = 2;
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
    int levelQuestMission = 1, mainQuestIdRunning = 1, currSkull = 0, questCard = 0;
    std::vector<int> mainQuestDisplay;
    ById<Orvale::MainQuestData> mainQuestList;
    int DailyRecallRewardLevel = -1;
    ById<int> receivedDailyRewards;
    bool hadGetLoginReward = false;
    int GetClaimableAchievements() const { return 0; }

    // ---- What the map's icons say beside them; empty for nothing
    std::string GetQuestNoticeString();
    std::string GetWeaponNoticeText();
    std::string GetStoreNoticeText() const;

    // ---- The short-time event. The two setters write their keys at once.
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
    float purchasedMoney = 0;
    int purchasedCount = 0, lifeIAPCounter = 0;
    std::int64_t lasttime_purchased = 0;
    bool isFirstPurchase = false, isFirstIAPSession = true;
    int curPromo() const;                                   // the starter offer whose turn it is
    int curPromoRepeat() const { return curPromoRepeat_; }  // how often they came round
    void SetCurPromo(int offer) { curPromo_ = offer; }
    void SetCurPromoRepeat(int repeat);
    int curIdSpecialCashPackByGun = -1, idGunSale = 0, idBoostSale = -1, numofvisitskinshop = 0;
    std::int64_t timeSaleEnd = 0, timeSaleBoostEnd = 0;  // seconds since 2011
    std::string deeplinkGiftReceived;
    ById<int> boughtSKUIDs, boughtLimitedPacks;
    std::vector<int> skinPackListPurchased;
    std::vector<int> boughLegacyCollectionPacks, claimLegacyCollectionSkins,
        claimLegacyCollectionQuestRewards;
    int legacyCollectionMainMissionCompleted = 0;
    int piggyBank_CurGoldAmount() const;
    int piggyBank_PigLevel = 1, piggyBank_CurStep = 0;
    std::int64_t piggyBank_BuyingTime = 0, piggyBank_ExpirationTime = 0;
    bool piggyBank_ResetPacingMissionWhenFull = false;
    std::int64_t subscriptionAdsOfferEndTime = -1;  // ticks since 1601; -1: no time without ads
    bool isUserFromSegmentAds = false;

    // ---- Tickets, and what older events left
    int hijackTicket = 0, raidBossTicket = 0, luckySpinnerTicket = 0;
    int GetTotalRaidbossTicket() const { return 0; }
    ByName<int> eventItems;
    int lazyEventTokens = 0, redempTokens = 0, redempNotiTier = 0, multiTokenInBattle = 1;
    int SilverBoxOpened = 0, GoldenBoxOpened = 0, HQBox = 0;
    std::vector<int> eventBoxes;  // box, amount, box, amount
    bool isLazyEventPaidUser = false, havex2Token = false, useBoardV2 = false;
    bool firstTimeEvent = true, firstTimeRedemp = true, firstTimeShowX2Token = true, showRedempNoti = true;
    int battlePassEventCodeNumberV2 = -1, battlePassTier = 0, claimAllRewardsCounter = 0;
    std::vector<int> claimRankRewardEvent2, claimFreePass, claimBattlePass, goldenSkinClaimInEvent;
    std::vector<int> battlePassQuestClaimWeeklyReward, battlePassQuestStatus, redeemStatus;
    std::string lazyEventCDNSuffix;

    // ---- Gifts
    int dayFirstGetGift = 0, countLastDayGift = 0, dayGetFreeFB = 0;
    std::vector<std::string> usedGiftCode;
    bool isRate5OK = false, IsReceiveFacebookReward = false, IsReceiveDiscordReward = false;
    bool IsClaimRewardWelcomeMail = false;
    bool IsClaimRewardCompensationMailNewVersion76 = false, IsClaimRewardCompensationMailNewVersion75 = false;

    // ---- When the player plays
    int enterGameCounter = 0, sessionId = 0, sessionPerday = 0, supplyBox_Count_PerDay = 0;
    int totalSession_Count = 1, session_TimeStart = 0, session_TimeLastOff = 0;
    std::string timeStartSession_PerDay;    // ticks, as text
    std::int64_t lastLocalTimePlaying = 0;  // ticks
    std::int64_t lastTimePlayed = 0;        // ticks since 1601
    bool hasCheckSession = false;           // isFirstSession is that of this run
    bool isFirstSession = false;            // of a day
    int hasShow_PopUp_CheckNotification = 0;
    bool skipTracking = false, clearCache = false, detected_abc = false;

    // ---- Ads, and where the install came from
    Orvale::VideoAdsInfo dicVideoAdsInfo;
    int intersAdsTimelifeCounter = 0, rewardedVideoAdsTimelifeCounter = 0;
    std::string appsflyerMediaSource, appsflyerIsFirstLaunch, appsflyerStatus;
    std::string appsflyerCampaignName, appsflyerCampaignID, appsflyerSiteID;
    ById<std::string> abTestUserData;  // the variant by campaign: "base", a letter or "no_ab_test"

private:
    bool _isEnableSoundBG = true, _isEnableSoundEffect = true;
    int curPromo_ = 0, curPromoRepeat_ = 0;
};

}  // namespace DataNetworkTransfer
