#pragma once

#include <functional>
#include <string>

#include "core/singleton.h"
#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(GPGSResult, int, FAILED = 0, SUCCESS = 1)

// The player's account at the platform's games service ("GPGS"). After a sign-in, the player's save contains
// the account's id as `ggid`. The copy of the save in the cloud is stored under this id.
class GPGSManager : public Singleton<GPGSManager> {
public:
    using GPGSSigninCallback = std::function<void(GPGSResult)>;

    void Init();  // nobody counts as signed in before this has run
    bool IsGpgsReady = false;

    // The first sign-in of a run asks the player nothing, so it fails if he has never signed in before. Later
    // sign-ins may ask him. `onEnd` is called once.
    void SignIn(GPGSSigninCallback onEnd);
    void SignOut();  // also ends the automatic sign-ins at the start of the game
    bool isSignedIn() const;
    std::string GetUserID() const;    // empty unless signed in
    std::string GetUserName() const;  // empty unless signed in

    // In the settings store, this key counts the automatic sign-ins that have failed. If it is above 0, the
    // game doesn't sign the player in by itself.
    static constexpr const char* KEY_IGNORE_AUTO_LOGIN = "GPGSAutoLogin";

private:
    void TakeId(const std::string& id);

    bool isFirstTime = true;  // whether the next sign-in is the first of this run
};

}  // namespace Orvale
