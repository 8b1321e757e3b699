#include "tests/support/battles.h"

#include <malloc.h>

#include "debug/cheats/cheat_manager.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "ui/screens/result/control_result.h"

namespace Orvale::test {

namespace {
constexpr float kLongestBattle = 300;  // seconds; a longer battle lets the test fail
}

Outcome RunBattle(RealGame& game, const std::function<void()>& eachFrame) {
    const DSystem& system = *DSystem::instance();
    const float begin = engine::Time::UnscaledNow();
    const auto isDecided = [&] {
        if (eachFrame) eachFrame();
        return system.IsGameEnd();
    };
    game.RunUntil(isDecided, "the battle's end", kLongestBattle);
    return {system.IsWin(), engine::Time::UnscaledNow() - begin,
            std::max(system.player->CurrentHpRate(), 0.0)};
}

Outcome FightWithBot(RealGame& game, const std::function<void()>& eachFrame) {
    CheatManager::instance()->SetBotFights(true);
    const Outcome outcome = RunBattle(game, eachFrame);
    CheatManager::instance()->SetBotFights(false);
    return outcome;
}

void LeaveResult(RealGame& game) {
    const auto& result = ControlResult::Instance;
    game.RunUntil([&] { return result && result->groupExit->IsActive(); }, "the result");
    result->Close();
    game.GoToMap();
}

void GiveUp(RealGame& game) {
    game.Play("tap pauseBtn");
    game.RunUntil([] { return !engine::FindAll<PauseGameUI>().empty(); }, "the pause screen");
    engine::FindAll<PauseGameUI>().front()->Exit();
    game.GoToMap();
}

std::int64_t BytesInUse() {
    const auto heap = mallinfo2();
    // The heap counts small blocks and large ones (those that are mapped separately) in two fields.
    return static_cast<std::int64_t>(heap.uordblks + heap.hblkhd);
}

}  // namespace Orvale::test
