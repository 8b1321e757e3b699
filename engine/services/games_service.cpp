#include "engine/services/games_service.h"

#include "engine/core/timer.h"

namespace engine {

void GamesService::SignIn(bool, std::function<void(bool)> onEnd) {
    isSignedIn = !account.empty();
    Timer::AfterReal(0, [onEnd = std::move(onEnd), succeeded = isSignedIn] { onEnd(succeeded); });
}

}  // namespace engine
