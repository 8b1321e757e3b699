/*
 * Builds the claim rows for daily quests, their big reward and the daily gift, each also in a
 * doubled or repeated form that plays an ad. The quest rows share a lambda that begins a quest
 * list, finishes some quests and runs an optional last step; the gift rows share GiftRow.
 * QuestMarks and GiftMarks put the resulting state into text.
 */
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "tests/claims/claims.h"
#include "tests/support/quests.h"

namespace Orvale::test {
namespace {

// The statuses are added up as numbers, so a single quest that moves on changes the sum without
// the text naming which one it was.
std::string QuestMarks() {
    auto& user = *DSystem::instance()->userData;
    int steps = 0;
    for (const DailyQuestData& quest : user.dailyQuestData()) steps += static_cast<int>(quest.status);
    return engine::Format("{0} steps, big reward {1}+{2}", steps, user.dailyQuestClaimedBigReward() ? 1 : 0,
                          user.dailyQuestClaimedBigRewardX2() ? 1 : 0);
}

std::string GiftMarks() {
    const int day = DSystem::instance()->userData->countLastDayGift;
    return engine::Format("gift of day {0}, {1}", day,
                          DailyBonusManager::CanReclaim(day) ? "ad to come" : "ad seen");
}

Claim GiftRow(std::string name, std::string button, bool hasAd) {
    return {.name = name,
            .reach = "wait for btnClaimGift\nwait 1 seconds",
            .button = button,
            .holdings = GiftMarks,
            .hasAd = hasAd,
            .seconds = hasAd ? 6 : 0.5f,
            .entries = R"({"skip_daily_gift": 0})"};
}

// The gift is claimed; the quest screen's calendar offers it once more.
Claim ReclaimRow() {
    Claim claim = GiftRow("GiftOnceMore", "reclaim", true);
    // The gift is claimed without its ad first, since the row is about the ad that can still
    // follow. The day has to begin before it can be claimed.
    claim.setUp = [] {
        const int today = DailyBonusManager::instance()->Today();
        DailyBonusManager::BeginDay(today);
        DailyBonusManager::Claim(today, false);
    };
    claim.reach = "tap QuestIcon\nwait 1 seconds\ntap tabCalendar";
    // Drops the entry that GiftRow sets for the gift screen, as this row goes through the calendar
    // instead.
    claim.entries = "{}";
    return claim;
}

std::vector<Claim> QuestClaims() {
    const auto row = [](
                         std::string name, int finished, std::string button, void (*before)() = [] {}) {
        // The name decides whether the row plays an ad and waits 6 seconds instead of 0.5:
        // DoubledQuest and QuestOnceMore do, Quest does not. Renaming a row can change this.
        const bool hasAd = name.starts_with("Doubled") || name.ends_with("OnceMore");
        // The comma operator runs the three calls from left to right: the list must exist before
        // quests are finished, and the last step claims what has been finished.
        return Claim{.name = name,
                     .setUp = [=] { BeginFirstQuestList(), FinishQuests(finished), before(); },
                     .reach = "tap QuestIcon\nwait 2 seconds",
                     .button = button,
                     .holdings = QuestMarks,
                     .hasAd = hasAd,
                     .seconds = hasAd ? 6 : 0.5f};
    };
    return {
        row("Quest", 1, "btnClaim"),
        row("DoubledQuest", 1, "btnClaimX2"),
        row("QuestOnceMore", 1, "btnClaimX2", [] { DailyQuests().Claim(0); }),
        row("BigReward", 8, "btnClaimAll"),
        row("DoubledBigReward", 8, "btnClaimAllX2"),
        row("BigRewardOnceMore", 8, "btnReclaim", [] { DailyQuests().ClaimBigReward(); }),
        GiftRow("Gift", "btnClaimGift", false),
        GiftRow("DoubledGift", "lb_x2Value", true),
        ReclaimRow(),
    };
}

}  // namespace

CLAIMS(Quests, QuestClaims());

}  // namespace Orvale::test
