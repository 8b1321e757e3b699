#include "core/build_info.h"
#include "debug/bot/player_auto_play.h"
#include "game/d_system.h"

namespace Orvale {

PlayerAutoPlay& DSystem::autoPlay() {
    if (!bot) {
        bot = std::make_shared<PlayerAutoPlay>();
        // The bot looks for its next step whenever the state of the game changes.
        StateTouched.Add([this] { bot->CheckNewAction(); });
    }
    return *bot;
}

bool DSystem::UsesCheats() const { return isUseCheat; }
bool DSystem::UseTestLevelDesign() const { return isUseCheat; }
void DSystem::SetUseCheat(bool on) { isUseCheat = on && BuildInfo::AllowsCheats(); }

}  // namespace Orvale
