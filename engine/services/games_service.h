#pragma once

#include <functional>
#include <string>

#include "engine/core/ordered_map.h"
#include "engine/services/service.h"

namespace engine {

// The platform's account and achievements. Locally there is no account unless a test names one, and
// achievements last for the run.
class GamesService : public Service<GamesService> {
public:
    // A silent one asks the player nothing: it works when he is known from before.
    virtual void SignIn(bool isSilent, std::function<void(bool)> onEnd);
    virtual void SignOut() { isSignedIn = false; }
    virtual std::string UserId() const { return isSignedIn ? account : ""; }  // empty unless signed in
    virtual std::string UserName() const { return isSignedIn ? name : ""; }
    virtual void Unlock(const std::string& achievement) { unlocked[achievement] = true; }
    virtual void AddPoints(const std::string& achievement, int more) { points[achievement] += more; }
    virtual void ResetPoints(const std::string& achievement) { points.erase(achievement); }

    std::string account, name;
    OrderedMap<std::string, bool> unlocked;
    OrderedMap<std::string, int> points;

private:
    bool isSignedIn = false;
};

}  // namespace engine
