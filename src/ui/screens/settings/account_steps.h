#pragma once

#include <functional>

namespace Orvale {

// What a player can do with his account. Several screens use these functions. Each one asks the player first
// if something could be lost, and tells him the result.
struct AccountSteps {
    using Action = std::function<void()>;

    // Signs the player in to the games service ("GG"), and then runs `success`. If his save is already synced
    // with the cloud, he is asked whether to keep it synced, and `syncConfirmed` or `syncDeclined` follows.
    // Otherwise `afterSignIn` follows. Any action may be empty.
    static void StartOptionSignGGBehavior(Action syncConfirmed, Action syncDeclined, Action success,
                                          Action afterSignIn);
    // The same with `afterSignIn` as the only action.
    static void OptionSignGGBehavior(Action afterSignIn) {
        StartOptionSignGGBehavior({}, {}, {}, std::move(afterSignIn));
    }
    // Asks whether to keep the save synced with the cloud.
    static void ShowDialogAskSyncData(Action confirmed, Action declined);
    static void SignOut(Action then = {});  // asks first; `then` runs if the player has signed out
    static void CopyId();                   // copies the player's id to the clipboard

    // Asks the player. Then deletes his save in the cloud, and only if that works also the save on this
    // device.
    static void DeleteAccount();
    // Deletes the save on this device without a question, and closes the game.
    static void DeleteAccountLocal();
    // Empties the settings store, except for the keys about downloads.
    static void ProcessToDeletePlayerPrefs();
};

}  // namespace Orvale
