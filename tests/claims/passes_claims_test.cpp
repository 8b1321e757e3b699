/*
 * Builds the claim rows for the quest, raid and tower passes: one table for rewards and tiers
 * taken on the pass screens, one for the products that sell the passes. A row's set-up writes the
 * state of the pass singletons and saves it, its route leads from the map to the pass, and
 * PassesHeld then turns the same singletons into a line of text. LeaveOnly does the set-up for the
 * reward rows and leaves a single reward open, so the row's button has just one thing to give. The
 * product rows start from BuyingRow and replace its set-up and its holdings.
 */
#include "config/tables/liveops/config_raid_pass.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/tower_pass_controller.h"
#include "meta/tower/tower_info_view.h"
#include "tests/claims/claims.h"

namespace Orvale::test {

// Writes into the live raid data and hands back a reference to it, so a caller can go on changing
// the season. Nothing is saved here: whoever calls this has to save the pass data afterwards, as
// LeaveOnly and PassProduct do.
UserRaidPassData& BeginRaidSeason() {
    UserRaidPassData& raid = PassSystem::instance()->RaidPassData();
    raid.seasonId = 1;
    raid.startTimeInTick = engine::DateTime(2025, 3, 3).Ticks();
    raid.durationTime = 13;
    raid.interValTime = 1;
    raid.done_CheckDataEvent = true;
    return raid;
}

namespace {

constexpr EventID kQuest = EventID::BATTLEPASS_DAILY, kRaid = EventID::BATTLEPASS_RAIDBOSS,
                  kTower = EventID::BATTLEPASS_EXTREME;
constexpr auto kIntroduced = R"({"skip_tutorial": 1, "payMoney": "200", "first_time_unlock_quest_pass": 0,
                                 "first_time_unlock_raid_pass": 0, "first_time_unlock_tower_pass": 0})";

// Both flags of a tier count as one each, and so do the three of a tower floor, so taking one
// reward raises the common number by one whichever pass it was on. Tier, experience, premium type
// and loops are written for each season pass separately.
std::string PassesHeld() {
    int claimed = 0, skins = 0;
    std::string held;
    for (const EventID pass : {kQuest, kRaid}) {
        const UserPassData& data = *PassSystem::instance()->GetUserPassData(pass);
        for (const ClaimedPair& tier : data.list_ClaimedReward) claimed += tier.Item1 + tier.Item2;
        held += engine::Format("tier {0} with {1}, pass {2}, {3} loops, ", data.passTier, data.currentEXP,
                               data.passPremium_Type, data.lastRewardClaimedCount);
    }
    for (const auto& floor : TowerPassController::instance()->ClaimedRewards())
        claimed += floor.Item1 + floor.Item2 + floor.Item3;
    // The four values follow each other without a separator: phase 1 with two and three stars,
    // then phase 2 with two and three stars.
    for (const int phase : {1, 2})
        for (const int stars : {2, 3})
            held += std::to_string(TowerPassController::Unlock(phase, stars).Get());
    for (const char* skin : {"AK47_50", "P90_50", "M4A1_50"})
        skins += DSystem::instance()->isOwnedGunSkin(skin);
    return held + engine::Format(", {0} claimed, {1} skins, {2}", claimed, skins, CardsAndStocks());
}

// He has come as far as the tier on a pass that he has bought. Nothing else is left to claim.
void LeaveOnly(EventID pass, int tier, int track) {
    OwnEveryCard();
    PassSystem& passes = *PassSystem::instance();
    passes.DailyPassData().CheckDataEvent();
    BeginRaidSeason();
    TowerInfoView::SetCurTower(50);
    for (const int stars : {2, 3}) TowerPassController::Purchase(1, stars);
    // For the tower, the track is the number of stars. With floor 3 and track 2 only the flag of
    // floor 3 at two stars becomes false; for the other passes the first condition holds
    // throughout and every flag from floor 1 to 49 becomes true.
    for (int floor = 1; floor < 50; ++floor)
        for (const int stars : {1, 2, 3})
            TowerPassController::instance()->ClaimedFlag(floor, stars) =
                pass != kTower || floor != tier || stars != track;
    TowerPassController::instance()->Save();
    // Both season passes are prepared whichever one is asked for. The one that is not stays at
    // tier 1 with everything claimed, so it has nothing to offer.
    for (const EventID season : {kQuest, kRaid}) {
        UserPassData& data = *passes.GetUserPassData(season);
        data.passPremium_Type = 1;
        data.passTier = season == pass ? tier : 1;
        // The list keeps its length and only its flags are overwritten. It must already hold the
        // tiers of the season, or the lookup by tier below throws.
        data.list_ClaimedReward.assign(data.list_ClaimedReward.size(), {true, true});
    }
    // The tower's open flag was already set in the loop over the floors, so a pass without season
    // data has nothing to do here.
    if (UserPassData* season = passes.GetUserPassData(pass)) {
        // Tiers count from 1 and the list from 0: tier 20 is entry 19. Any track other than the
        // free one clears the second flag.
        ClaimedPair& claimed = season->list_ClaimedReward.at(tier - 1);
        (track == PassReward::kFree ? claimed.Item1 : claimed.Item2) = false;
    }
    passes.SaveAllPassData();
}

// The steps end without a line break, so that TierRow can append one more. Any pass other than the
// quest and raid ones gets the tower's route.
std::string WayTo(EventID pass) {
    return pass == kQuest  ? "tap QuestIcon\nwait 1 seconds\ntap OnClick_OpenQuestPass\nwait 1 seconds"
           : pass == kRaid ? "tap RaidBossIcon\nwait 1 seconds\ntap btnPass\nwait 1 seconds"
                           : "tap TowerModeIcon\nwait 1 seconds\ntap groupTowerPass\nwait 1 seconds";
}

Claim PassRow(std::string name, EventID pass, int tier, int track) {
    // The set-up runs after this function has returned, so it captures pass, tier and track by
    // value.
    return {.name = std::move(name),
            .setUp = [=] { LeaveOnly(pass, tier, track); },
            .reach = WayTo(pass),
            .button = "BtnClaim",
            .holdings = PassesHeld,
            .profile = "passes",
            .entries = kIntroduced};
}

Claim LoopRow() {
    Claim row = PassRow("RaidPassLoop", kRaid, 20, PassReward::kFree);
    // This replaces the set-up from PassRow, so LeaveOnly has to be called again here before the
    // raid data is changed further.
    row.setUp = [] {
        LeaveOnly(kRaid, 20, PassReward::kFree);
        UserRaidPassData& raid = PassSystem::instance()->RaidPassData();
        // Closes the free reward of the last entry again. Where the list ends at tier 20, that is
        // the very one LeaveOnly has just opened, and no tier is left to claim.
        raid.list_ClaimedReward.back().Item1 = true;
        raid.currentEXP = 3;
        // LeaveOnly saved before these two changes, so they need a save of their own.
        raid.SaveDataPass();
    };
    return row;
}

Claim TierRow(std::string name, EventID pass) {
    Claim row = PassRow(std::move(name), pass, 3, PassReward::kFree);
    // The route goes on from the open pass to the price of a tier, and the button is the one that
    // confirms it.
    row.reach += "\ntap txt_TierPrice";
    row.button = "Yes";
    return row;
}

Claim PassProduct(std::string name, std::string_view product) {
    Claim row = BuyingRow(std::move(name), product, kIntroduced);
    // No pass is bought and no tier is claimed here, unlike in LeaveOnly, since the purchase
    // itself has to change what PassesHeld reports. The cards are given again because this
    // replaces the set-up of BuyingRow.
    row.setUp = [] {
        OwnEveryCard();
        PassSystem::instance()->DailyPassData().CheckDataEvent();
        BeginRaidSeason();
        PassSystem::instance()->SaveAllPassData();
    };
    row.holdings = PassesHeld;
    row.profile = "passes";
    return row;
}

}  // namespace

// The numbers are tier and track, or floor and stars for the tower. A tower floor must stay below
// 50, because LeaveOnly goes no further than 49 and would leave nothing open. The parentheses
// around the vector keep its commas from splitting the macro's argument.
CLAIMS(Passes, (std::vector{PassRow("QuestPassGold", kQuest, 1, 1),
                            PassRow("QuestPassCash", kQuest, 2, 1),
                            PassRow("QuestPassCards", kQuest, 3, 1),
                            PassRow("QuestPassBox", kQuest, 5, 1),
                            PassRow("QuestPassPaidGold", kQuest, 1, 2),
                            PassRow("QuestPassPaidCards", kQuest, 2, 2),
                            PassRow("QuestPassPaidCash", kQuest, 3, 2),
                            PassRow("QuestPassPaidSkin", kQuest, 5, 2),
                            PassRow("QuestPassPaidBox", kQuest, 10, 2),
                            PassRow("RaidPassCash", kRaid, 1, 1),
                            PassRow("RaidPassCards", kRaid, 2, 1),
                            PassRow("RaidPassGold", kRaid, 3, 1),
                            PassRow("RaidPassBox", kRaid, 5, 1),
                            PassRow("RaidPassPaidCash", kRaid, 2, 2),
                            PassRow("RaidPassPaidCards", kRaid, 3, 2),
                            PassRow("RaidPassPaidGold", kRaid, 4, 2),
                            PassRow("RaidPassPaidBox", kRaid, 5, 2),
                            LoopRow(),
                            PassRow("TowerPassCash", kTower, 1, 1),
                            PassRow("TowerPassGold", kTower, 3, 1),
                            PassRow("TowerPassTwoStars", kTower, 1, 2),
                            PassRow("TowerPassTwoStarsCash", kTower, 3, 2),
                            PassRow("TowerPassTwoStarsSkin", kTower, 25, 2),
                            PassRow("TowerPassThreeStars", kTower, 1, 3),
                            PassRow("TowerPassThreeStarsCash", kTower, 3, 3),
                            PassRow("TowerPassThreeStarsSkin", kTower, 40, 3),
                            TierRow("QuestPassTier", kQuest),
                            TierRow("RaidPassTier", kRaid)}));

CLAIMS(PassProducts,
       (std::vector{
           PassProduct("QuestPass", "promo.dailypass"), PassProduct("QuestPassPlus", "promo.dailypassplus"),
           PassProduct("RaidPass", "promo.raidpass"), PassProduct("RaidPassPlus", "promo.raidpassplus"),
           PassProduct("TowerPass", "promo.tower.pass"), PassProduct("TowerPassPlus", "promo.tower.passplus"),
           PassProduct("TowerPassOfPhase2", "promo.tower.pass.phase2"),
           PassProduct("TowerPassPlusOfPhase2", "promo.tower.passplus.phase2")}));

}  // namespace Orvale::test
