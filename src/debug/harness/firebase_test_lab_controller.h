#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace Orvale {

// A test lab tries the game on many devices. It opens the game with an address that contains the number of a
// scenario. The game then presses "Play" on its first screen by itself, and the bot plays from the map on
// (FirstLoading). This doesn't work in a live build.
class FirebaseTestLabController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsRunning();
    // The scenario in "firebase-game-loop:…?scenario=3", or nothing for other addresses.
    static std::optional<int> ScenarioOf(std::string_view address);
    void Init();
    static void StartGameLoop(int scenario);  // all scenarios are the same: the number is only logged
    static void FinishCurrentLoop();          // only writes to the log

private:
    void OnCreate() override { Init(); }
    void OnFrame() override;
    void OnDeepLinkActivated(const std::string& address);

    float secondsToPlay = 3;  // seconds until the next press on "Play"
    bool isInit = false;
};

}  // namespace Orvale
