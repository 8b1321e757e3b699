#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace Orvale {

// A device lab starts the game with an address that names a scenario; the game then presses Play and lets the
// bot go. Never in a live build.
class FirebaseTestLabController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsRunning();
    static std::optional<int> ScenarioOf(std::string_view address);
    void Init();
    static void StartGameLoop(int scenario);
    static void FinishCurrentLoop();

private:
    void OnCreate() override { Init(); }
    void OnFrame() override;
    void OnDeepLinkActivated(const std::string& address);

    float t = 3;
    bool isInit = false;
};

}  // namespace Orvale
