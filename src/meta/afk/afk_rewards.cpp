#include "meta/afk/afk_rewards.h"

#include <algorithm>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "game/d_system.h"
#include "game/helpers/limit_end.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/spinner/lucky_spinner_manager.h"

namespace Orvale {

namespace {

constexpr int kAfkSecondsOfMinute = 60;

// False while the server hasn't told the time, before the first start, and if the start lies in the future.
bool IsAfkClockRunning() {
    const auto& clock = ServerConfigManager::instance();
    const std::int64_t start = DSystem::instance()->userData->AFKStartTime();
    return clock->HaveServerTime && start != 0 && start <= clock->lServerTime();
}

// Calls `visit` for each row of the table, with the seconds that count for its reward and the seconds that
// one such reward takes.
//
// The time since the last claim counts for all rewards. In addition, each kind of reward has a leftover: the
// time that was too short for another reward at the last claim. A kind without a stored leftover gets the
// leftover of the row above. This can only happen after an update has added a kind, because a claim stores
// leftovers for all kinds or for none.
template <class Visit>
void ForEachAfkRow(Visit visit) {
    const auto& leftovers = DSystem::instance()->userData->AFKRewardStored();
    const std::int64_t elapsed = AFKRewards::ElapsedSeconds();
    int leftover = 0;
    for (const AFKRewardRecord* row : ConfigManager::instance()->configAFKRewards()->records) {
        const int kind = static_cast<int>(row->RewardType);
        if (leftovers.contains(kind)) leftover = leftovers.at(kind);
        visit(*row, elapsed + leftover, row->Mins * kAfkSecondsOfMinute);
    }
}

// Gives the player the cards of a box, without showing them. Opening::Show does that later.
AFKRewards::Opening OpenAfkPrize(const Prize& prize) {
    const BoxItemData box = OwedPrizes::BoxOf(prize);
    BoxGachaManager& boxes = *BoxGachaManager::Instance();
    boxes.curBoxData = box;
    boxes.StartGacha();
    return {box, boxes.totalCardGacha, boxes.prev_GachaLevel, boxes.prev_CurrentEXP};
}

}  // namespace

// The popup shows the opening that BoxGachaManager has noted last, which may be that of another box by now.
// So this function first notes its own opening again.
void AFKRewards::Opening::Show() const {
    BoxGachaManager& boxes = *BoxGachaManager::Instance();
    boxes.openedBox = box;
    boxes.totalCardGacha = cards;
    boxes.prev_GachaLevel = levelBefore;
    boxes.prev_CurrentEXP = experienceBefore;
    boxes.OnShowBoxGachaPopUp(box, PopUpGachaBoxUIAction::ShowCardImmediately);
}

void AFKRewards::StartClock() {
    const auto& clock = ServerConfigManager::instance();
    auto& user = *DSystem::instance()->userData;
    if (!clock->HaveServerTime) return;
    std::int64_t start = user.AFKStartTime();
    const bool isNew = start == 0;
    // LimitStart is true for a start in the future, which was saved while a clock was wrong.
    if (isNew || LimitStart(start, clock->lServerTime())) user.SetAFKStartTime(clock->lServerTime());
}

int AFKRewards::ElapsedSeconds() {
    if (!IsAfkClockRunning()) return 0;
    const std::int64_t ticks =
        ServerConfigManager::instance()->lServerTime() - DSystem::instance()->userData->AFKStartTime();
    return static_cast<int>(
        std::min<std::int64_t>(ticks / engine::TimeSpan::kSecond, std::numeric_limits<int>::max()));
}

std::vector<GameItem> AFKRewards::GetCurrentRewards() {
    std::vector<GameItem> rewards;
    if (!IsAfkClockRunning()) return rewards;
    ForEachAfkRow([&](const AFKRewardRecord& row, std::int64_t seconds, int period) {
        const int counted = static_cast<int>(std::min<std::int64_t>(seconds, MAX_SECONDS_REWARD));
        if (period > 0 && counted >= period)
            rewards.push_back({row.RewardType, row.Amount * (counted / period)});
    });
    return rewards;
}

AFKRewards::Receipt AFKRewards::Claim() {
    Receipt receipt;
    Trade{.allowed = IsAfkClockRunning}.Make([&] {
        const std::vector<GameItem> rewards = GetCurrentRewards();
        ResetTime();
        receipt = GiveRewards(rewards);
    });
    return receipt;
}

AFKRewards::Receipt AFKRewards::GiveRewards(const std::vector<GameItem>& rewards) {
    constexpr TradeFeature kSource = TradeFeature::AFKReward;
    DSystem& game = *DSystem::instance();
    Receipt receipt;
    for (const auto& [type, amount] : rewards) {
        // These rewards have the same types as the slots of the spinner, so its conversion can be used. The
        // number of the slot is only for analytics. ToPrize returns Nothing for tickets and coins, so they
        // are added below.
        const Prize prize = SlotPrize{type, amount}.ToPrize(/*slot=*/0);
        if (prize.kind == Prize::Kind::Cash) {
            game.AddGameMoney(amount, kSource);
            receipt.cash += amount;
        } else if (prize.kind == Prize::Kind::Gold) {
            game.AddPayMoney(amount, kSource);
            receipt.gold += amount;
        } else if (prize.kind != Prize::Kind::Nothing) {
            receipt.openings.push_back(OpenAfkPrize(prize));
        } else if (type == SpinnerRewardType::WheelTicket) {
            game.AddWheelTicket(amount, /*hidesNumber=*/false, kSource);
        } else if (type == SpinnerRewardType::EST_Coin) {
            game.AddESTCoin(amount, /*hidesNumber=*/false, kSource);
        }
    }
    return receipt;
}

// Starts the clock anew, and stores the leftovers (see ForEachAfkRow) for the next claim. After a day or
// more, no leftovers are stored, because rewards pile up for a day at most.
void AFKRewards::ResetTime() {
    auto& user = *DSystem::instance()->userData;
    auto leftovers = user.AFKRewardStored();
    if (ElapsedSeconds() >= MAX_SECONDS_REWARD)
        leftovers.clear();
    else
        ForEachAfkRow([&](const AFKRewardRecord& row, std::int64_t seconds, int period) {
            leftovers[static_cast<int>(row.RewardType)] =
                static_cast<int>(period > 0 ? seconds % period : seconds);
        });
    user.SetAFKRewardStored(std::move(leftovers));
    user.SetAFKStartTime(ServerConfigManager::instance()->lServerTime());
}

}  // namespace Orvale
