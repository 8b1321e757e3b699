#include "liveops/lucky_wheel/elo_lucky_wheel_controller.h"

#include "core/is_one_of.h"
#include "core/random_generator.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "services/analytics/appsflyer_event_tracking.h"

namespace Orvale {

using Events = EventLiveOpsController;

namespace {

const ELOConfigLuckyWheel& WheelTables() { return *Events::CurrentConfig<ELOConfigLuckyWheel>(); }
EventLiveOpsLuckyWheelData& WheelProgress() { return *Events::CurrentProgress<EventLiveOpsLuckyWheelData>(); }

float WeightOf(const ConfigELOLuckyWheelDetailRecord& row) {
    return WheelTables().ConfigELOLuckyWheelRate->GetInitRate(row.Rarity);
}

// Doesn't give the player his prize, in spite of the name, but saves that he has won it. He gets it from
// OwedPrizes.
void GetLuckyWheelReward(const ConfigELOLuckyWheelDetailRecord& reward) {
    AppsflyerEventTracking::TrackGetRewardEventSpin(reward);
    WheelProgress().ListIDCollected.push_back(reward.ID);
    Events::Save();
}

}  // namespace

Prize ELOLuckyWheelController::PrizeOf(const Row& row) {
    return EventPrize::Of(row.Type, row.Val, row.Amount, EventPrize::kLuckyWheel,
                          WheelProgress().MaxBattleCompleted);
}

bool ELOLuckyWheelController::IsWon(const Row& row) {
    return IsOneOf(row.ID, WheelProgress().ListIDCollected);
}

std::vector<const ConfigELOLuckyWheelDetailRecord*> ELOLuckyWheelController::AvailableRewards() {
    const auto& rows = WheelTables().ConfigELOLuckyWheelDetail->records;
    std::vector<const Row*> available(rows.begin(), rows.end());
    std::erase_if(available, [](const Row* row) { return IsWon(*row); });
    return available;
}

std::array<float, 5> ELOLuckyWheelController::Odds() {
    std::array<float, 5> odds{};
    float total = 0;
    for (const Row* row : AvailableRewards()) {
        odds[engine::Index(row->Rarity)] += WeightOf(*row);
        total += WeightOf(*row);
    }
    for (float& percent : odds) percent *= total > 0 ? 100 / total : 0;
    return odds;
}

// ---- A spin

std::optional<int> ELOLuckyWheelController::PriceOfSpin() {
    const auto spinsSoFar = static_cast<int>(WheelProgress().ListIDCollected.size());
    // The ids of the prices are the numbers of earlier spins: 0 is the price of the first spin.
    const auto* const row = WheelTables().ConfigELOLuckyWheelPrice->GetConfigById(spinsSoFar);
    return row ? std::optional(row->Price) : std::nullopt;
}

const ConfigELOLuckyWheelDetailRecord& ELOLuckyWheelController::Draw() {
    const auto rows = AvailableRewards();
    std::vector<float> weights;
    for (const Row* row : rows) weights.push_back(WeightOf(*row));
    return *rows[RandomGenerator::Choose(weights)];
}

// Callers have to check PriceOfSpin before: without a price, nothing is left to win.
const ConfigELOLuckyWheelDetailRecord* ELOLuckyWheelController::PayAndDraw() {
    const Row* won = nullptr;
    Trade{.price = Price::Gold(PriceOfSpin().value()), .reason = TradeFeature::ELO_LuckyWheel}.Make([&] {
        won = &Draw();
        OwedPrizes::Add(PrizeOf(*won));
        GetLuckyWheelReward(*won);
    });
    return won;
}

}  // namespace Orvale
