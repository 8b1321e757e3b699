#pragma once

#include <functional>

namespace Orvale {

// What a player does with his account, from whichever screen: each step asks, acts and tells.
struct AccountSteps {
    using Action = std::function<void()>;

    // Signs in. A player whose save was in step with the cloud is asked whether that goes on; for others
    // `afterSignIn` runs.
    static void StartOptionSignGGBehavior(Action syncConfirmed, Action syncDeclined, Action success,
                                          Action afterSignIn);
    static void OptionSignGGBehavior(Action afterSignIn) {
        StartOptionSignGGBehavior({}, {}, {}, std::move(afterSignIn));
    }
    static void ShowDialogAskSyncData(Action confirmed, Action declined);
    static void SignOut(Action then = {});
    static void CopyId();

    // Asks, deletes the copy in the cloud, and only then what is on this device. The game ends with it.
    static void DeleteAccount();
    static void DeleteAccountLocal();
    static void ProcessToDeletePlayerPrefs();
};

}  // namespace Orvale
