#include "liveops/raid_boss/unused/control_bot_player_info.h"

namespace Orvale {

DESCRIBE(ControlBotPlayerInfo)

void ControlBotPlayerInfo::SetActive(bool shows) {
    if (!shows) Hide();
}

}  // namespace Orvale
