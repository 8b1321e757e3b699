#pragma once

#include <any>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

namespace PimLibs::UI {

// The stacks of views, from back to front. A layer's views have the canvas orders from 100 times its number.
DESCRIBED_ENUM(ViewLayerType, int, None = -1, Background = 0, Main = 1, Navigation = 2, Top = 3, Topmost = 4,
               Tutorial = 5, TutorialBlock = 6, BlockEvent = 7, Highest = 8, Count = 9)

// What a view is opened with. Each view says what it expects.
using ViewParams = std::vector<std::any>;

DESCRIBED_ENUM(UIEventType, int, UserEvent, ButtonClicked, BeginDrag, Drag, EndDrag, Question, Message,
               ViewGraph, WaitEvent, Tutorial, NumEventType)

class IEventSender {
protected:
    ~IEventSender() = default;
};

using EventParams = std::vector<std::string>;

class IEventReceiver {
public:
    // True when the event needs nobody else.
    virtual bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                         const EventParams& parameters) = 0;

protected:
    ~IEventReceiver() = default;
};

}  // namespace PimLibs::UI

namespace Orvale {

using PimLibs::UI::ViewLayerType;
using PimLibs::UI::ViewParams;

// Whether a view that opens replaces its layer's current one, or lies down on it.
DESCRIBED_ENUM(ShowType, int, Change = 0, Push = 1, Count = 2)

}  // namespace Orvale
