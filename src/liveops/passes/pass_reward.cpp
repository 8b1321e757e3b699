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
constexpr std::string_view kAbilities = "Description";
constexpr int kGoldForOwnSkin = 60;
// The first season of quests begins before his first battle, and a win soon pays more than its tiers did.
constexpr float kLeastCashScale = 4;

// A cell of a pass's table.
struct Words {
    std::string kind;
    int amount = 0;
    std::string item = {};
};

Words WordsOf(const PassReward& reward) {
    if (reward.pass == kTower) {
        const auto* floor = ConfigManager::instance()->ConfigTowerPass()->GetConfigAtLevel(reward.tier);
        if (!floor) return {};
        const Words tracks[] = {{floor->Reward1, floor->Value1},
                                {floor->Reward2, floor->Value2},
                                {floor->Reward3, floor->Value3}};
        return tracks[reward.track - 1];
    }
    if (reward.tier == PassReward::kLoop) {
        const auto* loop = PassSystem::LoopRewardOf(reward.pass);
        return loop ? Words{loop->Reward, loop->Value, std::to_string(loop->ItemID)} : Words();
    }
    const auto* tier = PassSystem::TiersOf(reward.pass).GetConfigByTier(reward.tier);
    if (!tier) return {};
    return reward.track == PassReward::kFree ? Words{tier->Reward1, tier->Value1, tier->ItemId1}
                                             : Words{tier->Reward2, tier->Value2, tier->ItemId2};
}

// The season's skin takes the place of the table's.
void PutSeasonsSkin(const PassReward& reward, Words& words) {
    const std::string skin = PassSystem::instance()->DailyPassData().GetCurrentSeasonGunSkin(
        PassSystem::TiersOf(kQuest).GetConfigByTier(reward.tier)->ID, reward.track);
    const std::string_view gold = UserDailyPassData::LOOP_SEASON_CONVERT_GOLD_PIC_NAME;
    if (skin.starts_with(gold))
        words = {"Gold", engine::ParseInt(skin.substr(gold.size())).value_or(0)};
    else if (!skin.empty())
        words.item = skin;
}

bool& ClaimedFlag(const PassReward& reward) {
    if (reward.pass == kTower) return TowerPassController::instance()->ClaimedFlag(reward.tier, reward.track);
    ClaimedPair& claimed =
        PassSystem::instance()->GetUserPassData(reward.pass)->list_ClaimedReward.at(reward.tier - 1);
    return reward.track == PassReward::kFree ? claimed.Item1 : claimed.Item2;
}

bool IsReached(const PassReward& reward) {
    return reward.pass == kTower
               ? reward.tier < TowerInfoView::CurTower()
               : reward.tier <= PassSystem::instance()->GetUserPassData(reward.pass)->passTier;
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

// ---- What it is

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
    const std::string& skin = word == "skin" ? item : kind;  // some rows name it where others say "Skin"
    return skin.find('_') == skin.npos ? prize(Kind::Nothing) : prize(Kind::Skin, 0, skin);
}

Prize PassReward::Gives() const {
    Words words = WordsOf(*this);
    if (pass == kQuest && track == kPaid && engine::ToLower(words.kind) == "skin")
        PutSeasonsSkin(*this, words);
    Prize prize = Named(words.kind, words.amount, words.item);
    PassSystem& passes = *PassSystem::instance();
    if (pass == kQuest && prize.kind == Kind::Cash) {
        const float scale = std::max(passes.DailyPassData().CashScale, kLeastCashScale);
        prize.amount = DUtil::RoundNumber(engine::ToInt(scale * static_cast<float>(prize.amount)));
    }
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
    if (WordsOf(*this).kind != kAbilities) return {};
    return PassSystem::TiersOf(pass).GetConfigByTier(tier)->Description;
}

// ---- Claiming

PassReward::Status PassReward::GetStatus() const {
    PassSystem& passes = *PassSystem::instance();
    if (pass != kTower && (season == 0 || season != passes.SeasonOf(pass))) return Status::Locked;
    if (tier == kLoop)
        return passes.CanClaimLoopReward(pass) ? Status::Available
               : passes.NeededEXP(pass) == 0   ? Status::Claimed
                                               : Status::Locked;
    if (!IsReached(*this) || !IsPaidFor(*this)) return Status::Locked;
    return ClaimedFlag(*this) ? Status::Claimed : Status::Available;
}

bool PassReward::Claim(const std::optional<engine::Vec3>& from) const {
    return Trade{
        .allowed = [this] { return GetStatus() == Status::Available && Gives().kind != Kind::Nothing; }}
        .Make([&] {
            Prize prize = Gives();
            if (prize.kind == Kind::Skin && DSystem::instance()->isOwnedGunSkin(prize.item))
                prize = Named("Gold", kGoldForOwnSkin, "");  // he has got it elsewhere since the season began
            if (tier == kLoop)
                PassSystem::instance()->PayLoopReward(pass);
            else
                ClaimedFlag(*this) = true;
            pass == kTower ? TowerPassController::instance()->Save() : PassSystem::instance()->SaveData(pass);
            OwedPrizes::Give(prize, from);
        });
}

}  // namespace Orvale
