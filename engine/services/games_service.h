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
    virtual void SignIn(std::function<void(bool)> onEnd);
    virtual void SignOut() { isSignedIn = false; }
    virtual std::string UserId() const { return isSignedIn ? account : ""; }  // empty unless signed in
    virtual void Unlock(const std::string& achievement) { unlocked[achievement] = true; }
    virtual void AddPoints(const std::string& achievement, int more) { points[achievement] += more; }
    virtual void ResetPoints(const std::string& achievement) { points.erase(achievement); }

    std::string account;
    OrderedMap<std::string, bool> unlocked;
    OrderedMap<std::string, int> points;

private:
    bool isSignedIn = false;
};

}  // namespace engine
