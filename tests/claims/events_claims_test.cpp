// All that the live-ops events pay.
#include <regex>

#include "engine/data/settings_store.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/exchange_spin/exchange_spin_event.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "liveops/list/event_live_ops_view.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "liveops/step_up/step_up_event.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "meta/boxes/owed_prizes.h"
#include "tests/claims/claims.h"

namespace Orvale::test {
namespace {

using Events = EventLiveOpsController;

// An ad that is under way is noted, and may stay so when it pays nothing. An event that a test begins ends by
// the clock.
std::string Progress() {
    // The pattern wants a backslash before each quote, so it finds fields of JSON that is itself
    // stored as a string inside other JSON. The minus sign is optional, so a value of -1 is cut
    // out just like a positive one.
    static const std::regex kMayDiffer(R"(\\"(IDRewardAds|EventEndTimeStamp)\\":-?\d+)");
    // The three texts are joined without separators. The cached rewards are a setting of their
    // own, outside ELO_Data, and PrizesOfTenBoxes below fills that same key.
    return std::regex_replace(engine::SettingsStore::GetText("ELO_Data"), kMayDiffer, "") +
           engine::SettingsStore::GetText("elo_gacha_box_cached_rewards") + CardsAndStocks();
}

// Finds the first activated event whose progress is of the type Data, since ProgressOf gives null
// for the others. The result is null until the controller is active and such an event is in its
// list, so it can be polled. It points into the controller's own list, which is why EventClaim
// copies the record.
template <class Data>
const ConfigEventLiveOpsRecord* RunningWith() {
    const auto& events = Events::Instance->ListEventLiveOpsActivated;
    const auto found = std::ranges::find_if(
        events, [](const auto& event) { return Events::Instance->ProgressOf<Data>(event.EventName); });
    return Events::Instance->IsActivated() && found != events.end() ? &*found : nullptr;
}

// Opens the screen of an event as `prepare` wants its progress, not for the first time, and without the
// question before gold is spent.
template <class Data>
Claim EventClaim(std::string name, std::string button, std::string event,
                 std::function<void(Data&)> prepare = {}, std::string reach = "wait 0.5 seconds",
                 float seconds = 0.5f) {
    // Captures by value, because the claim keeps this function and calls it long after the
    // parameters of EventClaim are gone.
    const auto open = [=](RealGame& game) {
        game.RunUntil([] { return Events::Instance && Events::Instance->IsActivated(); }, "the events");
        // With an empty name nothing is begun, and the next wait relies on an event that is
        // running anyway, as the gacha box rows do.
        if (!event.empty()) Events::Instance->BeginLocalEvent(event);
        game.RunUntil([] { return RunningWith<Data>() != nullptr; }, "the event");
        // The wait above has just seen a non-null result, so both this and the progress below can
        // be dereferenced.
        const auto running = *RunningWith<Data>();
        Data& data = *Events::Instance->ProgressOf<Data>(running.EventName);
        data.IsRemind = data.IsShowed = true;
        Events::Instance->CurEventName = running.EventName;
        // The progress has to be changed before the screen opens and before Save, so that the
        // screen and the stored data both start from what the row wants.
        if (prepare) prepare(data);
        EventLiveOpsView::Open(running);
        Events::Save();
    };
    return {.name = name,
            .setUp = OwnEveryCard,
            .playFirst = open,
            .reach = reach,
            .button = button,
            .holdings = Progress,
            .seconds = seconds,
            .profile = "events"};
}

// Gives the ids from 0 up to count - 1 without the kept one. AllBut(1, 12) yields 0, 2, 3 and so
// on to 11, eleven ids, so the lucky wheel has only id 1 left to give.
std::vector<int> AllBut(int kept, int count) {
    std::vector<int> ids;
    for (int id = 0; id < count; ++id)
        if (id != kept) ids.push_back(id);
    return ids;
}

using Wheel = EventLiveOpsLuckyWheelData;
using Steps = EventLiveOpsStepUpPurchaseData;
using Fortune = EventLiveOpsWheelOfFortuneData;
using GachaBox = EventLiveOpsGachaBoxData;
using Spins = EventLiveOpsExchangeSpinData;

// Here `step` is both the number of steps already taken and the index of the one under test. Step
// 5 marks 0 to 4 as collected, and step 0 marks none.
Claim OfStep(std::string name, int step, const std::string& button, float seconds) {
    return EventClaim<Steps>(
        name, button, "Default_StepUpPurchase_New_User_1",
        [step](Steps& data) {
            for (int taken = 0; taken < step; ++taken) data.ListIDCollected.push_back(taken);
        },
        "wait 1 seconds", seconds);
}

// Takes the claim by value and returns the changed copy, so it can wrap a row inside the table.
Claim ForAd(Claim claim) {
    claim.hasAd = true;
    return claim;
}

// Whatever is drawn is the same.
void DrawGoldAlone(GachaBox&) {
    // All the weight goes to the first of the five rates. The loop then gives every Common reward
    // the same 30 gold, so it does not matter which of them comes up.
    ELOGachaBoxController::IsCheatRate() = true;
    ELOGachaBoxController::CheatRateGachaBox() = {1, 0, 0, 0, 0};
    // The records are changed in place in the loaded table. ParseData comes last, once the text
    // fields have their new values.
    for (auto* reward : *Events::CurrentConfig<ELOConfigGachaBox>()->ConfigELOGachaBoxDetail)
        if (reward->Rarity == Rarity::Common)
            reward->ID = 0, reward->strRewardType = "GOLD", reward->RewardAmount = 30, reward->RewardID = "",
            reward->ParseData();
}

// The opposite of DrawGoldAlone: all the weight goes to the last rate.
void DrawOneSkin(GachaBox&) {
    ELOGachaBoxController::IsCheatRate() = true;
    ELOGachaBoxController::CheatRateGachaBox() = {0, 0, 0, 0, 1};
    auto& skins = Events::CurrentConfig<ELOConfigGachaBox>()->ConfigELOGachaBoxRateSkin->records;
    // The comparison becomes the rate, 1 for the first skin and 0 for the others, so one skin
    // alone can be drawn. An empty list is left alone, as the loop body never runs.
    for (auto* skin : skins) skin->Rate = skin == skins.front();
}

// Ids count from 0, so the third reward is the one with ID 2. It gets the rate 1 and the others 0.
void DrawTheThird(Spins&) {
    for (auto* reward : *Events::CurrentConfig<ELOConfigExchangeSpin>()->ConfigELOExchangeSpinRewards)
        reward->Rate = reward->ID == 2;
}

constexpr auto kFortune = "Default_WheelOfFortune_New_User_1", kExchange = "Default_ExchangeSpin_New_User_1";

// Building the table only stores functions and texts. The game is touched when a row is played, so
// no controller has to exist at this point.
const std::vector<Claim> kClaims{
    EventClaim<Wheel>(
        "LuckyWheel", "BtnSpin", "Default_LuckyWheel_New_User_1",
        [](Wheel& data) { data.ListIDCollected = AllBut(1, 12); }, "wait 0.5 seconds", 4),
    OfStep("FreeStep", 0, "collectFree", 0.5f),
    ForAd(OfStep("StepForAd", 1, "collectAds", 6)),
    OfStep("StepForGold", 5, "collectGold", 0.5f),
    EventClaim<Fortune>(
        "WheelOfFortune", "btnSpin", kFortune,
        [](Fortune& data) {
            data.SpinHistory = {9, 0, 9, 9, 9, 9, 9, 9, 9, 9};
            data.RemainTicket = 1;
        },
        "wait 0.5 seconds", 6),
    EventClaim<Fortune>(
        "QuestForTickets", "quests 1/btnClaim", kFortune, [](Fortune& data) { data.QuestProgress[54] = 1; },
        "tap btnQuest\nwait 0.5 seconds"),
    EventClaim<GachaBox>("GachaBox", "btnPlayX1", "", DrawOneSkin),
    EventClaim<GachaBox>("TenGachaBoxes", "btnPlayX10", "", DrawGoldAlone),
    EventClaim<GachaBox>(
        "PrizesOfTenBoxes", "btnClaimX10", "",
        [](GachaBox&) {
            // Puts three prizes straight into the cache, so that btnClaimX10 can be tested without
            // drawing first. Together they come to 4000 cash and 30 gold.
            engine::SettingsStore::SetText("elo_gacha_box_cached_rewards", R"([
                {"ID": 0, "strRarity": "Common", "strRewardType": "CASH", "RewardAmount": 2000},
                {"ID": 0, "strRarity": "Common", "strRewardType": "CASH", "RewardAmount": 2000},
                {"ID": 9, "strRarity": "Rare", "strRewardType": "GOLD", "RewardAmount": 30}])");
        },
        "wait 1 seconds\ntap btnOpen\nwait 2 seconds", 2),
    EventClaim<Spins>("ExchangeSpin", "btnSpin", kExchange, DrawTheThird),
    EventClaim<Spins>(
        "PrizeOfSpin", "btnClaim", kExchange,
        [](Spins& data) {
            // A single entry takes the place of a finished spin, so the claim button can be tested
            // without spinning.
            data.LastSpinRewards = {{0, 2}};
        },
        "wait 0.5 seconds", 1),
    EventClaim<Spins>("Milestone", "claimBtn", kExchange, [](Spins& data) { data.SpinCount = 5; }),
    EventClaim<Spins>(
        "CrystalExchange", "OnClickConfirm", kExchange, [](Spins& data) { data.Crystal = 30; },
        "tap btnExchange\nwait 1 seconds\ntap items 4/btnExchange\nwait 0.5 seconds"),
};

CLAIMS(Events, kClaims);

}  // namespace
}  // namespace Orvale::test
