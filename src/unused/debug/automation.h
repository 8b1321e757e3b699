#pragma once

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

}  // namespace Orvale
