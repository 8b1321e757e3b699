#pragma once

#include <string>
#include <string_view>

#include "core/build_info.h"
#include "core/singleton_behaviour.h"
#include "engine/ui/box.h"

namespace Orvale {

// Tagged lines in the log, by which a driver outside follows the game.
struct AutomationLogger {
    static void Notify(std::string_view message);
};

// For a driver that plays through an agent in the game. There is none.
class PocoLoader : public SingletonBehaviour<PocoLoader> {
    DESCRIBED(SingletonBehaviour)
public:
    static bool isLiveBuild() { return !BuildInfo::AllowsCheats(); }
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
