#pragma once

#include <any>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/enum_info.h"

namespace PimLibs::UI {

// The layers of the user interface, from back to front. Each layer is a stack of views. Screens are on Main,
// top bars on Top, popups on Topmost and loading screens on Highest. TutorialBlock and BlockEvent hold only
// the invisible views that catch touches. The game opens nothing on Background and Navigation. `None` is for
// views that are on no layer.
DESCRIBED_ENUM(ViewLayerType, int, None = -1, Background = 0, Main = 1, Navigation = 2, Top = 3, Topmost = 4,
               Tutorial = 5, TutorialBlock = 6, BlockEvent = 7, Highest = 8, Count = 9)

// The parameters with which a view is opened. Their number and types depend on the view.
using ViewParams = std::vector<std::any>;

// UserEvent is free for the game. Question and Message tell how the player has answered a dialog. Scripts
// post ViewGraph with the command PostEvent, and WaitEvent to tell for which event they wait. The drag events
// and Tutorial are used only in src/unused/.
DESCRIBED_ENUM(UIEventType, int, UserEvent, ButtonClicked, BeginDrag, Drag, EndDrag, Question, Message,
               ViewGraph, WaitEvent, Tutorial, NumEventType)

// The base of all objects that post events.
class IEventSender {
protected:
    ~IEventSender() = default;
};

using EventParams = std::vector<std::string>;

class IEventReceiver {
public:
    // Returns true if the receiver has dealt with the event. Then no further view gets it.
    virtual bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                         const EventParams& parameters) = 0;

protected:
    ~IEventReceiver() = default;
};

}  // namespace PimLibs::UI

namespace Orvale {

using PimLibs::UI::ViewLayerType;
using PimLibs::UI::ViewParams;

// Whether a new view replaces the current view of its layer (Change), or is put on top of it (Push).
DESCRIBED_ENUM(ShowType, int, Change = 0, Push = 1, Count = 2)

}  // namespace Orvale
