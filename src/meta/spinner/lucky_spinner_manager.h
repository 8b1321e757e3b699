#pragma once

#include <vector>

#include "core/singleton_behaviour.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/refilling_stock.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// What a slot of the spinner or of the event's wheel holds.
struct SlotPrize {
    static SlotPrize OfRow(int id);
    static int RoundNumber(int value);  // down to tens from 100 on, to hundreds from 1,000 on
    Prize ToPrize(int slot) const;

    SpinnerRewardType RewardType = SpinnerRewardType::Cash1;
    int RewardValue = 0;
};

// The player's spins, and where they stop. That follows a script, so that he wins gold early in the day and
// cash once he has had enough of it.
class LuckySpinnerManager : public SingletonBehaviour<LuckySpinnerManager> {
    DESCRIBED(SingletonBehaviour)
public:
    enum class Payment { Free, Ticket, Ad };
    static constexpr int kGoldPerDay = 50;
    static constexpr RefillingStock FreeSpins{{"remain_free_spin", 2},
                                              {{"last_time_recover_free_spin"}, StoredDate::Form::Json},
                                              2,
                                              8 * 60,
                                              3 * 60};
    static constexpr RefillingStock AdsSpins{{"remain_rewarded_ads_to_spin", 5},
                                             {{"last_time_recover_ads_spin"}, StoredDate::Form::Json},
                                             5,
                                             2 * 60,
                                             60};
    static constexpr StoredInt SpinCountFree{"spin_count_free", 1};
    static constexpr StoredInt SpinCountRewardedAds{"spin_count_rewarded_ads", 1};  // with those for tickets
    static constexpr StoredInt GoldToday{"gold_today"};

    static int RemainFreeSpin();  // none in an event without them
    static int RemainSpinTicket();
    static int Left(Payment payment);
    static void UpdateFreeSpin() { FreeSpins.Refill(); }

    // Pays, chooses the slot and owes its prize, in one step. Nothing when he can't pay; an ad that he has
    // watched always pays.
    static std::optional<int> Spin(const std::vector<SlotPrize>& slots, Payment payment);

private:
    void Init() override;
    static int ChooseSlot(const std::vector<SlotPrize>& slots, Payment payment);
};

}  // namespace Orvale
