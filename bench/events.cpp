// What one event costs its frame: far less than 0.2 ms, also with the journal.
#include <benchmark/benchmark.h>

#include "bench/game_run.h"
#include "engine/services/analytics.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/trade_feature.h"

using namespace Orvale;
using Events = AppsflyerEventTracking;

namespace {

// Sends the event again and again with no frame between, so the time is that of the call alone.
// The three seconds before let the game reach a steady state. It takes a plain function pointer,
// so the lambdas below can't capture anything.
void OnMap(benchmark::State& state, void (*send)()) {
    bench::GameRun game;
    game.Run(3);
    for (auto _ : state) send();
}

void MapTap(benchmark::State& state) {
    OnMap(state, [] { Events::TrackEventLobbyInteract("Quest", -1); });
}
void CashSpent(benchmark::State& state) {
    OnMap(state, [] {
        Events::TrackEventSpendVirtualCurrency(VirtualCurrency::CASH, 100, TradeFeature::BuyGun, "AK47", 1);
    });
}
void SessionOver(benchmark::State& state) {
    OnMap(state, [] { Events::TrackEventSessionResult(3, 100); });
}

void BattleWon(benchmark::State& state, bool hasJournal) {
    bench::GameRun game;
    game.LoadBattle(11);
    const engine::TemporaryFolder folder;
    if (hasJournal) engine::Analytics::Current().journal = folder.Path() + "/events";
    // The report is collected anew for each event, so its cost is part of the figure. The battle
    // is loaded but no frame of it runs meanwhile.
    for (auto _ : state) Events::TrackEventMissionComplete(BattleReport::Collect());
}

BENCHMARK(MapTap)->Unit(benchmark::kMicrosecond);
BENCHMARK(CashSpent)->Unit(benchmark::kMicrosecond);
BENCHMARK(SessionOver)->Unit(benchmark::kMicrosecond);
// The same event twice; the difference between the two is the price of the journal.
BENCHMARK_CAPTURE(BattleWon, plain, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BattleWon, with_journal, true)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
