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

// The player's copy in the cloud: what it holds, and the questions and notices around saving and loading it.
// Where another device has saved since this one last did, nothing goes up until the player has chosen.
// DClient carries it.
struct CloudSave {
    using Action = std::function<void()>;

    static CloudSave& Current();

    // Signs the player in, reads the copy, and shows it beside this device's save.
    static void QuickRemindUserSyncData(Action then);
    static void HandleResponseAskUserData(int code, const LoadDataResponse& answer);
    double crtPowerOnCloud = -1;  // -1: not known
    std::int64_t crtGoldOnCloud = -1, crtCashOnCloud = -1;
    int versionOnCloud = 0;

    static void BackUp();       // whenever the game saves a change, soon after it
    static void ForgetCopy();   // after a pause, in which another device may have saved
    static void LookForCopy();  // after a sign-in. A cloud without a copy gets this save
    static void OfferCopy();    // on the map, both side by side
    static void RefuseCopy();   // it holds until another device saves again

    static void AskUserToSaveDataToCloud(Action yes, Action no);
    // `no` runs before the question too, so that whoever doesn't answer has declined.
    static void DetectDataOnCloudAndAskUser(Action yes, Action no);
    static void OnCheckSaveGameComplete(CheckSaveLoadResult result);

    // `then` hears as soon as the server has answered; a notice for the player waits until his screen is
    // free.
    static void QuickSaveGameOnCloud(std::function<void(int code)> then = {});
    // The game starts anew afterwards, or goes on to the map when it has not been there yet.
    static void QuickEnterGameByLoadDataFromCloud(bool isInGame, Action then = {});

    // Offers the copy that a sign-in finds during the first lesson. `hasChosen` counts once the question is
    // gone; without a choice he keeps what he has here.
    static void AskSyncDataAtTutorial();
    bool askLoadDataWhenDoneTutorial = false;
    bool hasChosen = false;

    static void SignInGoogle();

    bool isConfirmedLoadData = false;  // the player has chosen to load, not to save
    bool isLoadCloudBefore = false;    // the map comes after a load

private:
    void SendSoon(float seconds);
    void SendIfInStep();
    void SendNow();
    void TryAgain();

    std::string markOnCloud;
    float copyKnownUntil = 0;  // real seconds
    bool isBusy = false;       // two backups at once could arrive the wrong way round
    int changes = 0;
    engine::Subscription sending;
    engine::RoutineHandle lessonsOffer;
};

}  // namespace Orvale
