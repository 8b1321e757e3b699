#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "services/analytics/tracking_records.h"
#include "terms/mission_type.h"

namespace Orvale {

struct QZ2TutorialConfig;
enum class TradeFeature : int;
enum class VirtualCurrency : int;

// The events that the analytics service is told. They carry their main values, not yet all that is common.
class AppsflyerEventTracking {
public:
    static std::string MissionTypeText(MissionType type);  // "MAIN"; empty for a type that is not reported

    // ---- Battles: give BattleReport::Collect()
    static void TrackEventMissionStart(const BattleReport& battle);
    static void TrackEventMissionComplete(const BattleReport& battle);
    static void TrackEventMissionFail(const BattleReport& battle);
    static void TrackEventMissionAbandon(const BattleReport& battle);
    static void TrackEventBossStart(const BattleReport& battle);
    static void TrackEventBossEnd(const BattleReport& battle);
    static void TrackEventBossAbandon(const BattleReport& battle);
    static void TrackStuckZombie(int mission, const BattleReport& battle,
                                 const ZombieStuckInfoTracking& stuck);

    // ---- Loads
    static void TrackEventLoadingStart();
    static void TrackEventLoadingEnd(int mission, MissionType type, std::string_view endType,
                                     std::string_view state);
    static void TrackEventLoadingEnd(int mission, std::string_view type, std::string_view endType,
                                     std::string_view state);
    static void TrackEventFirstLoadingTime(double seconds);
    // Whether the table of graphics chips has this one, and how the device was rated.
    static void TrackGPURanking(bool isListed, std::string_view chip, std::string_view performance);

    static void TrackEventDownloadStart(int mission, std::string_view feature);
    static void TrackEventDownloadEnd(int mission, std::string_view feature, std::string_view size);

    // ---- The world map and the mission card; -1 is no mission
    static void TrackEventLobbyInteract(std::string_view action, int mission,
                                        std::string_view subAction = {});

    // ---- Money: after the change, with a positive amount
    static void TrackEventEarnVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                              TradeFeature reason, std::string_view itemId);
    static void TrackEventSpendVirtualCurrency(VirtualCurrency currency, std::int64_t amount,
                                               TradeFeature reason, std::string_view itemId,
                                               int contentIdLevel);
    static void TrackEventPressBuyGoldWhenShopGun(std::string_view gun);

    // ---- Ads
    static void TrackEventAdsStart(std::string_view placement, std::string_view network, std::string_view unit,
                                   double revenue);
    static void TrackEventAdsComplete(std::string_view placement, std::string_view network, std::string_view unit,
                                      double revenue);

    // ---- Guns and skins
    static void TrackEventBuyGun(std::string_view gun, std::int64_t price, bool isCash,
                                 std::string_view source, std::string_view pack);
    static void TrackEventSkinCollection(int id, std::string_view skins, float bonus, float totalBonus,
                                         int activated);

    // ---- The player
    static void TrackEventRatingGame(int mission, int stars, int times);
    static void TrackEventSessionResult(int sessions, float seconds);
    static void TrackEventNotAllowNotification(std::string_view localTime, int mission, int sessionsToday,
                                               int session);
    static void TrackEventLoginRewards(int loginDay, std::string_view reward, int value);
    static void TrackEventFinishQuickTutorial(std::string_view feature, int step);
    static void TrackEventFinishMainTutorial(int step, std::optional<float> seconds = {},
                                             std::string_view description = {});
    static void TrackEventFinishMainTutorial(const QZ2TutorialConfig& step);
};

}  // namespace Orvale
