#pragma once

#include <functional>
#include <string>

#include "core/singleton.h"
#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(GPGSResult, int, FAILED = 0, SUCCESS = 1)

// The player's account at the games service. Its id is the record's `ggid`, under which the cloud keeps his
// save.
class GPGSManager : public Singleton<GPGSManager> {
public:
    using GPGSSigninCallback = std::function<void(GPGSResult)>;

    void Init();
    bool IsGpgsReady = false;

    // The run's first one is silent, and fails for a player that the service does not know yet. Answers once.
    void SignIn(GPGSSigninCallback onEnd);
    void SignOut();  // and no sign-in by itself from now on
    bool isSignedIn() const;
    std::string GetUserID() const;  // empty unless signed in
    std::string GetUserName() const;

    // Sign-ins by themselves that failed. One is enough to end them.
    static constexpr const char* KEY_IGNORE_AUTO_LOGIN = "GPGSAutoLogin";

private:
    void TakeId(const std::string& id);

    bool isFirstTime = true;
};

}  // namespace Orvale
