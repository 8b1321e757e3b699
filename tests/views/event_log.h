/*
 * Collects the UI events as one text that a test can compare. The object registers itself with the
 * event manager for as long as it lives, and OnEvent appends each event. Take hands the text over
 * and leaves it empty, so each call gives what came since the last.
 */
#pragma once

#include <string>
#include <utility>

#include "engine/text/format.h"
#include "ui/framework/ui_system.h"

namespace Orvale::test {

// Writes down the UI events: "ButtonClicked Buy(first)(second) ".
class EventLog : public PimLibs::UI::IEventReceiver {
public:
    EventLog() {
        PimLibs::UI::UISystem::GetEventManager().RegisterEventReceiver(*this);
        PimLibs::UI::UISystem::GetEventManager().Update();
    }
    // The manager was given this very object, so it must let go of it before it is destroyed.
    ~EventLog() { PimLibs::UI::UISystem::GetEventManager().UnRegisterEventReceiver(*this); }

    std::string Take() { return std::exchange(text, {}); }

private:
    bool OnEvent(PimLibs::UI::IEventSender*, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams& parameters) override {
        text += engine::Format("{0} {1}", engine::ToText(type), name);
        for (const std::string& parameter : parameters) text += "(" + parameter + ")";
        text += " ";
        return false;
    }

    std::string text;
};

}  // namespace Orvale::test
