// What the short-time event's own space gives and takes.
#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "config/tables/liveops/config_est_spin_machine.h"
#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/spinner/lucky_wheel.h"
#include "tests/claims/claims.h"
#include "tests/support/outbreak.h"
#include "tests/support/quests.h"

namespace Orvale::test {
namespace {

// Puts everything the rows can change into one text. The wheel is shown as tickets plus remaining
// ad spins, so 3 tickets and 2 ad spins read "wheel 3+2".
std::string OutbreakHoldings() {
    const auto& energy = *EventShortTimeEnergyController::instance();
    auto& user = *DSystem::instance()->userData;
    int steps = 0;
    // Adds up the numeric states of the quests, so a single quest moving on by one raises the sum
    // by one.
    for (const DailyQuestData& quest : user.dailyQuestData()) steps += static_cast<int>(quest.status);
    return engine::Format(
        "{0} energy, ads {1}, {2} tokens, {3} coins, machine {4}, wheel {5}+{6}, {7} quest steps",
        energy.CurEnergy(), energy.GetAdsStatus(), user.EST_currentToken, user.EST_coin,
        user.EST_spinMachineLevel, user.EST_WheelTicket, LuckyWheel::AdsSpins.Left(), steps);
}

// The wheel and the machine pay the same wherever they stop.
void EnterWithoutChance(RealGame& game) {
    // The event is entered first, because the check for tokens below depends on the space the
    // player is in.
    EnterOutbreak(game);
    ConfigManager& tables = *ConfigManager::instance();
    // Every slot pays the same kind of cash from a base of 12,000, so the place where the wheel
    // stops makes no difference.
    for (auto* slot : *tables.configLuckySpinnerReward())
        slot->RewardType = SpinnerRewardType::Cash1, slot->BaseCash = 12'000;
    // Without tokens the patterns of the machine keep their own rewards, and only the wheel has
    // been changed.
    if (!EventShortTimeController::HasTokens()) return;
    for (auto* pattern : *tables.ConfigESTSpinMachineRewardPattern())
        pattern->RewardType = SpinMachineRewardType::Cash, pattern->RewardFactor = 1;
}

// It is over, and he has won so many battles there. With five the first milestone pays.
Claim AtTheEnd(std::string name, int battles, std::string reach, std::string button, float seconds) {
    using Event = EventShortTimeController;
    // Captures by value, since it runs after the parameters are gone.
    const auto end = [=] {
        OwnEveryCard();
        DSystem::instance()->userData->EST_battleCompleted.Init({1, battles});
        // The flag follows from the battles: EventMilestone passes 5 and sets it, EventRank passes
        // 3 and does not.
        Event::CollectRewardLeaderboard.Set(battles >= 5);
        // The end is moved to one hour before the present, so the event counts as over by the
        // clock.
        Event::Instance->CurEvent.EventEndTimeStamp =
            RealTimeController::Instance->Now() - engine::TimeSpan::FromSeconds(3600);
        // Stores the event after the change, so that the saved copy carries the past end too.
        Event::EventData.Set(Event::Instance->CurEvent);
    };
    // Either state will do, as the event may still be in its space or already be collecting. The
    // script then waits for CollectReward itself.
    const auto waitForEvent = [](RealGame& game) {
        game.RunUntil(
            [] {
                return IsOneOf(Event::Instance->CurMyState,
                               {Event::MyState::InNormalSpaceEvent, Event::MyState::CollectReward});
            },
            "the event");
    };
    // The given reach is glued to "wait 1 seconds" without a line break, so it must be empty or
    // begin with one, as the reach of EventRank does.
    return {.name = name,
            .setUp = end,
            .reach =
                "wait until EventShortTimeController.CurMyState CollectReward\nwait 1 seconds\n"
                "tap 17/EventIcon\nwait 1 seconds" +
                reach,
            .button = button,
            .holdings = CardsAndStocks,
            .seconds = seconds,
            .profile = "outbreak",
            .arrive = waitForEvent};
}

std::vector<Claim> OutbreakClaims() {
    const auto row = [](std::string name, int form, std::string reach, std::string button,
                        float seconds = 1) {
        // Several settings are read from the name, so renaming a row can change how it is played.
        // A name ending in "Ad" expects an ad, EventQuest alone does not repeat, and MachineSpin
        // alone is undone by leaving.
        return Claim{.name = name,
                     .setUp =
                         [] {
                             // Gives enough of everything for any row: 200 coins and tokens, 3
                             // wheel tickets and 2 ad spins. A quest is finished only when the
                             // form is above 1.
                             auto& user = *DSystem::instance()->userData;
                             user.EST_coin = user.EST_currentToken = 200;
                             user.EST_WheelTicket = 3;
                             LuckyWheel::AdsSpins.count.Set(2);
                             if (EventShortTimeController::FormInSpace() > 1) FinishQuests(1);
                         },
                     .reach = reach + "\nwait 1 seconds",
                     .button = button,
                     .holdings = OutbreakHoldings,
                     .repeats = name != "EventQuest",
                     .leavingUndoes = name == "MachineSpin",
                     .hasAd = name.ends_with("Ad"),
                     .seconds = seconds,
                     .profile = "outbreak",
                     .entries = OutbreakForm(form),
                     .arrive = EnterWithoutChance};
    };
    // The same icon leads to the wheel in form 2 and to the machine in form 3, so both kinds of
    // row share `spin`. Neither text ends in a line break; rows that go on add their own.
    const std::string energy = "tap AddEnergy\nwait 1 seconds", spin = "tap TimingGiftIcon";
    // The ad rows and those that wait for a spin get between 6 and 12 seconds, and the others keep
    // the default of 1. EventRank taps BtnClaim on its way, so that its own button is the btnOk
    // that follows.
    return {
        row("EnergyForGold", 1, energy + "\ntap GoldPrice", "Yes"),
        row("EnergyForAnAd", 1, energy, "BtnAds", 6),
        row("EventQuest", 2, "tap QuestIcon", "btnClaim"),
        row("WheelForATicket", 2, spin, "btnSpinTicket", 7),
        row("WheelForAnAd", 2, spin, "btnRewardedAds", 12),
        row("MachineSpin", 3, spin + "\nwait 1 seconds\ntap _toggleSkipAnimation", "_spinBtn", 7),
        row("MachineLevel", 3, spin, "_levelUpBtn"),
        AtTheEnd("EventMilestone", 5, "", "BtnClaim", 4),
        AtTheEnd("EventRank", 3, "\ntap BtnClaim\nwait for btnOk\nwait 1 seconds", "btnOk", 1),
    };
}

}  // namespace

CLAIMS(Outbreak, OutbreakClaims());

}  // namespace Orvale::test
