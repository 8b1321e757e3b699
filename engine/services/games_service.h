#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/services/service.h"

namespace engine {

struct AchievementState {
    DESCRIBED_RECORD()
    std::string id;
    bool isUnlocked = false;
    int steps = 0;
};

// The platform's account and achievements. Locally there is no account unless somebody names one; its
// achievements last, beside the game's save.
class GamesService : public Service<GamesService> {
    DESCRIBED_RECORD()
public:
    using OnEnd = std::function<void(bool hasWorked)>;

    // A silent one asks the player nothing: it works when he is known from before.
    virtual void SignIn(bool isSilent, OnEnd onEnd);
    virtual void SignOut() { isSignedIn = false; }
    virtual std::string UserId() const { return isSignedIn ? account : ""; }  // empty unless signed in
    virtual std::string UserName() const { return isSignedIn ? name : ""; }

    virtual void Unlock(const std::string& achievement, OnEnd onEnd);
    virtual void AddSteps(const std::string& achievement, int steps, OnEnd onEnd);
    // Those that have begun; none unless signed in.
    virtual void LoadAchievements(std::function<void(const std::vector<AchievementState>&)> onEnd);
    virtual void ShowAchievements();

    std::string account, name;
    bool fails = false;  // from now on, whatever is asked

private:
    void Report(const std::string& achievement, bool unlocks, int steps, const OnEnd& onEnd);

    bool isSignedIn = false;
};

}  // namespace engine
