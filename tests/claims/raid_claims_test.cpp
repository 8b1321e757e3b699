/*
 * Builds the claim rows for raid battles and sweeps, each entered by a free try, a ticket or an
 * ad. RaidClaim sets the tries and the common route; RaidBattle adds a battle to play, and
 * RaidSweep a season with a paid pass.
 */
#include "engine/text/format.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "tests/claims/claims.h"
#include "tests/support/battles.h"

namespace Orvale::test {
namespace {

using Payment = DayTries::Payment;

RaidBossManager_QZ2& Raid() { return *RaidBossManager_QZ2::instance(); }

// The start spends the try, whatever becomes of the battle: so these count only what the end books.
std::string Booked() {
    Raid().Init();
    return engine::Format("best {0} with {1}, {2}", Raid().highestDamage, Raid().GetMileStoneCurrentBoss(),
                          CardsAndStocks());
}

std::string WithTries() {
    // Booked has to come first, because it calls Init before the tries are read.
    const std::string booked = Booked();
    const DayTries tries = Raid().Tries();
    return engine::Format("{0}, {1} free, {2} tickets, {3} for ads", booked, tries.Left(Payment::Free),
                          tries.Left(Payment::Ticket), tries.Left(Payment::Ad));
}

void LeaveFreeTries(int count) {
    OwnEveryCard();
    Raid().Init();
    // The call takes a difference, not a total: with 2 free tries and none wanted it gets -2. The
    // present count is read after Init.
    Raid().CheatAddLimitPerDay(count - Raid().Tries().free);
    Raid().SaveHighestDamage(900, 3);
}

// An ad is expected only when there is neither a free try nor a ticket: 0 and 0 give an ad and 6
// seconds, 0 and 2 give neither. The doubled braces in the entries come out of Format as single
// ones.
Claim RaidClaim(std::string name, std::string button, int freeTries, int tickets) {
    return {
        .name = name,
        .setUp = [freeTries] { LeaveFreeTries(freeTries); },
        .reach = "tap RaidBossIcon\nwait 1 seconds",
        .button = button,
        .holdings = WithTries,
        .hasAd = freeTries + tickets == 0,
        .seconds = freeTries + tickets == 0 ? 6 : 0.5f,
        .profile = "raid",
        .entries = engine::Format(R"({{"raidBossTicket": {0}, "first_time_unlock_raid_pass": 0}})", tickets)};
}

Claim RaidBattle(std::string name, std::string button, int freeTries, int tickets) {
    Claim claim = RaidClaim(name, button, freeTries, tickets);
    claim.holdings = Booked;
    claim.battle = [](RealGame& game) {
        game.RunUntil([] { return Raid().startCountDown; }, "the boss", 30);
        // The milestone is read anew in each round, so every hit is as large as the milestone that
        // is current at that moment.
        for (int milestone = 0; milestone < 4; ++milestone)
            Raid().CountDamage(Raid().current_Damage_MileStone);
        // Cuts the remaining time to 1 so that RunBattle need not sit through the full countdown.
        Raid().raidBoss_TimeCountDown = 1;
        RunBattle(game);
    };
    return claim;
}

Claim RaidSweep(std::string name, std::string button, int freeTries, int tickets) {
    Claim claim = RaidClaim(name, button, freeTries, tickets);
    claim.setUp = [freeTries] {
        LeaveFreeTries(freeTries);
        // The reference leads to the live raid data, so the premium type is part of what the next
        // line saves.
        BeginRaidSeason().passPremium_Type = 1;
        PassSystem::instance()->SaveAllPassData();
    };
    return claim;
}

}  // namespace

CLAIMS(Raid, (std::vector{RaidBattle("RaidByFreeTry", "startBtn", 2, 0),
                          RaidBattle("RaidByTicket", "startBtnByTicket", 0, 2),
                          RaidBattle("RaidByAd", "startBtnByAds", 0, 0),
                          RaidSweep("RaidFreeSweep", "btn_Sweep", 2, 0),
                          RaidSweep("RaidTicketSweep", "btn_SweepTicket", 0, 2),
                          RaidSweep("RaidAdSweep", "btn_SweepAds", 0, 0)}));

}  // namespace Orvale::test
