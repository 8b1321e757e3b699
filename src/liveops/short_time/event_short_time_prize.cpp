#include "liveops/short_time/event_short_time_prize.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "game/game_hub.h"
#include "game/helpers/float_extensions.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

namespace {

constexpr StoredKey kCashAtBegin{"cash_multiplier_begin_event", Space::Normal};

// `id` is the rarity of cards, or the id of a box. Other rewards need none.
Prize PrizeOf(EventShortTimeRewardType type, int id, int amount, float cashMultiplier) {
    using Type = EventShortTimeRewardType;
    Prize prize{.id = id,
                .amount = amount,
                .location = BoxEarnLocation::EVENTSHORTTIME,
                .reason = TradeFeature::EventShortTime};
    switch (type) {
        case Type::Cash:
            prize.kind = Prize::Kind::Cash;
            // Rounded to whole thousands
            prize.amount =
                engine::ToInt(FloatExtensions::RoundToK(cashMultiplier * static_cast<float>(amount)));
            break;
        case Type::Gold:
            prize.kind = Prize::Kind::Gold;
            break;
        case Type::Card:
            prize.kind = Prize::Kind::Cards;
            prize.amount = EventShortTimeController::GetMilestoneRewardMultipliedCardCount(amount);
            break;
        case Type::Box:
            prize.kind = Prize::Kind::Box;
            break;
        case Type::HijackTicket:
            prize.kind = Prize::Kind::HijackTicket;
            break;
        case Type::RaidBossTicket:
            prize.kind = Prize::Kind::RaidBossTicket;
            break;
        case Type::LuckySpinnerTicket:
            prize.kind = Prize::Kind::LuckySpinnerTicket;
            break;
    }
    return prize;
}

}  // namespace

Prize EventShortTimePrize::Of(const ConfigEventShortTimeMilestoneRecord& milestone) {
    return PrizeOf(milestone.RewardType, milestone.RewardID, milestone.Amount, CashMultiplierNow());
}

void EventShortTimePrize::PayMilestone(int index, engine::Vec3 from) {
    const auto& milestones = ConfigManager::instance()->ConfigEventShortTimeMilestone.Get()->records;
    Trade{}.Make([&] {
        EventShortTimeController::EventCollected.Set(index + 1);
        OwedPrizes::Give(Of(*milestones[static_cast<std::size_t>(index)]), from);
    });
}

std::vector<Prize> EventShortTimePrize::Of(const ConfigESTLeaderboardRecord& rank) {
    std::vector<Prize> prizes;
    const auto add = [&](EventShortTimeRewardType type, int id, int amount) {
        const bool isTicket = type > EventShortTimeRewardType::Box;  // the tickets are the last types
        if (amount > 0 && !isTicket) prizes.push_back(PrizeOf(type, id, amount, CashMultiplierBeginEvent()));
    };
    add(rank.RewardType1, rank.RewardID1, rank.AmountReward1);
    add(rank.RewardType2, rank.RewardID2, rank.AmountReward2);
    add(rank.RewardType3, rank.RewardID3, rank.AmountReward3);
    return prizes;
}

float EventShortTimePrize::CashMultiplierNow() {
    constexpr bool kAlsoInEvent = true;  // else the table would return its first row while he is in the event
    const int mission = GameHub::instance()->userData->highestMissionWonId;
    return ConfigManager::instance()
        ->ConfigShopBankCashProgression()
        ->GetConfigById(mission, kAlsoInEvent)
        ->Multiplier;
}

float EventShortTimePrize::CashMultiplierBeginEvent() {
    const engine::Value stored = kCashAtBegin.Read(Space::Normal);
    const float multiplier = stored.IsNull() ? 0 : static_cast<float>(stored.AsNumber());
    return multiplier > 0 ? multiplier : CashMultiplierNow();
}

void EventShortTimePrize::SetCashMultiplierBeginEvent(float multiplier) {
    kCashAtBegin.Write(multiplier, Space::Normal);
}

}  // namespace Orvale
