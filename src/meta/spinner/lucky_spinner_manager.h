#pragma once

#include <vector>

#include "core/singleton_behaviour.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/refilling_stock.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// The prize in a slot of the spinner, or of the wheel in the short-time event (the Outbreak).
struct SlotPrize {
    static SlotPrize OfRow(int id);     // reads the prize from the row `id` of ConfigLuckySpinnerReward
    static int RoundNumber(int value);  // rounds down: 155 to 150, and 1234 to 1200
    Prize ToPrize(int slot) const;      // `slot` is only for analytics

    SpinnerRewardType RewardType = SpinnerRewardType::Cash1;
    int RewardValue = 0;  // the amount of cash or gold, or the number of cards or boxes
};

// How many spins the player has, and at which slot each spin stops. Two tables decide this for each spin: one
// for free spins, and one for spins that are paid with an ad or a ticket. A row names two prizes. The player
// gets the first one, usually gold, until he has won kGoldPerDay gold on this day, and then the second one,
// which is cash.
class LuckySpinnerManager : public SingletonBehaviour<LuckySpinnerManager> {
    DESCRIBED(SingletonBehaviour)
public:
    enum class Payment { Free, Ticket, Ad };
    static constexpr int kGoldPerDay = 50;
    // The player begins with `cap` spins, and never has more. A used spin comes back after `minutes`, in the
    // Outbreak after `minutesInEvent`.
    static constexpr RefillingStock FreeSpins{
        .count = {"remain_free_spin", 2},
        .since = {{"last_time_recover_free_spin"}, StoredDate::Form::Json},
        .cap = 2,
        .minutes = 8 * 60,
        .minutesInEvent = 3 * 60};
    static constexpr RefillingStock AdsSpins{
        .count = {"remain_rewarded_ads_to_spin", 5},
        .since = {{"last_time_recover_ads_spin"}, StoredDate::Form::Json},
        .cap = 5,
        .minutes = 2 * 60,
        .minutesInEvent = 60};
    // The numbers of the next spins, which say which rows of the two tables are next. They begin with 1.
    static constexpr StoredInt SpinCountFree{"spin_count_free", 1};
    static constexpr StoredInt SpinCountRewardedAds{"spin_count_rewarded_ads", 1};  // also for tickets
    static constexpr StoredInt GoldToday{"gold_today"};  // how much gold the player has won on this day

    static int RemainFreeSpin();       // 0 in an Outbreak that has no free spins
    static int RemainSpinTicket();     // 0 in every Outbreak
    static int Left(Payment payment);  // how many spins the player can pay in this way
    static void UpdateFreeSpin() { FreeSpins.Refill(); }

    // Takes the payment, chooses the slot and adds its prize to OwedPrizes, all in one trade. The screen
    // hands the prize over when the wheel has stopped. Returns the slot, or no value if the player can't pay.
    // An ad that he has watched is always accepted.
    static std::optional<int> Spin(const std::vector<SlotPrize>& slots, Payment payment);

private:
    void Init() override;
    static int ChooseSlot(const std::vector<SlotPrize>& slots, Payment payment);
};

}  // namespace Orvale
