#include "liveops/passes/pass_reward.h"

#include <algorithm>
#include <string_view>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/tower_pass_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/tower/tower_info_view.h"

namespace Orvale {

namespace {

using Kind = Prize::Kind;

constexpr EventID kTower = EventID::BATTLEPASS_EXTREME, kQuest = EventID::BATTLEPASS_DAILY;
// The tables' word for the first paid reward of the raid pass. This reward has no prize, only abilities,
// which the texts in the column Description explain.
constexpr std::string_view kAbilities = "Description";
// The player gets this gold in place of a skin that he has got elsewhere while its season was running.
constexpr int kGoldForOwnSkin = 60;
// The least factor for cash in the quest pass. The factor is chosen when a season begins. The first season
// begins before the player's first mission. With the factor of that time, its rewards would soon be worth
// less than those of a mission.
constexpr float kLeastCashScale = 4;

// A reward as a pass's table describes it, in the columns Reward, Value and ItemId. PassReward::Named says
// what they contain.
struct RewardCells {
    std::string kind;
    int amount = 0;
    std::string item = {};
};

RewardCells CellsOf(const PassReward& reward) {
    if (reward.pass == kTower) {
        const auto* floor = ConfigManager::instance()->ConfigTowerPass()->GetConfigAtLevel(reward.tier);
        if (!floor) return {};
        const RewardCells cellsOfTracks[] = {{floor->Reward1, floor->Value1},
                                             {floor->Reward2, floor->Value2},
                                             {floor->Reward3, floor->Value3}};
        return cellsOfTracks[reward.track - 1];  // tracks count from 1
    }
    if (reward.tier == PassReward::kLoop) {
        const auto* loop = PassSystem::LoopRewardOf(reward.pass);
        return loop ? RewardCells{loop->Reward, loop->Value, std::to_string(loop->ItemID)} : RewardCells();
    }
    const auto* tier = PassSystem::TiersOf(reward.pass).GetConfigByTier(reward.tier);
    if (!tier) return {};
    return reward.track == PassReward::kFree ? RewardCells{tier->Reward1, tier->Value1, tier->ItemId1}
                                             : RewardCells{tier->Reward2, tier->Value2, tier->ItemId2};
}

// Each season of the quest pass has skins of its own, which take the place of those in the table. If
// the player already had all skins, the season has gold instead, written as "convertgold_50".
void PutSeasonsSkin(const PassReward& reward, RewardCells& cells) {
    const std::string skin = PassSystem::instance()->DailyPassData().GetCurrentSeasonGunSkin(
        PassSystem::TiersOf(kQuest).GetConfigByTier(reward.tier)->ID, reward.track);
    const std::string_view gold = UserDailyPassData::LOOP_SEASON_CONVERT_GOLD_PIC_NAME;
    if (skin.starts_with(gold))
        cells = {"Gold", engine::ParseInt(skin.substr(gold.size())).value_or(0)};
    else if (!skin.empty())
        cells.item = skin;
}

// Whether the player has claimed the reward. The pass's record or the tower's holds this flag.
bool& ClaimedFlag(const PassReward& reward) {
    if (reward.pass == kTower) return TowerPassController::instance()->ClaimedFlag(reward.tier, reward.track);
    ClaimedPair& claimed =
        PassSystem::instance()->GetUserPassData(reward.pass)->list_ClaimedReward.at(reward.tier - 1);
    return reward.track == PassReward::kFree ? claimed.Item1 : claimed.Item2;
}

bool IsReached(const PassReward& reward) {
    if (reward.pass == kTower) return reward.tier < TowerInfoView::CurTower();  // CurTower is the next floor
    return reward.tier <= PassSystem::instance()->GetUserPassData(reward.pass)->passTier;
}

bool IsPaidFor(const PassReward& reward) {
    if (reward.track == PassReward::kFree) return true;
    return reward.pass == kTower ? TowerPassController::instance()->HasPass(reward.tier, reward.track)
                                 : PassSystem::instance()->GetUserPassData(reward.pass)->HasPass();
}

}  // namespace

PassReward PassReward::At(EventID pass, int tier, int track) {
    return {pass, PassSystem::instance()->SeasonOf(pass), tier, track};
}

// ---- What the reward is

Prize PassReward::Named(const std::string& kind, int amount, const std::string& item) {
    const std::string word = engine::ToLower(kind);
    const int number = engine::ParseInt(item).value_or(0);
    const auto prize = [&](Kind what, int id = 0, std::string name = {}) {
        return Prize{.kind = what,
                     .id = id,
                     .amount = amount,
                     .location = BoxEarnLocation::PASS,
                     .item = std::move(name),
                     .reason = TradeFeature::Unknown};
    };
    if (word == "cash") return prize(Kind::Cash);
    if (word == "gold") return prize(Kind::Gold);
    if (word == "card") return prize(Kind::Cards, number);
    if (word == "box") return prize(Kind::Box, number);
    // The tower's table has the skin's name in place of the word "Skin". All names of skins contain "_".
    const std::string& skin = word == "skin" ? item : kind;
    const bool isSkin = skin.find('_') != skin.npos;
    return isSkin ? prize(Kind::Skin, /*id=*/0, skin) : prize(Kind::Nothing);
}

Prize PassReward::Gives() const {
    RewardCells cells = CellsOf(*this);
    if (pass == kQuest && track == kPaid && engine::ToLower(cells.kind) == "skin")
        PutSeasonsSkin(*this, cells);
    Prize prize = Named(cells.kind, cells.amount, cells.item);
    PassSystem& passes = *PassSystem::instance();
    // The table's amounts are for a new player. They grow with his progress when the season began.
    if (pass == kQuest && prize.kind == Kind::Cash) {
        const float scale = std::max(passes.DailyPassData().CashScale, kLeastCashScale);
        prize.amount = DUtil::RoundNumber(engine::ToInt(scale * static_cast<float>(prize.amount)));
    }
    // The number of cards grows with the level of the player's card boxes.
    if (pass == EventID::BATTLEPASS_RAIDBOSS && prize.kind == Kind::Cards)
        prize.amount = passes.RaidPassData().GetMultipliedCardCount(prize.amount);
    return prize;
}

std::vector<Prize> PassReward::PaidSkinsOf(EventID pass) {
    std::vector<Prize> skins;
    for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(pass))
        if (tier->Reward2 == "Skin") skins.push_back(At(pass, tier->level, kPaid).Gives());
    return skins;
}

std::string PassReward::Description() const {
    if (CellsOf(*this).kind != kAbilities) return {};
    return PassSystem::TiersOf(pass).GetConfigByTier(tier)->Description;
}

// ---- Claiming

PassReward::Status PassReward::GetStatus() const {
    PassSystem& passes = *PassSystem::instance();
    // A screen may still show the rewards of a season that is over.
    const bool isSeasonOver = pass != kTower && (season == 0 || season != passes.SeasonOf(pass));
    if (isSeasonOver) return Status::Locked;
    if (tier == kLoop) {
        if (passes.CanClaimLoopReward(pass)) return Status::Available;
        const bool isClaimedToLimit = passes.NeededEXP(pass) == 0;
        return isClaimedToLimit ? Status::Claimed : Status::Locked;
    }
    if (!IsReached(*this) || !IsPaidFor(*this)) return Status::Locked;
    return ClaimedFlag(*this) ? Status::Claimed : Status::Available;
}

// A Trade calls the function in Make only if `allowed` returns true. Then it saves everything at once.
bool PassReward::Claim(const std::optional<engine::Vec3>& from) const {
    return Trade{
        .allowed = [this] { return GetStatus() == Status::Available && Gives().kind != Kind::Nothing; }}
        .Make([&] {
            Prize prize = Gives();
            if (prize.kind == Kind::Skin && DSystem::instance()->isOwnedGunSkin(prize.item))
                prize = Named("Gold", kGoldForOwnSkin, "");
            if (tier == kLoop)
                PassSystem::instance()->PayLoopReward(pass);
            else
                ClaimedFlag(*this) = true;
            if (pass == kTower)
                TowerPassController::instance()->Save();
            else
                PassSystem::instance()->SaveData(pass);
            OwedPrizes::Give(prize, from);
        });
}

}  // namespace Orvale
