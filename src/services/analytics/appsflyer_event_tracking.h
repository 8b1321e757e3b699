#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "services/analytics/tracked_event.h"
#include "services/analytics/tracking_records.h"
#include "terms/mission_type.h"

namespace engine {
class Value;
}

namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord;
struct ConfigELOStepUpPurchaseItemsRecord;
struct ConfigEventShortTimeFirstRecord;
struct QZ2TutorialConfig;
enum class ItemType : int;
enum class PriceType : int;
enum class Rarity : int;
enum class TradeFeature : int;
enum class VirtualCurrency : int;
enum class EventID : int;

// The events that the game reports to analytics. Each function sends one of them. The list in
// tracked_event.cpp tells which values an event has. The first word of each heading below names the source
// file: the functions under "battles" are in appsflyer_event_tracking_battles.cpp.
class AppsflyerEventTracking {
public:
    // The name of a battle's type in events, such as "MAIN". Empty for types that are not reported.
    static std::string MissionTypeText(MissionType type);

    // ---- battles. The argument is BattleReport::Collect().
    static void TrackEventMissionStart(const BattleReport& battle);
    static void TrackEventMissionComplete(const BattleReport& battle);
    static void TrackEventMissionFail(const BattleReport& battle);
    static void TrackEventMissionAbandon(const BattleReport& battle);
    // "Boss" events are about raids.
    static void TrackEventBossStart(const BattleReport& battle);
    static void TrackEventBossEnd(const BattleReport& battle);
    static void TrackEventBossAbandon(const BattleReport& battle);
    // An enemy can't move on. `mission` is the battle that runs.
    static void TrackStuckZombie(int mission, const BattleReport& battle,
                                 const ZombieStuckInfoTracking& stuck);

    // Loads before and after a battle. From the start of a load until its end, the settings store contains a
    // note about it. If the game closes in between, the next run finds the note and reports that the load has
    // failed. `endType` is "START BATTLE" or "END BATTLE", and `state` is "SUCCESS" or "FAIL".
    static void TrackEventLoadingStart();
    static void TrackEventLoadingEnd(int mission, MissionType type, std::string_view endType,
                                     std::string_view state);
    // The same for a load of an earlier run. The note contains the type as a text.
    static void TrackEventLoadingEnd(int mission, std::string_view type, std::string_view endType,
                                     std::string_view state);
    static void ForgetLoadingStart();  // ends a load of this run without an event
    static constexpr const char* kLoadingNote = "start_loading_info";  // the note's key
    static void TrackEventFirstLoadingTime(double seconds);            // from the logos to the map
    // `isListed`: the game's table of graphics chips contains this chip. `performance` is the rating of the
    // device.
    static void TrackGPURanking(bool isListed, std::string_view chip, std::string_view performance);

    // `feature` is "MISSION" or "TOWER" for the content of a battle. "CARD" and "RAID" stand for the content
    // behind a button of the map, and have no mission. `size` is a text such as "1.25MB".
    static void TrackEventDownloadStart(int mission, std::string_view feature);
    static void TrackEventDownloadEnd(int mission, std::string_view feature, std::string_view size);

    // ---- money. Amounts are positive. These functions are called after the player's money has changed.
    // `itemId` is what the player has bought, or what has brought him the money. `contentIdLevel` is the
    // level of the bought item.
    static void TrackEventEarnVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                              TradeFeature reason, std::string_view itemId);
    static void TrackEventSpendVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                               TradeFeature reason, std::string_view itemId,
                                               int contentIdLevel);
    // The next four events are about real money. PurchaseBankFail means that the platform's store has refused
    // the purchase. PurchaseFail reports every failure, and FirstPurchase the player's first try.
    static void TrackEventPurchaseBankSucceed_QZ2(std::string_view product, std::string_view price,
                                                  std::string_view currency);
    static void TrackEventPurchaseBankFail_QZ2(std::string_view product, std::string_view price,
                                               std::string_view currency, std::string_view reason);
    static void TrackEventFirstPurchase(std::string_view price, std::string_view currency,
                                        std::string_view product, bool hasSucceeded, std::string_view reason);
    static void TrackEventPurchaseFail(std::string_view price, std::string_view currency,
                                       std::string_view product, std::string_view reason);
    // `price` is in cents if the gun is sold for real money. `source` is the screen where the player has
    // bought the gun, and `pack` the offer that contained the gun, or "None". No caller sets `isOnSale`.
    static void TrackEventBuyGun(std::string_view gun, float price, PriceType type, std::string_view source,
                                 std::string_view pack, bool isOnSale = false);
    // Never sent at the moment; see TrackingManager.
    static void TrackEventPressBuyGoldWhenShopGun(std::string_view gun);
    static void TrackEventShopOpen();                 // no code in use calls this
    static void TrackEventTimeInShop(float seconds);  // no code in use calls this
    // For an offer that pops up on the map. `sku` is its id in the platform's store, `price` is in US dollars
    // or gold, and `action` is "CLICK" or "CLOSE".
    static void TrackActionLobbyOffer(std::string_view sku, float price, std::string_view action);
    // Start: an ad has appeared. Complete: the player has earned the reward of an ad, or has closed an ad
    // that has no reward. `revenue` is in US dollars.
    static void TrackEventAdsStart(std::string_view placement, std::string_view network,
                                   std::string_view unit, double revenue);
    static void TrackEventAdsComplete(std::string_view placement, std::string_view network,
                                      std::string_view unit, double revenue);
    static void TrackEventWatchVideoAds(std::string_view location);  // no code in use calls this

    // ---- events: passes, the short-time event (the Outbreak), the other live events, and rewards.
    // The live events have short names here: SUP is the step-up event, Spin the lucky wheel, and Spin F2 the
    // wheel of fortune. On the wheel of the event ExchangeSpin, the player wins crystals, and buys rewards
    // with them.
    static void TrackEventEnterPass(EventID pass, int season);
    // A season of the pass has ended. `tier` is the tier that the player has reached in it.
    static void TrackEventEndPass(EventID pass, int season, int tier);
    static void TrackEnterEventShortTime(const ConfigEventShortTimeFirstRecord& event);
    // `milestone` is the number of milestones whose rewards the player has collected.
    static void TrackGetRewardsEventShortTime(const ConfigEventShortTimeFirstRecord& event, int milestone,
                                              const GunInfoTracking& guns);
    static void TrackEnterEventSpin();
    static void TrackGetRewardEventSpin(const ConfigELOLuckyWheelDetailRecord& slot);
    // `form` is the variant of the step-up event that runs.
    static void TrackEnterEventSUP(std::string_view form);
    static void TrackGetRewardEventSUP(const ConfigELOStepUpPurchaseItemsRecord& item, std::string_view form);
    static void TrackEnterEventWheelOfFortune();
    // `spins` counts all spins of the player, and `times` those that have brought him this reward.
    static void TrackGetSpinF2Reward(int spins, std::string_view type, std::string_view rarity, int times,
                                     int amount);
    // `type` is a DailyQuestType, `step` is how often the player has claimed this quest, and `objective` is
    // what this claim has required.
    static void TrackSpinF2Quest(int type, int step, int objective);
    static void TrackEnterEventGachaBox();
    // Sent for each reward when the player buys ten boxes at once. `opened` counts all boxes that he has
    // bought in this way, `cost` is the price of all ten, and `level` the level of the boxes.
    static void TrackGetGachaBoxReward(int opened, Rarity rarity, ItemType type, int amount,
                                       std::string_view name, int cost, int level);
    static void TrackEnterEventExchangeSpin();
    static void TrackClaimMilestoneEventExchangeSpin(int milestone, int spins);  // `spins` it has required
    // `times` is how many spins the player has made at once, 1 or 10. `rewards` is a JSON list with an object
    // for each reward.
    static void TrackSpinRewardEventExchangeSpin(int times, const engine::Value& rewards);
    // The player has bought the reward `slot` for crystals, `times` times at once. `amount` and `cost` are
    // the totals.
    static void TrackExchangeRewardEventExchangeSpin(int slot, int times, ItemType type, int amount,
                                                     int cost);
    static void TrackEventSkinCollection(const SkinCollectionTracking& collection);
    // `reward` is "CASH" or "GOLD", and `value` the amount.
    static void TrackEventLoginRewards(int loginDay, std::string_view reward, int value);

    // ---- player: tutorials, the map, and the player himself

    // The main tutorial has 19 steps. `seconds` tells when the step ended, in seconds since the start of the
    // game; without it, the step has just ended. If `description` is empty, the event gets the step's usual
    // one.
    static void TrackEventFinishMainTutorial(int step, std::optional<float> seconds = {},
                                             std::string_view description = {});
    // Reports a step of the tutorial's table, if it is one of the 19 steps.
    static void TrackEventFinishMainTutorial(const QZ2TutorialConfig& step);
    // A step of the introduction of a new feature.
    static void TrackEventFinishQuickTutorial(std::string_view feature, int step);

    // Without `subAction`: the player has tapped a button of the map. `element` is the button's name.
    // With `subAction` ("BUY", "UPGRADE", "GACHA", "IAP", "FIRE" or "CHANGE_GUN"): he has done this on the
    // screen behind the button "Battle", "Shop" or "Payment". After a tap on one of these three buttons, only
    // actions on its screen are reported, until EndSubActions. `mission` is the selected mission, or -1.
    static void TrackEventLobbyInteract(std::string_view element, int mission,
                                        std::string_view subAction = {});
    static int LobbyMission();    // `mission` for actions on these three screens; -1 stands for mission 1
    static void EndSubActions();  // the player is back on the map

    // `mission` is the last battle that the player has finished. `times` is how often the game has asked for
    // a rating, including this time.
    static void TrackEventRatingGame(int mission, int stars, int times);
    // `sessions` counts all sessions of the player. `seconds` is the length of this session.
    static void TrackEventSessionResult(int sessions, float seconds);
    // The player has refused notifications. `mission` is the highest mission that he can choose, and
    // `session` the number of this session; the first session has 0.
    static void TrackEventNotAllowNotification(std::string_view localTime, int mission, int sessionsToday,
                                               int session);
};

}  // namespace Orvale
