#pragma once

#include <optional>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/data/date_time.h"

namespace Orvale {

struct DailyBonusConfig;

// Gives the player a gift on each day on which he plays. The server's date counts. A missed day skips no
// gift: the player gets the next one of the list when he comes back. This class also notices when a new day
// begins while the player is on the map. docs/quests.md describes the rules.
//
// Here a day is a number: how many days it lies after the beginning of 2011. A gift index is a place in the
// list of gifts, from 1. After the last gift, the list begins again.
class DailyBonusManager : public SingletonMono<DailyBonusManager> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kDaysOfPage = 14;
    static constexpr int kCashGift = 0, kGoldGift = 1;  // DailyBonusConfig::type; other types give nothing

    int Today() const;      // -1 until the server has told the date
    bool HasBonus() const;  // whether today's gift is unclaimed
    static bool IsUnlocked();
    void Reset();  // only code in src/unused calls this function; it keeps realDateTime

    // Creates new quests, and resets what is counted per day. Only the first call for a day does anything.
    static void BeginDay(int day);

    // ---- The list of gifts
    static int GiftIndexOf(int day);
    static std::vector<const DailyBonusConfig*> PageOf(int giftIndex);  // all gifts on the same calendar page
    static void NoteShown(int giftIndex);  // saves that the player has seen this gift as the gift of a day
    // A gift of cash is never smaller than the reward of the highest mission that the player had won when the
    // day began. Later wins don't count, so that the amount stays the same all day.
    static int AmountOf(const DailyBonusConfig& gift);

    // ---- The player gets the gift of a day at most twice: once for free, and once for watching an ad.
    struct Payment {
        const DailyBonusConfig* gift = nullptr;
        int times = 0;  // how often the player gets the gift now; 0 if he has already had it
        int Amount() const { return gift ? AmountOf(*gift) * times : 0; }
    };
    static Payment Claim(int day, bool hasWatchedAd);
    static bool CanReclaim(int day);  // whether the gift is claimed but not doubled yet
    static void GiveGift(const DailyBonusConfig& gift, int times);  // only adds the money; for Claim

    engine::DateTime realDateTime;  // the server's date; empty until the server has told it
    // The game sets the next three values, but no longer uses them.
    int timegetservertime = 0;    // when the server told the date, in seconds since the game started
    int dayGetRealTime = -1;      // the number of the day that the server has told
    bool isConnectingSV = false;  // whether the server has told the date

private:
    void OnFrame() override;
    void WarnOfMidnightOffline();  // tells the player once why there is no gift without the server

    float timeCheckNewDay = 0;                // when OnFrame last looked for a new day
    std::optional<engine::DateTime> oldDate;  // the device's date at the last look
    bool ShowWarningInternet = false;         // whether WarnOfMidnightOffline has shown its message
};

}  // namespace Orvale
