#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/box.h"

namespace Orvale {

// Tagged lines in the log, by which a driver outside follows the game.
struct AutomationLogger {
    static void Notify(std::string_view message);
};

class AutomationNotifier : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    void OnEnable() override { AutomationLogger::Notify(message); }

    std::string message;
};

class ViewNotifier : public AutomationNotifier {
    DESCRIBED(AutomationNotifier)
    void OnEnable() override { AutomationLogger::Notify("View:" + message); }
};

// Tells where it is too, in parts of the screen from the top left.
class ButtonNotifier : public AutomationNotifier {
    DESCRIBED(AutomationNotifier)
    void OnEnable() override;
};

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
