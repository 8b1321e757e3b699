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
    int steps = 0;  // how many steps the player has done, if the achievement needs several
};

// The player's account on the platform, with his achievements. In this class there is no account unless a
// script sets `account`. Achievements are stored in a file beside the game's save.
class GamesService : public Service<GamesService> {
    DESCRIBED_RECORD()
public:
    using OnEnd = std::function<void(bool hasWorked)>;

    // A silent sign-in asks the player nothing, and works only if he has signed in before.
    virtual void SignIn(bool isSilent, OnEnd onEnd);
    virtual void SignOut() { isSignedIn = false; }
    virtual std::string UserId() const { return isSignedIn ? account : ""; }  // empty unless signed in
    virtual std::string UserName() const { return isSignedIn ? name : ""; }

    virtual void Unlock(const std::string& achievement, OnEnd onEnd);
    virtual void AddSteps(const std::string& achievement, int steps, OnEnd onEnd);
    // Gives the achievements that are unlocked or have steps; none if the player is not signed in.
    virtual void LoadAchievements(std::function<void(const std::vector<AchievementState>&)> onEnd);
    virtual void ShowAchievements();

    std::string account, name;  // the player's id and name; without an id, nobody can sign in
    bool fails = false;         // if this is set, all operations with an `onEnd` fail

private:
    // Changes the stored achievement, and tells `onEnd` whether that was possible.
    void Report(const std::string& achievement, bool unlocks, int steps, const OnEnd& onEnd);

    bool isSignedIn = false;
};

}  // namespace engine
