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

// An operation for each event that the game reports. The events themselves, with all that they carry, are
// listed in tracked_event.cpp. Each heading below names the source file, `appsflyer_event_tracking_*.cpp`.
class AppsflyerEventTracking {
public:
    static std::string MissionTypeText(MissionType type);  // "MAIN"; empty for a type that is not reported

    // ---- battles: give BattleReport::Collect()
    static void TrackEventMissionStart(const BattleReport& battle);
    static void TrackEventMissionComplete(const BattleReport& battle);
    static void TrackEventMissionFail(const BattleReport& battle);
    static void TrackEventMissionAbandon(const BattleReport& battle);
    static void TrackEventBossStart(const BattleReport& battle);
    static void TrackEventBossEnd(const BattleReport& battle);
    static void TrackEventBossAbandon(const BattleReport& battle);
    static void TrackStuckZombie(int mission, const BattleReport& battle,
                                 const ZombieStuckInfoTracking& stuck);

    // Loads. Between the two the settings store keeps a note, so that the next run can report one that was
    // cut off.
    static void TrackEventLoadingStart();
    static void TrackEventLoadingEnd(int mission, MissionType type, std::string_view endType,
                                     std::string_view state);
    static void TrackEventLoadingEnd(int mission, std::string_view type, std::string_view endType,
                                     std::string_view state);
    static void ForgetLoadingStart();  // the one of this run has ended, and nobody is told
    static constexpr const char* kLoadingNote = "start_loading_info";
    static void TrackEventFirstLoadingTime(double seconds);
    // Whether the table of graphics chips has this one, and how the device was rated.
    static void TrackGPURanking(bool isListed, std::string_view chip, std::string_view performance);

    static void TrackEventDownloadStart(int mission, std::string_view feature);
    static void TrackEventDownloadEnd(int mission, std::string_view feature, std::string_view size);

    // ---- money: after the change, with a positive amount
    static void TrackEventEarnVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                              TradeFeature reason, std::string_view itemId);
    static void TrackEventSpendVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                               TradeFeature reason, std::string_view itemId,
                                               int contentIdLevel);
    static void TrackEventPurchaseBankSucceed_QZ2(std::string_view product, std::string_view price,
                                                  std::string_view currency);
    static void TrackEventPurchaseBankFail_QZ2(std::string_view product, std::string_view price,
                                               std::string_view currency, std::string_view reason);
    static void TrackEventFirstPurchase(std::string_view price, std::string_view currency,
                                        std::string_view product, bool hasSucceeded, std::string_view reason);
    static void TrackEventPurchaseFail(std::string_view price, std::string_view currency,
                                       std::string_view product, std::string_view reason);
    // In cents for one that is sold for real money.
    static void TrackEventBuyGun(std::string_view gun, float price, PriceType type, std::string_view source,
                                 std::string_view pack, bool isOnSale = false);
    static void TrackEventPressBuyGoldWhenShopGun(std::string_view gun);
    static void TrackEventShopOpen();
    static void TrackEventTimeInShop(float seconds);
    static void TrackActionLobbyOffer(std::string_view sku, float price, std::string_view action);
    static void TrackEventAdsStart(std::string_view placement, std::string_view network,
                                   std::string_view unit, double revenue);
    static void TrackEventAdsComplete(std::string_view placement, std::string_view network,
                                      std::string_view unit, double revenue);
    static void TrackEventWatchVideoAds(std::string_view location);

    // ---- events: passes, the short-time event, the live-ops events, and what is claimed
    static void TrackEventEnterPass(EventID pass, int season);
    static void TrackEventEndPass(EventID pass, int season, int tier);
    static void TrackEnterEventShortTime(const ConfigEventShortTimeFirstRecord& event);
    static void TrackGetRewardsEventShortTime(const ConfigEventShortTimeFirstRecord& event, int milestone,
                                              const GunInfoTracking& guns);
    static void TrackEnterEventSpin();
    static void TrackGetRewardEventSpin(const ConfigELOLuckyWheelDetailRecord& slot);
    static void TrackEnterEventSUP(std::string_view form);
    static void TrackGetRewardEventSUP(const ConfigELOStepUpPurchaseItemsRecord& item, std::string_view form);
    static void TrackEnterEventWheelOfFortune();
    static void TrackGetSpinF2Reward(int spins, std::string_view type, std::string_view rarity, int times,
                                     int amount);
    static void TrackSpinF2Quest(int type, int step, int objective);
    static void TrackEnterEventGachaBox();
    static void TrackGetGachaBoxReward(int opened, Rarity rarity, ItemType type, int amount,
                                       std::string_view name, int cost, int level);
    static void TrackEnterEventExchangeSpin();
    static void TrackClaimMilestoneEventExchangeSpin(int milestone, int spins);
    // `rewards` is a list of objects.
    static void TrackSpinRewardEventExchangeSpin(int times, const engine::Value& rewards);
    static void TrackExchangeRewardEventExchangeSpin(int slot, int times, ItemType type, int amount,
                                                     int cost);
    static void TrackEventSkinCollection(const SkinCollectionTracking& collection);
    static void TrackEventLoginRewards(int loginDay, std::string_view reward, int value);

    // ---- player: lessons, the map, and the player himself
    static void TrackEventFinishMainTutorial(int step, std::optional<float> seconds = {},
                                             std::string_view description = {});
    static void TrackEventFinishMainTutorial(const QZ2TutorialConfig& step);
    static void TrackEventFinishQuickTutorial(std::string_view feature, int step);

    // A tap on the map's element of this name, or with a sub-action ("BUY", "UPGRADE", "GACHA", "IAP",
    // "FIRE", "CHANGE_GUN") what he does on the screen behind "Battle", "Shop" or "Payment". From then on
    // only that screen is reported, until the map is back. -1 is no mission.
    static void TrackEventLobbyInteract(std::string_view element, int mission,
                                        std::string_view subAction = {});
    static void EndSubActions();

    static void TrackEventRatingGame(int mission, int stars, int times);
    static void TrackEventSessionResult(int sessions, float seconds);
    static void TrackEventNotAllowNotification(std::string_view localTime, int mission, int sessionsToday,
                                               int session);
};

}  // namespace Orvale
