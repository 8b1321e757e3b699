#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/enum_info.h"
#include "engine/core/event.h"
#include "engine/core/routine.h"

class LoadDataResponse;

namespace Orvale {

DESCRIBED_ENUM(CheckSaveLoadResult, int, SUCCESS = 1, FAILED = 2, CANCEL = 3)

// The copy of the player's save in the cloud: what the copy holds, when the game updates it, and the
// questions and notices for the player around saving and loading. DClient does the transfer.
//
// If another device has saved since this device last did, this device sends nothing until the player has
// chosen one of the two saves.
struct CloudSave {
    using Action = std::function<void()>;

    static CloudSave& Current();

    // ---- What the copy holds

    // Signs the player in, reads the copy, and opens the popup that shows it beside this device's save.
    // `then` runs when the popup has opened, or when the sign-in has failed. If the player was signed in
    // already and the server doesn't answer, `then` doesn't run.
    static void QuickRemindUserSyncData(Action then);
    // Notes what the copy holds, and whether another device has saved it.
    static void HandleResponseAskUserData(int code, const LoadDataResponse& answer);
    // The copy's power, gold and cash are -1 while no copy is known.
    double crtPowerOnCloud = -1;
    std::int64_t crtGoldOnCloud = -1, crtCashOnCloud = -1;
    int versionOnCloud = 0;  // the copy's number; each backup gets a higher number than the one before

    // ---- Backups that the player doesn't ask for

    static void BackUp();      // sends the save in the next frame; the game calls this when it saves a change
    static void ForgetCopy();  // the next backup looks at the copy first, as another device may have saved
    // Reads the copy. Then this sends the save if the cloud has none yet or lacks a change, or asks the
    // player if another device has saved.
    static void LookForCopy();
    static void OfferCopy();   // on the map: shows both saves side by side, so that the player can choose
    static void RefuseCopy();  // keeps this device's save, and asks again only after another device has saved

    // ---- Questions and notices

    static void AskUserToSaveDataToCloud(Action yes, Action no);
    // Asks whether to load the copy. `no` runs twice: before the question, so that a player who closes the
    // game without an answer has declined, and when he answers no.
    static void DetectDataOnCloudAndAskUser(Action yes, Action no);
    // Goes to the map. After CANCEL the player first sees a notice.
    static void OnCheckSaveGameComplete(CheckSaveLoadResult result);

    // ---- Saving and loading on request

    // `then` runs as soon as the server has answered. The notice for the player waits until no other popup is
    // open.
    static void QuickSaveGameOnCloud(std::function<void(int code)> then = {});
    // Replaces this device's save with the copy. With `isInGame` the game then closes, because it has already
    // read the old save. Without `isInGame` the player has not been on the map yet, and the game takes him
    // there. `then` runs when the player closes the notice that the load has failed, or (in the game)
    // succeeded.
    static void QuickEnterGameByLoadDataFromCloud(bool isInGame, Action then = {});

    // Waits for the copy that a sign-in may find during the first lesson, and asks whether to load it. A
    // player who doesn't choose keeps this device's save.
    static void AskSyncDataAtTutorial();
    bool askLoadDataWhenDoneTutorial = false;  // a copy was found, and the player has not been asked yet
    bool hasChosen = false;  // the player has saved or loaded since the last question opened

    static void SignInGoogle();  // signs the player in, and tells him whether that has worked

    bool isConfirmedLoadData = false;  // the player has chosen to load, not to save
    bool isLoadCloudBefore = false;    // the copy was loaded before the first map of this run

private:
    void SendSoon(float seconds);
    void SendIfInStep();  // sends the save, unless another device has saved since this device last did
    void SendNow();
    void TryAgain();  // after a backup that has failed

    std::string markOnCloud;       // which copy is in the cloud; no two copies have the same mark
    float copyKnownUntil = 0;      // real time in seconds. After it, a backup first looks at the copy again
    bool isBusy = false;           // a request runs. A second one could overtake it and leave the older save
    int changes = 0;               // counts the calls of BackUp, to notice changes during a request
    engine::Subscription sending;  // the timer of the next backup
    engine::RoutineHandle lessonsOffer;  // waits for AskSyncDataAtTutorial
};

}  // namespace Orvale
