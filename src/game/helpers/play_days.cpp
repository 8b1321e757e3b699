#include "game/helpers/play_days.h"

#include <algorithm>

#include "engine/data/wall_clock.h"
#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

using engine::DateTime;

void DUtil::CheckFirstSession() {
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    if (std::exchange(user.hasCheckSession, true)) return;
    const auto& server = ServerConfigManager::instance();
    const DateTime last = DateTime::FromFileTime(std::max<std::int64_t>(0, user.lastTimePlayed));
    const DateTime now = server->HaveServerTime ? server->Now().ToLocal() : engine::WallClock::Now();
    user.isFirstSession = now.DayOfYear() != last.DayOfYear();  // the year is not compared
    user.lastTimePlayed = server->HaveServerTime ? server->lServerTime() : now.ToFileTime();
}

}  // namespace Orvale
