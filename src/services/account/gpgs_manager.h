#pragma once

#include "core/singleton.h"
#include "engine/services/games_service.h"

namespace Orvale {

// The player's account at the games service. Nothing is backed up under it yet.
class GPGSManager : public Singleton<GPGSManager> {
public:
    bool IsGpgsReady = false;

    std::string GetUserID() const { return engine::GamesService::Current().UserId(); }
    bool isSignedIn() const { return !GetUserID().empty(); }
    void SignOut() { engine::GamesService::Current().SignOut(); }
    void SignIn(std::function<void(bool)> onEnd) { engine::GamesService::Current().SignIn(false, std::move(onEnd)); }
};

}  // namespace Orvale
