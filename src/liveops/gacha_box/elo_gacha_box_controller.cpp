#include "liveops/gacha_box/elo_gacha_box_controller.h"

#include <algorithm>
#include <numeric>

#include "core/is_one_of.h"
#include "core/list_extensions.h"
#include "core/random_generator.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/reward_received_manager.h"

namespace Orvale {

namespace {

using Reward = ELOGachaBoxController::Reward;
using Rewards = ELOGachaBoxController::Rewards;

constexpr float kDiscount = 0.9f;
constexpr StoredJson<Rewards> kCachedRewards{{{"elo_gacha_box_cached_rewards", Space::Normal}}};
engine::PerRun<bool> isCheatRate;
engine::PerRun<std::array<float, 5>> cheatRates;

bool IsSame(const Reward& a, const Reward& b) {
    return a.ID == b.ID && a.RewardType == b.RewardType && a.RewardID == b.RewardID &&
           a.RewardAmount == b.RewardAmount;
}

// One of them, however many are alike.
bool RemoveCache(const Reward& reward) {
    Rewards cached = ELOGachaBoxController::CachedRewards();
    const auto found =
        std::ranges::find_if(cached, [&](const Reward& other) { return IsSame(other, reward); });
    if (found == cached.end()) return false;
    cached.erase(found);
    kCachedRewards.Set(cached);
    return true;
}

bool IsLookReward(const Reward& reward) {
    return reward.RewardType == ItemType::WEAPON || reward.RewardType == ItemType::WEAPON_SKIN;
}

std::array<float, 5> RatesOn(int level) {
    const auto& row = *ELOGachaBoxController::config()->ConfigELOGachaBoxRate->GetConfigByLevel(level);
    return {row.RateCommon, row.RateUncommon, row.RateRare, row.RateLegendary, row.RateMythic};
}

}  // namespace

ELOGachaBoxController::~ELOGachaBoxController() = default;

const ELOConfigGachaBox* ELOGachaBoxController::config() {
    return EventLiveOpsController::CurrentConfig<ELOConfigGachaBox>();
}
EventLiveOpsGachaBoxData* ELOGachaBoxController::data() {
    return EventLiveOpsController::CurrentProgress<EventLiveOpsGachaBoxData>();
}

Prize ELOGachaBoxController::PrizeOf(const Reward& reward) {
    return EventPrize::Of(reward.RewardType, reward.RewardID, reward.RewardAmount, EventPrize::kGachaBox);
}

bool& ELOGachaBoxController::IsCheatRate() { return *isCheatRate; }
std::array<float, 5>& ELOGachaBoxController::CheatRateGachaBox() { return *cheatRates; }

// ---- Odds

int ELOGachaBoxController::GetBoxLevel() { return data()->Level; }

float ELOGachaBoxController::GetRarityRate(Rarity rarity, int level) {
    const auto rates = RatesOn(level);
    return rates[engine::Index(rarity)] / std::accumulate(rates.begin(), rates.end(), 0.0f) * 100;
}

float ELOGachaBoxController::GetItemRate(Rarity rarity) {
    const auto alike = config()->ConfigELOGachaBoxDetail->GetConfigByRarity(rarity).size();
    return GetRarityRate(rarity, GetBoxLevel()) / static_cast<float>(alike);
}

// ---- Opening

int ELOGachaBoxController::GetPrice(int boxes, float factor) {
    return static_cast<int>(static_cast<float>(boxes * price) * factor);
}

int ELOGachaBoxController::PriceToPay(int boxes) {
    return GetPrice(boxes, boxes < kManyBoxes ? 1 : kDiscount);
}

bool ELOGachaBoxController::Open(int boxes) {
    const auto isReady = [] { return config() && data() && CachedRewards().empty(); };
    return Trade{.price = Price::Gold(PriceToPay(boxes)),
                 .reason = TradeFeature::ELO_GachaBoxGunSkin,
                 .allowed = isReady}
        .Make([&] {
            RaiseLevel(boxes);
            Rewards drawn;
            while (std::ssize(drawn) < boxes) drawn.push_back(Draw(drawn));
            CurReward.reset();
            boxes == 1 ? TakeOne(drawn.front()) : TakeMany(drawn);
            EventLiveOpsController::Save();
        });
}

void ELOGachaBoxController::RaiseLevel(int boxes) {
    EventLiveOpsGachaBoxData& box = *data();
    const auto points = [&] {
        return config()->ConfigELOGachaBoxRate->GetConfigByLevel(box.Level)->LevelUpPoint;
    };
    box.LevelProgress += boxes;
    while (box.LevelProgress >= points()) {
        box.LevelProgress -= points();
        ++box.Level;
    }
}

Reward ELOGachaBoxController::Draw(const Rewards& others) {
    const Rarity rarity{RandomGenerator::Choose(RatesOn(GetBoxLevel()))};
    Reward drawn =
        *ListExtensions::RandomElement(config()->ConfigELOGachaBoxDetail->GetConfigByRarity(rarity));
    if (!IsLookReward(drawn)) return drawn;
    drawn.RewardID = GetRewardSkin(others);
    if (drawn.RewardID.empty()) {
        drawn.strRewardType = engine::ToText(ItemType::GOLD);
        drawn.RewardAmount = EventPrize::kGoldForOwnedSkin;
        drawn.ParseData();
    }
    return drawn;
}

// None for who has them all.
std::string ELOGachaBoxController::GetRewardSkin(const Rewards& others) {
    auto candidates = config()->ConfigELOGachaBoxRateSkin->records;
    std::erase_if(candidates, [&](const ConfigELOGachaBoxRateSkinRecord* skin) {
        return DSystem::instance()->isOwnedGunSkin(skin->picName) ||
               IsOneOf(skin->picName, others, &Reward::RewardID);
    });
    if (candidates.empty()) return {};
    std::vector<float> weights;
    for (const auto* skin : candidates) weights.push_back(skin->Rate);
    return candidates[RandomGenerator::Choose(weights)]->picName;
}

// A look is his at once: the screen offers to wear it.
void ELOGachaBoxController::TakeOne(const Reward& reward) {
    CurReward = reward;
    if (!IsLookReward(reward)) return OwedPrizes::Add(PrizeOf(reward));
    if (reward.RewardType == ItemType::WEAPON)
        return DSystem::instance()->UnlockGunByEvent(reward.RewardID, 0);
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(reward.RewardID);
    if (!DSystem::instance()->isOwnedGunSkin(reward.RewardID))
        DSystem::instance()->UnlockGunSkinOnly(gun, skin, false);
}

void ELOGachaBoxController::TakeMany(const Rewards& rewards) {
    kCachedRewards.Set(rewards);
    for (const Reward& reward : rewards)
        AppsflyerEventTracking::TrackGetGachaBoxReward(
            ++data()->CountOpenBox, reward.Rarity, reward.RewardType, reward.RewardAmount, reward.RewardID,
            PriceToPay(static_cast<int>(rewards.size())), data()->Level);
}

// ---- Claiming

Rewards ELOGachaBoxController::CachedRewards() {
    Rewards cached = kCachedRewards.Get();
    for (Reward& reward : cached) reward.ParseData();
    return cached;
}

void ELOGachaBoxController::ClaimReward(engine::Vec3 from) {
    if (CurReward && !IsLookReward(*CurReward)) OwedPrizes::HandOver(PrizeOf(*CurReward), from);
}

void ELOGachaBoxController::ClaimOne(const Reward& reward) {
    Trade{.allowed = [&] { return RemoveCache(reward); }}.Make(
        [&] { OwedPrizes::Give(PrizeOf(reward), std::nullopt); });
}

void ELOGachaBoxController::ClaimMoney(engine::Vec3 from) {
    std::array<int, 2> sums{};  // of cash and gold, which arrive as one
    Trade{}.Make([&] {
        for (const Reward& reward : CachedRewards()) {
            const Prize prize = PrizeOf(reward);
            OwedPrizes::Give(prize, std::nullopt);
            if (prize.kind == Prize::Kind::Cash) sums[0] += prize.amount;
            if (prize.kind == Prize::Kind::Gold) sums[1] += prize.amount;
        }
        kCachedRewards.Set({});
    });
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    if (sums[0] > 0) notices.AddCash(sums[0], from, true);
    if (sums[1] > 0) notices.AddGold(sums[1], from, true);
}

}  // namespace Orvale
