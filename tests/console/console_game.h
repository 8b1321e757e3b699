#pragma once

#include <string>

#include "debug/cheats/fast_play.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "tests/support/real_game.h"

namespace Orvale::test {

// The world map, with cheats on.
class ConsoleGame : public RealGame {
public:
    ConsoleGame() : RealGame("mission11") {
        GoToMap();
        DSystem::instance()->SetUseCheat(true);
        Run(0.1f);
    }

    // Through the input line. Gives what the console answers, without the last line break.
    std::string Enter(const std::string& line) {
        FastPlay& console = *FastPlay::instance();
        console.commandRespStatus->SetText("");
        if (!console.IsShown()) console.ShowHide();
        console.Object().GetBelow<engine::TextField>()->SetText("");
        Play("type " + line + "\nkey Return");
        const std::string answer = console.commandRespStatus->Text();
        return answer.ends_with('\n') ? answer.substr(0, answer.size() - 1) : answer;
    }
};

}  // namespace Orvale::test
