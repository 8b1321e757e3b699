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

bool IsAfkClockRunning() {
    const auto& clock = ServerConfigManager::instance();
    const std::int64_t start = DSystem::instance()->userData->AFKStartTime();
    return clock->HaveServerTime && start != 0 && start <= clock->lServerTime();
}

// Visits each row with the seconds that count for it. A kind without a leftover takes that of the row before.
template <class Visit>
void ForEachAfkRow(Visit visit) {
    const auto& stored = DSystem::instance()->userData->AFKRewardStored();
    const std::int64_t elapsed = AFKRewards::ElapsedSeconds();
    int carry = 0;
    for (const AFKRewardRecord* row : ConfigManager::instance()->configAFKRewards()->records) {
        const int kind = static_cast<int>(row->RewardType);
        if (stored.contains(kind)) carry = stored.at(kind);
        visit(*row, elapsed + carry, row->Mins * kAfkSecondsOfMinute);
    }
}

AFKRewards::Opening OpenAfkPrize(const Prize& prize) {
    const BoxItemData box = OwedPrizes::BoxOf(prize);
    BoxGachaManager& boxes = *BoxGachaManager::Instance();
    boxes.curBoxData = box;
    boxes.StartGacha();
    return {box, boxes.totalCardGacha, boxes.prev_GachaLevel, boxes.prev_CurrentEXP};
}

}  // namespace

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
    if (start == 0 || LimitStart(start, clock->lServerTime())) user.SetAFKStartTime(clock->lServerTime());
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
        const Prize prize = SlotPrize{type, amount}.ToPrize(0);
        if (prize.kind == Prize::Kind::Cash) {
            game.AddGameMoney(amount, kSource);
            receipt.cash += amount;
        } else if (prize.kind == Prize::Kind::Gold) {
            game.AddPayMoney(amount, kSource);
            receipt.gold += amount;
        } else if (prize.kind != Prize::Kind::Nothing) {
            receipt.openings.push_back(OpenAfkPrize(prize));
        } else if (type == SpinnerRewardType::WheelTicket) {
            game.AddWheelTicket(amount, false, kSource);
        } else if (type == SpinnerRewardType::EST_Coin) {
            game.AddESTCoin(amount, false, kSource);
        }
    }
    return receipt;
}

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
