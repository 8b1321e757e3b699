#pragma once

#include <optional>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/data/date_time.h"

namespace Orvale {

struct DailyBonusConfig;

// The gift for each day on which the player comes, by the server's calendar. Missed days don't advance the
// cycle. It also watches for a new day while the map is idle. Days are numbers, counted from 2011.
class DailyBonusManager : public SingletonMono<DailyBonusManager> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kDaysOfPage = 14;
    static constexpr int kCashGift = 0, kGoldGift = 1;  // the types that pay

    int Today() const;  // -1 until the server has told
    bool HasBonus() const;
    static bool IsUnlocked();
    void Reset();

    // Once for each day whose gift is due: counts the missed days, and brings new quests.
    static void BeginDay(int day);

    // ---- The cycle, from gift 1
    static int GiftIndexOf(int day);
    static std::vector<const DailyBonusConfig*> PageOf(int giftIndex);
    static void NoteShown(int giftIndex);  // as the day's gift
    // Cash is at least what his highest mission paid as the day began, so it is the same all day.
    static int AmountOf(const DailyBonusConfig& gift);

    // ---- A day pays its gift at most twice: for the claim, and for an ad.
    struct Payment {
        const DailyBonusConfig* gift = nullptr;
        int times = 0;  // 0: nothing was due
        int Amount() const { return gift ? AmountOf(*gift) * times : 0; }
    };
    static Payment Claim(int day, bool hasWatchedAd);
    static bool CanReclaim(int day);  // claimed, and no ad yet
    static void GiveGift(const DailyBonusConfig& gift, int times);

    engine::DateTime realDateTime;  // what the server said
    int timegetservertime = 0;      // and when, in real seconds
    int dayGetRealTime = -1;
    bool isConnectingSV = false;

private:
    void OnFrame() override;
    void WarnOfMidnightOffline();

    float timeCheckNewDay = 0;
    std::optional<engine::DateTime> oldDate;
    bool ShowWarningInternet = false;
};

}  // namespace Orvale
