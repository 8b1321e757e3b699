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

constexpr float kPartForManyBoxes = 0.9f;  // the part of the usual price that ten boxes cost
// `Space::Normal`: the prizes belong to the normal game, not to the campaign of the Outbreak event.
constexpr StoredJson<Rewards> kCachedRewards{{{"elo_gacha_box_cached_rewards", Space::Normal}}};
engine::PerRun<bool> isCheatRate;
engine::PerRun<std::array<float, 5>> cheatRates;

bool IsSame(const Reward& a, const Reward& b) {
    return a.ID == b.ID && a.RewardType == b.RewardType && a.RewardID == b.RewardID &&
           a.RewardAmount == b.RewardAmount;
}

// Removes a reward from those that are still to be claimed. If there are several like it, only one is
// removed. Returns false if there is none.
bool RemoveCache(const Reward& reward) {
    Rewards cached = ELOGachaBoxController::CachedRewards();
    const auto found =
        std::ranges::find_if(cached, [&](const Reward& other) { return IsSame(other, reward); });
    if (found == cached.end()) return false;
    cached.erase(found);
    kCachedRewards.Set(cached);
    return true;
}

bool IsGunOrSkin(const Reward& reward) {
    return reward.RewardType == ItemType::WEAPON || reward.RewardType == ItemType::WEAPON_SKIN;
}

// The weight of each rarity. The weights need not add up to 100.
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
    const auto prizesOfRarity = config()->ConfigELOGachaBoxDetail->GetConfigByRarity(rarity).size();
    return GetRarityRate(rarity, GetBoxLevel()) / static_cast<float>(prizesOfRarity);
}

// ---- Opening

int ELOGachaBoxController::GetPrice(int boxes, float factor) {
    return static_cast<int>(static_cast<float>(boxes * price) * factor);
}

int ELOGachaBoxController::PriceToPay(int boxes) {
    return GetPrice(boxes, boxes < kManyBoxes ? 1 : kPartForManyBoxes);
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
            if (boxes == 1)
                TakeOne(drawn.front());
            else
                TakeMany(drawn);
            EventLiveOpsController::Save();
        });
}

// The level also rises beyond the last row of the table. The last row then counts for all higher levels.
void ELOGachaBoxController::RaiseLevel(int boxes) {
    EventLiveOpsGachaBoxData& progress = *data();
    const auto boxesForNextLevel = [&] {
        return config()->ConfigELOGachaBoxRate->GetConfigByLevel(progress.Level)->LevelUpPoint;
    };
    progress.LevelProgress += boxes;
    while (progress.LevelProgress >= boxesForNextLevel()) {
        progress.LevelProgress -= boxesForNextLevel();
        ++progress.Level;
    }
}

Reward ELOGachaBoxController::Draw(const Rewards& others) {
    const Rarity rarity{RandomGenerator::Choose(RatesOn(GetBoxLevel()))};
    Reward drawn =
        *ListExtensions::RandomElement(config()->ConfigELOGachaBoxDetail->GetConfigByRarity(rarity));
    if (!IsGunOrSkin(drawn)) return drawn;
    drawn.RewardID = GetRewardSkin(others);  // no box has a gun as its prize at present, only skins
    const bool hasAllSkins = drawn.RewardID.empty();
    if (hasAllSkins) {  // the player gets gold instead; ParseData sets RewardType from strRewardType
        drawn.strRewardType = engine::ToText(ItemType::GOLD);
        drawn.RewardAmount = EventPrize::kGoldForOwnedSkin;
        drawn.ParseData();
    }
    return drawn;
}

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

// The player gets a gun or a skin at once, because the screen that shows it offers to equip it. Other prizes
// are owed until he claims them.
void ELOGachaBoxController::TakeOne(const Reward& reward) {
    CurReward = reward;
    if (!IsGunOrSkin(reward)) return OwedPrizes::Add(PrizeOf(reward));
    constexpr int kGunItself = 0;  // the number of the skin that every gun begins with
    if (reward.RewardType == ItemType::WEAPON)
        return DSystem::instance()->UnlockGunByEvent(reward.RewardID, kGunItself);
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(reward.RewardID);
    if (!DSystem::instance()->isOwnedGunSkin(reward.RewardID))
        DSystem::instance()->UnlockGunSkinOnly(gun, skin, /*autoEquip=*/false);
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

// A gun or a skin is the player's already (TakeOne).
void ELOGachaBoxController::ClaimReward(engine::Vec3 from) {
    if (CurReward && !IsGunOrSkin(*CurReward)) OwedPrizes::HandOver(PrizeOf(*CurReward), from);
}

void ELOGachaBoxController::ClaimOne(const Reward& reward) {
    // RemoveCache changes the saved list during the check. That is safe, because a free trade always follows.
    Trade{.allowed = [&] { return RemoveCache(reward); }}.Make(
        [&] { OwedPrizes::Give(PrizeOf(reward), /*from=*/std::nullopt); });
}

// Claims everything that ClaimOne has left: not only money, but also tickets.
void ELOGachaBoxController::ClaimMoney(engine::Vec3 from) {
    // The player has all prizes at once, but sees only one amount of cash and one of gold fly to his account.
    int cash = 0, gold = 0;
    Trade{}.Make([&] {
        for (const Reward& reward : CachedRewards()) {
            const Prize prize = PrizeOf(reward);
            OwedPrizes::Give(prize, /*from=*/std::nullopt);
            if (prize.kind == Prize::Kind::Cash) cash += prize.amount;
            if (prize.kind == Prize::Kind::Gold) gold += prize.amount;
        }
        kCachedRewards.Set({});
    });
    constexpr bool kShowNow = true;
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    if (cash > 0) notices.AddCash(cash, from, kShowNow);
    if (gold > 0) notices.AddGold(gold, from, kShowNow);
}

}  // namespace Orvale
