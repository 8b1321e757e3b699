// Commands for live-ops events ("ELO" in names), for the clock that decides when they begin and end, and for
// raids.
#include <algorithm>

#include "config/tables/liveops/config_event_live_ops_local.h"
#include "debug/commands/command.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/gacha_box/gacha_box_event.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/real_time_controller.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

// Starts an event of the table that comes with the game (ConfigEventLiveOpsLocal), without a server.
Answer BeginBuiltInEvent(const Line& line) {
    const auto& events = EventLiveOpsController::Instance;
    if (!events || !events->configEventLiveOpsLocal) return "Invalid request, please unlock event";
    return Format(events->BeginLocalEvent(line.Text(1)) ? "Set event local: {0}" : "Cannot find config {0}",
                  line.Text(1));
}

// Sets the level of the event's gacha box, which contains random rewards. If the argument is no number, this
// is level 1.
Answer SetBoxLevel(const Line& line) {
    auto* const box = ELOGachaBoxController::data();
    if (!box) return {};
    const auto level = engine::ParseInt(line.Text(1));
    box->Level = std::max(level.value_or(1), 1);
    return level ? Format("Set gacha box level {0}", *level) : Answer();
}

// The five arguments are the probabilities of the rarities, from common to mythical. If one of them is no
// number, the boxes keep their usual rates.
Answer SetBoxRates(const Line& line) {
    auto& rates = ELOGachaBoxController::CheatRateGachaBox();
    for (std::size_t i = 0; i < rates.size(); ++i) {
        const auto rate = engine::ParseReal(line.Text(i + 1));
        rates[i] = static_cast<float>(rate.value_or(0));
        if (!rate) return {};
    }
    ELOGachaBoxController::IsCheatRate() = true;
    return Format("Set rate gacha box {0};{1};{2};{3};{4}", rates[0], rates[1], rates[2], rates[3], rates[4]);
}

// Moves the clock on by so many seconds, in addition to earlier moves. 0 sets it back to the right time.
Answer ShiftTime(const Line& line) {
    RealTimeController& clock = *RealTimeController::Instance;
    if (const auto seconds = engine::ParseInt<std::int64_t>(line.Text(1))) clock.SetCheatTime(*seconds);
    return Format(" Current Cheat {0} | Timestamp Cheat {1}", clock.GetCheatTime(), clock.RealTimestampSec());
}

// The daily raid, in which each day has a boss.
RaidBossManager_QZ2& Raids() { return *RaidBossManager_QZ2::instance(); }

// The next day's boss comes at once, and with him the raids of a new day.
Answer TakeNextBoss(const Line&) {
    Raids().GenerateNewBoss(/*refreshView=*/true);
    return " Generate new boss  ";
}

// Chooses the boss of the next day by his place in the table. Today's boss stays, and the player can fight
// him again.
Answer TakeBoss(const Line& line) {
    Raids().GenerateBossByIndex(line.Int());
    return Format(" Generate new boss by index {0}", line.Int());
}

// Gives more raids today. With `forAds`, the player has to watch an ad for each of them.
Answer AddRaids(const Line& line, bool forAds) {
    constexpr int kMost = 1'000;
    const int tries = line.Int(1, /*otherwise=*/3);
    if (tries < -kMost || tries > kMost) return OutOfRange("Tries", -kMost, kMost);
    if (forAds)
        Raids().CheatAddLimitAdsPerDay(tries);
    else
        Raids().CheatAddLimitPerDay(tries);
    return Format(forAds ? " Add RaidBoss Limit Ads {0}" : " Add RaidBoss Limit {0}", tries);
}

}  // namespace

Family LiveOps() {
    using enum Rule;
    using enum Count;
    return {
        {"-set_elo_local", {Text}, BeginBuiltInEvent, Exactly},
        {"-elo_gacha_box_lv", {Text}, SetBoxLevel, Exactly},
        {"-elo_gacha_box_rate", {Text, Text, Text, Text, Text}, SetBoxRates, Exactly},
        {"-time", {Text}, ShiftTime},
        {"-rb_gen", {}, TakeNextBoss},
        {"-rb_gen_index", {Guarded}, TakeBoss},
        {"-rb_addlm", {Lenient}, [](const Line& line) { return AddRaids(line, /*forAds=*/false); }},
        {"-rb_addlm_ads", {Lenient}, [](const Line& line) { return AddRaids(line, /*forAds=*/true); }},
    };
}

}  // namespace Orvale::Commands
