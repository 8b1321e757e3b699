#include "liveops/exchange_spin/elo_exchange_spin_controller.h"

#include <algorithm>
#include <tuple>

#include "core/is_one_of.h"
#include "core/random_generator.h"
#include "effects/text_change_eff.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "services/analytics/appsflyer_event_tracking.h"

namespace Orvale {

using Controller = ELOExchangeSpinController;
using Events = EventLiveOpsController;
using SpinData = EventLiveOpsExchangeSpinData;

namespace {

// Both tables have the same columns for prizes. Crystals belong to their event, so the prize has the event's
// name.
template <class Row>
Prize PrizeOfRow(const Row& row) {
    const bool isCrystal = row.Type == ItemType::ELO_CRYSTAL;
    return EventPrize::Of(row.Type, isCrystal ? Events::Instance->CurEventName : row.RewardID,
                          row.RewardAmount, EventPrize::kExchangeSpin);
}

template <class Row>
bool IsGunOrSkinOwned(const Row& row) {
    const DSystem& game = *DSystem::instance();
    if (row.Type == ItemType::WEAPON) return game.CheckHaveGun(game.GetGunID(row.RewardID));
    return row.Type == ItemType::WEAPON_SKIN && game.isOwnedGunSkin(row.RewardID);
}

int CountIn(const Controller::Counts& counts, int id) {
    const auto found = counts.find(id);
    return found == counts.end() ? 0 : found->second;
}

// The order in which draws are claimed, the lowest value first: skins, then boxes, cards and the rest. The
// best boxes and the rarest cards come first, and of the skins the one that was drawn last.
std::tuple<int, int, int> OrderOfDraw(int draw) {
    const Controller::Reward& reward = Controller::RewardOfDraw(draw);
    switch (reward.Type) {
        case ItemType::WEAPON_SKIN:
            return {0, -draw, draw};
        case ItemType::GACHABOX:
            return {1, -static_cast<int>(engine::ParseEnum<BoxType>(reward.RewardID)), draw};
        case ItemType::CARD:
            return {2, -static_cast<int>(engine::ParseEnum<CardRarity>(reward.RewardID)), draw};
        default:
            return {3, 0, draw};
    }
}

// Tells analytics what the player has won with this spin.
void TrackSpins(const SpinData& data) {
    engine::Value::List rewards;
    for (const auto& [draw, id] : data.LastSpinRewards) {
        const auto& reward = Controller::RewardOfDraw(draw);
        rewards.push_back(engine::Value::Members{
            {"spin_f3_reward_type", std::string(engine::ToText(reward.Type))},
            {"spin_f3_reward_amount", static_cast<std::int64_t>(Controller::PrizeOf(reward).amount)}});
    }
    AppsflyerEventTracking::TrackSpinRewardEventExchangeSpin(static_cast<int>(data.LastSpinRewards.size()),
                                                             engine::Value(std::move(rewards)));
}

}  // namespace

SpinData* ELOExchangeSpinController::Data() { return Events::CurrentProgress<SpinData>(); }
const ELOConfigExchangeSpin* ELOExchangeSpinController::Config() {
    return Events::CurrentConfig<ELOConfigExchangeSpin>();
}

void ELOExchangeSpinController::AddCrystal(const std::string& eventName, int count) {
    SpinData* const data = Events::Instance ? Events::Instance->ProgressOf<SpinData>(eventName) : nullptr;
    if (!data) return engine::log::Warning("Cannot find current exchange spin event");
    data->Crystal += count;
    TextChangeEff::Slots().eloExchangeSpinCrystal = count;  // a floating number shows the change
    DSystem::instance()->ELOExchangeSpinCrystalChange();    // tells the screens that show the crystals
    Events::Save();
}

Prize ELOExchangeSpinController::PrizeOf(const Reward& reward) { return PrizeOfRow(reward); }
Prize ELOExchangeSpinController::PrizeOf(const Offer& offer) { return PrizeOfRow(offer); }

// ---- Spins

bool ELOExchangeSpinController::IsRewardReceived(const Reward& reward, const Counts& counts) {
    const bool isLimited = reward.ReceiveTimes > 0;
    const bool isUsedUp = isLimited && CountIn(counts, reward.ID) >= reward.ReceiveTimes;
    return isUsedUp || IsGunOrSkinOwned(reward);
}

std::vector<Controller::Reward*> ELOExchangeSpinController::RewardPool() {
    auto pool = Config()->ConfigELOExchangeSpinRewards->records;
    std::erase_if(
        pool, [](const Reward* reward) { return IsRewardReceived(*reward, Data()->RewardReceivedCount); });
    return pool;
}

bool ELOExchangeSpinController::Spin(int times, int price) {
    const auto isReady = [] { return Data() && UnclaimedDraws().empty() && !RewardPool().empty(); };
    return Trade{.price = Price::Gold(price), .reason = TradeFeature::ELO_ExchangeSpin, .allowed = isReady}
        .Make([&] {
            SpinData& data = *Data();
            data.LastSpinRewards.clear();
            data.LastSpinPrizes.clear();
            data.LastSpinClaimedRewards.clear();
            for (int draw = 0; draw < times; ++draw) {
                const auto pool = RewardPool();
                if (pool.empty()) break;  // nothing is left to win, but the price stays the same
                std::vector<float> weights;
                for (const Reward* reward : pool) weights.push_back(reward->Rate);
                const Reward& drawn = *pool[RandomGenerator::Choose(weights)];
                ++data.RewardReceivedCount[drawn.ID];
                data.LastSpinRewards[draw] = drawn.ID;
                data.LastSpinPrizes[draw] = PrizeOf(drawn);
            }
            data.SpinCount += times;
            TrackSpins(data);
            Events::Save();
        });
}

const Controller::Reward& ELOExchangeSpinController::RewardOfDraw(int draw) {
    return *Config()->ConfigELOExchangeSpinRewards->GetConfigById(Data()->LastSpinRewards.at(draw));
}

std::vector<int> ELOExchangeSpinController::UnclaimedDraws() {
    std::vector<int> draws;
    if (!Data()) return draws;
    for (const auto& [draw, id] : Data()->LastSpinRewards)
        if (!IsOneOf(draw, Data()->LastSpinClaimedRewards)) draws.push_back(draw);
    std::ranges::sort(draws, {}, OrderOfDraw);
    return draws;
}

std::optional<Prize> ELOExchangeSpinController::ClaimDraw(int draw) {
    const auto& savedPrizes = Data()->LastSpinPrizes;  // empty in older saves
    const Prize prize = savedPrizes.contains(draw) ? savedPrizes.at(draw) : PrizeOf(RewardOfDraw(draw));
    auto& claimed = Data()->LastSpinClaimedRewards;
    const bool isClaimedNow = Trade{.allowed = [&] { return !IsOneOf(draw, claimed); }}.Make([&] {
        claimed.push_back(draw);
        Events::Save();
        OwedPrizes::Give(prize, /*from=*/std::nullopt);  // the screen shows won money by itself
    });
    return isClaimedNow ? std::optional(prize) : std::nullopt;
}

// ---- Buying things with crystals

bool ELOExchangeSpinController::IsSoldOut(const Offer& offer) {
    const bool isLimited = offer.ExchangeTimes > 0;
    const bool isUsedUp = isLimited && CountIn(Data()->RewardExchangeCount, offer.ID) >= offer.ExchangeTimes;
    return isUsedUp || IsGunOrSkinOwned(offer);
}

int ELOExchangeSpinController::MostExchanges(const Offer& offer) {
    if (IsSoldOut(offer)) return 0;
    // Guns, skins and boxes are presented on a screen of their own, and are bought one at a time.
    const bool isSingle = IsOneOf(offer.Type, {ItemType::WEAPON, ItemType::WEAPON_SKIN, ItemType::GACHABOX});
    int most = isSingle ? 1 : Data()->Crystal / std::max(offer.CrystalCost, 1);
    const bool isLimited = offer.ExchangeTimes > 0;
    if (isLimited)
        most = std::min(most, offer.ExchangeTimes - CountIn(Data()->RewardExchangeCount, offer.ID));
    return Data()->Crystal >= offer.CrystalCost ? most : 0;
}

bool ELOExchangeSpinController::Exchange(const Offer& offer, int times, engine::Vec3 from) {
    return Trade{.allowed = [&] { return times > 0 && times <= MostExchanges(offer); }}.Make([&] {
        const int cost = times * offer.CrystalCost;
        Prize prize = PrizeOf(offer);
        prize.amount *= times;
        Data()->RewardExchangeCount[offer.ID] += times;
        AppsflyerEventTracking::TrackExchangeRewardEventExchangeSpin(offer.ID, times, offer.Type,
                                                                     prize.amount, cost);
        AddCrystal(Events::Instance->CurEventName, -cost);
        OwedPrizes::Give(prize, from);
    });
}

// ---- Milestones

bool ELOExchangeSpinController::IsClaimed(const Milestone& milestone) {
    return IsOneOf(milestone.ID, Data()->ClaimedMilestones);
}

bool ELOExchangeSpinController::CanClaim(const Milestone& milestone) {
    return !IsClaimed(milestone) && Data()->SpinCount >= milestone.SpinRequire;
}

// Milestones only give crystals, so the value of the prize is always the event's name. AddCrystal, which Give
// calls for crystals, also saves the claimed milestone.
void ELOExchangeSpinController::ClaimMilestone(const Milestone& milestone) {
    Trade{.allowed = [&] { return CanClaim(milestone); }}.Make([&] {
        Data()->ClaimedMilestones.push_back(milestone.ID);
        AppsflyerEventTracking::TrackClaimMilestoneEventExchangeSpin(milestone.ID, milestone.SpinRequire);
        OwedPrizes::Give(EventPrize::Of(milestone.RewardType, Events::Instance->CurEventName,
                                        milestone.RewardAmount, EventPrize::kExchangeSpin),
                         /*from=*/std::nullopt);
    });
}

}  // namespace Orvale
