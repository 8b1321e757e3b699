#include "liveops/short_time/rank/event_score.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "net/game_server_commands.h"
#include "net/messages/command.pb.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "services/auto_detect_country.h"

namespace Orvale {

int EventScore::Now() { return DSystem::instance()->userData->EST_battleCompleted.Max(); }

bool EventScore::HasBoard() {
    const auto& event = EventShortTimeController::Instance;
    return event && !event->CurEvent.EventName.empty() && !event->IsEventOfNewUser() &&
           ConfigManager::instance()->ConfigESTLeaderboard.Get();
}

void EventScore::Send(engine::Ref<engine::Component> asker, Answer then) {
    const auto send = [asker, then](const std::string& country) {
        if (!asker || !HasBoard()) return;
        // The last rank of each row of the leaderboard, for example 10, 50 and 100. With these ranks, the
        // server finds the score that the player needs for the next reward.
        const std::vector<int> marks =
            ConfigManager::instance()->ConfigESTLeaderboard.Get()->GetListRankMarks();
        UpdateScoreCommand(EventShortTimeController::Instance->CurEvent, static_cast<float>(Now()), country,
                           marks)
            .SendCommand([asker, then](int code, const UpdateScoreResponse& board) {
                const bool isGood = code == HttpCommands::kAnswered && board.retcode() == SUCCESS;
                if (asker) then(isGood ? &board : nullptr);
            });
    };
    DSystem::instance()->QuickCheckNetworkShell(asker->Object(), [send, then](bool isOnline) {
        if (isOnline)
            AutoDetectCountry::GetCountryCode(send);
        else
            then(nullptr);
    });
}

}  // namespace Orvale
