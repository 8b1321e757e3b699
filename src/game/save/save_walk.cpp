/*
 * Carries the player's record between memory and the settings store in a single pass, done wholly
 * by the constructor. It calls the part functions in a fixed order, and each hands its keys and
 * fields to Key, LoadKey or a relative of them, which look at `kind` to store, load or skip. So
 * one list of keys serves both directions. `theme` tells the error paths which part is under way.
 * Damage that LoadKey meets goes to NoteDamage, which either records the part and lets the walk go
 * on, or throws. After a throw the constructor records the part, and no later part is visited.
 */
#include "game/save/save_walk.h"

#include <algorithm>
#include <limits>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/data_player_default.h"

namespace Orvale {

// To save another field, add a line for it below. The type of the field decides how its value is stored.

namespace {

// The keys of values that the player has earned. Damage to one of them fails the whole load. Most lists and
// maps need no entry here, as a collection always counts as earned. Skins and daily quests need one, because
// they are first read as a text.
constexpr std::string_view kPossessions[] = {"gameMoney",
                                             "EST_gameMoney",
                                             "payMoney",
                                             "hijackTicket",
                                             "raidBossTicket",
                                             "luckySpinnerTicket",
                                             "questCard",
                                             "_tutorialStep",
                                             "levelQuestMission",
                                             "level",
                                             "highestMissionWonId",
                                             "EST_highestMissionWonId",
                                             "GunLevel",
                                             "EST_GunLevel",
                                             "RankLevel",
                                             "EST_RankLevel",
                                             "gunSkinData",
                                             "EST_gunSkinData",
                                             "piggyBank_CurStep",
                                             "piggyBank_PigLevel",
                                             "raidBoss_SaveData_QZ2",
                                             "dailyQuestData",
                                             "EST_WheelTicket",
                                             "EST_currentToken",
                                             "EST_totalToken",
                                             "EST_coin",
                                             "EST_spinMachineLevel"};

// This list stands outside the class because a failed load throws from the constructor and leaves
// no SaveWalk behind that could be asked.
engine::PerRun<std::vector<int>> damagedThemes;  // text ids

// Whether the numbers are pairs in rising order, as BattleCompleted stores them.
bool AreRanges(const std::vector<int>& bounds) {
    // For example, {0, 4, 7, 9} passes, and so does {5, 5}, as equal neighbours count as sorted.
    // {1, 4, 6} fails for its odd count and {3, 1} for its order. As the list is sorted, testing
    // the first and the last number covers those between. The empty test must come before front()
    // and back(), which need an element. The largest int is refused, so one can be added to a
    // bound without overflow.
    return bounds.size() % 2 == 0 && std::ranges::is_sorted(bounds) &&
           (bounds.empty() || (bounds.front() >= 0 && bounds.back() < std::numeric_limits<int>::max()));
}

}  // namespace

// If a part throws while reading, the fields loaded before it keep their new values, because they
// belong to `game` and its user data and nothing is rolled back.
SaveWalk::SaveWalk(Kind kind, DSystem& game) : kind(kind), game(game), user(*game.userData) {
    // Each part of the save, and the text that names the part in a message about damage.
    constexpr std::pair<void (SaveWalk::*)(), int> kThemes[] = {
        {&SaveWalk::Identity, 3031}, {&SaveWalk::Money, 3032},     {&SaveWalk::Settings, 3033},
        {&SaveWalk::Progress, 3034}, {&SaveWalk::Guns, 3035},      {&SaveWalk::Skins, 3036},
        {&SaveWalk::Quests, 3037},   {&SaveWalk::Purchases, 3038}, {&SaveWalk::Sessions, 3039},
        {&SaveWalk::Events, 3040}};
    // Both kinds of read start a new list. A write doesn't clear it, so the result of the last
    // read can still be shown after the game has been saved.
    if (Reads()) damagedThemes->clear();
    for (const auto& [walk, name] : kThemes) {
        // This must be set before the part runs, since NoteTheme takes the id from here.
        theme = name;
        try {
            (this->*walk)();
        } catch (...) {
            // NoteDamage doesn't note the part when it throws, so it is done here. This also
            // covers errors that never pass through NoteDamage. The error then goes on to whoever
            // made the SaveWalk.
            NoteTheme();
            throw;
        }
    }
}

// The reference is to the shared list, which the next read empties. Copy it if it has to last
// longer.
const std::vector<int>& SaveWalk::DamagedThemes() { return *damagedThemes; }

void SaveWalk::NoteTheme() const {
    // Comparing with the last entry is enough within one walk, because the parts run one after
    // another and each has its own id. Two damaged switches in Settings thus add 3033 once.
    if (damagedThemes->empty() || damagedThemes->back() != theme) damagedThemes->push_back(theme);
}

// A damaged "sensitivity" is logged, its part is noted and the walk goes on. A damaged "gameMoney"
// throws although it is a number too, because its key is in kPossessions. For lists and maps
// LoadKey passes false for `canStartAfresh`, so they throw whatever their key is.
void SaveWalk::NoteDamage(const char* key, const std::string& what, bool canStartAfresh) const {
    const std::string damage = std::string(key) + ": " + what;
    if (!canStartAfresh || IsOneOf(key, kPossessions)) throw engine::Error(damage);
    engine::log::Error("a part of the save is damaged and has been reset: " + damage);
    NoteTheme();
}

void SaveWalk::Identity() {
    Key("udid", user.udid);
    Key("fbid", user.fbid);
    Key("ggid", user.ggid);
    Key("playerName", user.playerName);
    // The text of a key need not match the name of its field. Changing the text would cut the
    // field off from the value in existing saves, as a missing key is no error and just leaves the
    // field alone.
    Key("NewUserVersion", user.newUserVersion);
    Key("FirstStartTime", user.firstStartTime);
    Key("clearCacheV79", user.clearCache);
    Key("userType_v2", user.userType);
    Key("isLoginGoogle", user.isLoginGoogle);
    Key("isSynchonized", user.isSynchonized);
    Key("langUse2", user.langUse);
    Key("countryCode2", user.countryCode);
    Key("deeplinkGiftReceived", user.deeplinkGiftReceived);
    Key("issegmentuserads", user.isUserFromSegmentAds);
    // A write passes over LoadKey, so a change made to these fields in memory isn't saved by this
    // walk.
    LoadKey("detected_abc", user.detected_abc);
    LoadKey("breakChangeDataVersion", user.breakChangeDataVersion);
    LoadKey("abTestUserData", user.abTestUserData);
    // Nothing in the game writes this key now.
    if (Reads() && engine::SettingsStore::Has("unbalanceuser")) user.isCheatingUser = true;

    // While reading, a field that is filled already is left alone: the attribution service has set it in this
    // run, so it is newer than the save.
    const std::pair<const char*, std::string&> origins[] = {
        {"appsflyer_conversiondata_media_source", user.appsflyerMediaSource},
        {"appsflyer_conversiondata_is_first_launch", user.appsflyerIsFirstLaunch},
        {"appsflyer_conversiondata_af_status", user.appsflyerStatus},
        {"appsflyer_conversiondata_campaign", user.appsflyerCampaignName},
        {"appsflyer_conversiondata_campaign_id", user.appsflyerCampaignID},
        {"appsflyer_conversiondata_af_siteid", user.appsflyerSiteID}};
    // While writing, FilledKey skips an empty field, so the store keeps the text it had before and
    // isn't overwritten with nothing.
    for (const auto& [key, field] : origins)
        if (!Reads() || field.empty()) FilledKey(key, field);
}

void SaveWalk::Money() {
    // These values must be set before the keys are read, because a missing key changes nothing.
    // ReadEvent must not set them: it skips "gameMoney", so the player's cash would be replaced by
    // the default and not be read again.
    if (kind == Kind::Read) {  // the values if the keys are missing
        user.gameMoney = DataPlayerDefault::Default_GameMoney;
        user.EST_gameMoney = 0;
    }
    // A stored -50 becomes 0. The lambda runs only after a successful load, so while writing the
    // amount is stored as it is in memory.
    Key("gameMoney", user.gameMoney,
        [&](std::int64_t cash) { user.gameMoney = std::max<std::int64_t>(cash, 0); });
    Key("EST_gameMoney", user.EST_gameMoney,
        [&](std::int64_t cash) { user.EST_gameMoney = std::max<std::int64_t>(cash, 0); });
    Key("payMoney", user.payMoney);
    Key("totalCashEarn", user.totalCashEarn);
    Key("totalCashSpend", user.totalCashSpend);
    Key("totalGoldEarn", user.totalGoldEarn);
    Key("totalGoldSpend", user.totalGoldSpend);
    Key("moneyGameRewardLimit", user.moneyGameRewardLimit);
    Key("hijackTicket", user.hijackTicket);
    Key("raidBossTicket", user.raidBossTicket);
    Key("luckySpinnerTicket", user.luckySpinnerTicket);
    Key("questCard", user.questCard);
}

void SaveWalk::Settings() {
    // While the game has muted itself, the player's own choice is in `cacheSoundBG` and `cacheSoundEff`.
    Key("isEnableSoundBG", game.cacheSoundBG.value_or(user.isEnableSoundBG()),
        [&](bool on) { user.SetIsEnableSoundBG(on); });
    Key("isEnableSoundEffect", game.cacheSoundEff.value_or(user.isEnableSoundEffect()),
        [&](bool on) { user.SetIsEnableSoundEffect(on); });
    // A damaged number here leaves the present sensitivity in place and adds 3033 to the damaged
    // parts.
    Key("sensitivity", user.sensitivity);
    // Switches are stored as the integers 1 and 0. Reading takes only 1 as on, so a stored 2 would
    // be off.
    Key("isEnableXRay", user.isEnableXRay);
    Key("isFastAnim", user.isFastAnim);
    Key("showDamageType", user.showDamageType);
    Key("isControlRightHand", user.isControlRightHand);
    Key("isRedBlood", user.isRedBlood);
    Key("isNotifyDaily", user.isNotifyDaily);
    Key("isNotifyDailyQuest", user.isNotifyDailyQuest);
    Key("isNotifyPromoPack", user.isNotifyPromoPack);
    Key("isUseNotification", user.isUseNotification);
    Key("hasShow_PopUp_CheckNotification", user.hasShow_PopUp_CheckNotification);
    Key("isRate5OK", user.isRate5OK);
    LoadKey("isAutoBuyAmmo", user.isAutoBuyAmmo);
    FilledKey("autoPlayPreset", user.autoPlayPreset);
}

void SaveWalk::Progress() {
    // The level is loaded into a local variable, so that SetLevel is called only with a value that
    // was really in the save. Without the test, a missing key would set the level to 0.
    if (int level = 0; LoadKey("level", level)) game.SetLevel(level);
    // Both this key and "level" are in kPossessions, so a damaged value stops the load before the
    // setter is called.
    Key("levelQuestMission", user.levelQuestMission, [&](int level) { game.SetLevelQuestMission(level); });
    WonKey("BattleCompleted", user.battleCompleted);
    WonKey("EST_BattleCompleted", user.EST_battleCompleted);
    Key("CompleteBattle", user.completeBattle);
    Key("EST_CompleteBattle", user.EST_completeBattle);
    Key("highestMissionWonId", user.highestMissionWonId);
    Key("EST_highestMissionWonId", user.EST_highestMissionWonId);
    Key("lastHighestWinMission", user.lastHighestWinMission);
    Key("curLevelBossMission", user.curLevelBossMission);
    Key("curIndexMission", user.curIndexMission);
    Key("countBattleInit", user.countBattleInit);
    Key("curMissionSelectCached", user.curMissionSelectCached);
    Key("retryTime", user.retryTime);
    Key("hasCountedBattlePlayed", user.hasCountedBattlePlayed);
    Key("lastPlayedMissionId", user.lastPlayedMissionId);
    Key("lastPlayedMissionResult", user.lastPlayedMissionResult);
    Key("dataPreviewZombie", user.dataPreviewZombie);
    Key("raidBoss_SaveData_QZ2", user.raidBoss_SaveData_QZ2);
    LoadKey("CutSceneMapPlayed", user.CutSceneMapPlayed);
    // DSystem::SaveDicMissionPos writes one of these two keys.
    LoadKey("EST_dicMissionPos", user.EST_dicMissionPos);
    LoadKey("dicMissionPos", user.dicMissionPos);

    // Of the tutorial keys, this is the only one in kPossessions. A damaged number here fails the
    // load, while one under "_tutorialStep2" or "_tutorialStep3" would only leave its field as it
    // is.
    Key("_tutorialStep", user.tutorialStep);
    Key("_tutorialStep2", user.tutorialStep2);
    Key("_tutorialStep2Act", user.tutorialStep2Active);
    Key("_tutorialStep3", user.tutorialStep3);
    Key("_tutorialStep3Act", user.tutorialStep3Active);
    Key("listHintTriggered", user.listHintTriggered);
    FilledKey("TutorialNodeTriggered", user.TutorialNodeTriggered);
    LoadKey("_tutorialCheckPoint", user.tutorialCheckPoint);
    LoadKey("_userPlayedMission_3", user.playedMission_3);
    LoadKey("_hasShowedTutorialRage", user.hasShowedTutorialRage);
    LoadKey("_hasShowedTutorialAidKit", user.hasShowedTutorialAidKit);
    LoadKey("_hasShowedSneakPeekVenom", user.hasShowedSneakPeekVenom);
}

void SaveWalk::Guns() {
    // As with the cash, this comes before the keys and only in a full read. During ReadEvent,
    // "GunLevel" and "RankLevel" are skipped, so a reset here would throw away the player's level
    // and rank.
    if (kind == Kind::Read) {  // the values if the keys are missing
        user.gunLevel = 1;
        user.EST_gunLevel = 1;
        user.rankLevel = 0;
        user.EST_rankLevel = 0;
    }
    Key("GunLevel", user.gunLevel);
    Key("EST_GunLevel", user.EST_gunLevel);
    Key("RankLevel", user.rankLevel);
    Key("EST_RankLevel", user.EST_rankLevel);
    Key("inventory", user.inventory);
    Key("EST_inventory", user.EST_inventory);
    Key("unlockinventory", user.unlockinventory);
    Key("EST_unlockinventory", user.EST_unlockinventory);
    Key("equipedItems", user.equipedItems);
    Key("EST_equipedItems", user.EST_equipedItems);
    Key("showGunInShop", user.showGunInShop);
    Key("GunPlayedTime", user.GunPlayedTime);
    Key("GunKillZb", user.GunKillZb);
    // From here on the keys of this part are only read, so a write leaves whatever the store has
    // under them.
    LoadKey("ammoInventory", user.ammoInventory);
    LoadKey("armor", user.armor);
    LoadKey("_curArmor", user.curArmor);
    LoadKey("VisitDroneShop", user.VisitDroneShop);
    LoadKey("notiNewDroneOwned", user.notiNewDroneOwned);
    LoadKey("moduleFarm", user.moduleFarm);
}

void SaveWalk::Skins() {
    // During ReadEvent, SkinKey leaves at its LoadKey call for this key, before it touches the
    // skins. So the skins of the normal game stay, and only those under the "EST_" key are loaded
    // again.
    SkinKey("gunSkinData", user.gunSkinData);
    SkinKey("EST_gunSkinData", user.EST_gunSkinData);
    Key("gunSkinInfo", user.gunSkinInfo);
    Key("EST_gunSkinInfo", user.EST_gunSkinInfo);
    Key("gunAcquiredVisitStatus", user.gunAcquiredVisitStatus);
    Key("EST_gunAcquiredVisitStatus", user.EST_gunAcquiredVisitStatus);
    Key("gunAcquiredSecondaryVisitStatus", user.gunAcquiredSecondaryVisitStatus);
    Key("EST_gunAcquiredSecondaryVisitStatus", user.EST_gunAcquiredSecondaryVisitStatus);
    Key("numofvisitskinshop", user.numofvisitskinshop);
}

// The check runs in each read, even if the key is missing or ReadEvent skips it, and then tests
// the list that is already in memory. A list that was loaded and fails the check has by then
// replaced the old one, but the error ends the load.
void SaveWalk::WonKey(const char* key, BattleCompleted& won) {
    Key(key, won.ListVal);
    if (Reads() && !AreRanges(won.ListVal))
        NoteDamage(key, "these are no ranges of missions", /*canStartAfresh=*/false);
}

// If the record of a gun can't be read, the gun has its default skins again. The damaged text is kept under
// another key.
void SaveWalk::SkinKey(const char* key, engine::OrderedMap<std::string, SkinData>& skins) {
    // While writing, the work ends here in effect, because LoadKey below returns false.
    if (Writes()) Store(key, skins);
    std::string text;
    // If the key is missing, the function leaves before the defaults go in, so the skins stay as
    // they were.
    if (!LoadKey(key, text)) return;
    // The defaults have to be in place before Overlay puts the saved records over them, so that a
    // gun whose record can't be read still has skins.
    skins = DSystem::InitDefaultGunSkin();
    // The loop gets one pair for each record that couldn't be read: the gun and its text. Such a
    // record neither stops the load nor adds to DamagedThemes.
    for (const auto& [gun, record] : SaveText::Overlay(text, skins)) {
        engine::log::Warning("--> dsystem: the skins of " + gun + " can't be read");
        // For "gunSkinData" and a gun called "7", the copy goes to "gunSkinData_damaged_7". Later
        // damage to the same gun overwrites that copy.
        engine::SettingsStore::SetText(std::string(key) + "_damaged_" + gun, record);
    }
}

// DSystem::SaveDailyQuestLocal writes the daily quests as "1:0:quests". The first number tells whether the
// player has claimed the big reward. "dailyQuestData_X2" has the same form, and tells whether he has claimed
// it doubled.
void SaveWalk::Quests() {
    // Both texts are local and filled only while reading. A write therefore passes over the two
    // blocks for daily and battle pass quests and leaves their keys alone.
    std::string today, doubled;
    LoadKey("dailyQuestData_X2", doubled);
    if (LoadKey("dailyQuestData", today)) {
        const auto pieces = engine::Split(today, ":");
        // NoteDamage always throws here, as `canStartAfresh` is false, so pieces[2] below exists
        // whenever it is reached.
        if (pieces.size() < 3)
            return NoteDamage("dailyQuestData", "the quests are missing", /*canStartAfresh=*/false);
        user.dailyQuestClaimedBigRewardMain = pieces[0] == "1";
        // Only the number before the first colon counts: "1:0:quests" gives "1", so the doubled
        // reward is claimed. If the key is missing, `doubled` is empty, find gives npos, substr
        // gives an empty text, and the reward counts as not claimed.
        user.dailyQuestClaimedBigRewardX2Main = doubled.substr(0, doubled.find(':')) == "1";
        // This call is outside LoadKey, so an error from it goes straight to the constructor and
        // fails the load. The two flags above have been set by then.
        SaveText::Read(pieces[2], user.dailyQuestDataMain);
        game.DicMissionChange();  // the map then draws itself again
    }
    if (LoadKey("dailyBattlePassQuestData", user.dailyBattlePassQuest)) game.DicMissionChange();
    if (Writes()) Store("dayGetFreeFB", user.dayGetFreeFB);  // never read from the settings store
    Key("DailyRecallRewardLevel", user.DailyRecallRewardLevel);
    Key("receivedDailyRewards", user.receivedDailyRewards);
    Key("dayFirstGetGift", user.dayFirstGetGift);
    Key("curGiftGot", user.countLastDayGift);
    Key("usedGiftCode", user.usedGiftCode);
    Key("IsReceiveFacebookReward", user.IsReceiveFacebookReward);
    Key("IsReceiveDiscordReward", user.IsReceiveDiscordReward);
    Key("IsClaimRewardWelcomeMail", user.IsClaimRewardWelcomeMail);
    Key("IsClaimRewardCompensationMailNewVersion76", user.IsClaimRewardCompensationMailNewVersion76);
    Key("IsClaimRewardCompensationMailNewVersion75", user.IsClaimRewardCompensationMailNewVersion75);
}

void SaveWalk::Purchases() {
    Key("purchasedMoney", user.purchasedMoney);
    Key("purchasedCount", user.purchasedCount);
    Key("lifeIAPCounter", user.lifeIAPCounter);
    Key("lasttime_purchased", user.lasttime_purchased);
    Key("isFirstPurchase", user.isFirstPurchase);
    Key("IsFirstIAPSession", user.isFirstIAPSession);
    Key("isPurchasedGold", game.isPurchasedGold);
    Key("prevPurchased", game.prevPurchased);
    Key("restoredPurchase", game.isUsedRestoreNonConsumablePurchaseInThisDevice);
    Key("boughtSKUIDs", user.boughtSKUIDs);
    Key("boughtLimitedPacks", user.boughtLimitedPacks);
    Key("crtIdSpecialCashPack", user.curIdSpecialCashPackByGun);
    Key("subadsoffer", user.subscriptionAdsOfferEndTime);
    LoadKey("timeSaleEnd", user.timeSaleEnd);
    LoadKey("timeSaleBoostEnd", user.timeSaleBoostEnd);
    LoadKey("dicTechBoxOpenedTrackForOffer", user.dicTechBoxOpenedTrackForOffer);
    // These three values go through setters, which are called only if the key was there and could
    // be read. The zeros are just places to load into and never reach the setters.
    if (int gun = 0; LoadKey("idGunSale", gun)) game.SetIdGunSale(gun);
    if (int offer = 0; LoadKey("curPromo_v2", offer)) user.SetCurPromo(offer);
    if (int rounds = 0; LoadKey("curPromoRepeat", rounds)) user.SetCurPromoRepeat(rounds);

    // A stored 0 or a negative level becomes 1. Damaged text isn't mended in this way but fails
    // the load, because the key is in kPossessions.
    Key("piggyBank_PigLevel", user.piggyBank_PigLevel,
        [&](int level) { user.piggyBank_PigLevel = std::max(level, 1); });
    Key("piggyBank_CurStep", user.piggyBank_CurStep);
    Key("piggyBank_ResetPacingMissionWhenFull", user.piggyBank_ResetPacingMissionWhenFull);
    // An empty text stands for no time. Key would take it for a damaged number.
    for (const auto& [key, time] : {std::pair("piggyBank_BuyingTime", &user.piggyBank_BuyingTime),
                                    std::pair("piggyBank_ExpirationTime", &user.piggyBank_ExpirationTime)})
        if (!Reads() || !engine::SettingsStore::GetText(key).empty()) Key(key, *time);
}

// A stored 41 becomes 42 on loading, later writes store 42, and the next full read gives 43.
// ReadEvent skips "SessionId", so reading the event again doesn't count as a new session.
void SaveWalk::Sessions() {
    // The save has the number of the last session, and this load begins the next one.
    Key("SessionId", user.sessionId, [&](int last) { user.sessionId = last + 1; });
    // The later of the two times is written: with 500 in the user data and 800 in the game, the
    // store gets 800. Reading sets only the field in the user data.
    Key("lastLocalTimePlaying", std::max(user.lastLocalTimePlaying, game.lastplayinglocaltime),
        [&](std::int64_t time) { user.lastLocalTimePlaying = time; });
    Key("entergameCounter", user.enterGameCounter);
    Key("totalSession_Count", user.totalSession_Count,
        [&](int count) { user.totalSession_Count = std::max(count, 1); });  // older saves may begin with 0
    Key("session_TimeStart", user.session_TimeStart);
    Key("session_TimeLastOff", user.session_TimeLastOff);
    Key("lastTimePlayed", user.lastTimePlayed);
    Key("Session_PerDay", user.sessionPerday);
    Key("TimeStartSession_PerDay", user.timeStartSession_PerDay);
    Key("SupplyBox_Count_PerDay", user.supplyBox_Count_PerDay);
    Key("SkipTracking", user.skipTracking);
    Key("playingTimeInMin", game.playingTimeInMin);
    Key("playingTimeInDay", game.playingTimeInDay);
    Key("serverTimeStartPlayingGame", game.serverTimeStartPlayingGame);
    Key("playingSession", game.playingSession);
    Key("timerecordToPlayingGame", game.timeToPlayingGameRecordOnceAtBeginning);
    Key("sessionPlayingGamePerDay", game.sessionPlayingGamePerDay);
    Key("requestLoginFBCounter", game.popupRequestLoginFacebookTimelifeCounter);
    LoadKey("LasttimePlayEndless", game.battleEndlessLasttime);
    LoadKey("PlayEndlessPerDayCounter", game.battleEndlessPlayedPerDay);

    // Older versions counted the watched ads in VideoAdsInfo.
    if (Reads() && !engine::SettingsStore::Has("RVTimelifeCounter")) {
        // The key is missing, so Key below leaves this count alone while reading. The next write
        // stores it under "RVTimelifeCounter", and from then on this branch is skipped.
        user.dicVideoAdsInfo.LoadData();
        user.rewardedVideoAdsTimelifeCounter = user.dicVideoAdsInfo.viewAdsCount;
    }
    Key("RVTimelifeCounter", user.rewardedVideoAdsTimelifeCounter);
    Key("IntersTimelifeCounter", user.intersAdsTimelifeCounter);
}

// ReadEvent goes by the beginning of the key, not by this function. A new event value needs a key
// with "EST_", or a read of the event alone will miss it.
void SaveWalk::Events() {
    Key("EST_NumOfBossKill", user.EST_NumOfBossKill);
    // This key and the next four are in kPossessions, so damage to one of them fails the load.
    Key("EST_WheelTicket", user.EST_WheelTicket);
    Key("EST_currentToken", user.EST_currentToken);
    Key("EST_totalToken", user.EST_totalToken);
    Key("EST_coin", user.EST_coin);
    Key("EST_spinMachineLevel", user.EST_spinMachineLevel);
    Key("EST_activeTokenBoost", user.EST_activeTokenBoost);
    Key("EST_dailyQuestResetTime", user.EST_dailyQuestResetTime);
    Key("EST_afkStartTime", user.EST_afkStartTime);
    Key("EST_afkRewardStored", user.EST_afkRewardStored);
    // Without "EST_" in its key, this is loaded only by a full read.
    LoadKey("eventItems", user.eventItems);
}

}  // namespace Orvale
