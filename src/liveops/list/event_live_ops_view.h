#pragma once

#include <memory>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class EventTimer;
class NativeAdsDisplayObject;
struct ConfigEventLiveOpsRecord;

// A row in the list of live events: the title of an event, the time that is left, the player's progress and
// some skins that the event gives.
class EventLiveOpsContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigEventLiveOpsRecord& event);

private:
    void OnClickMe();

    engine::Ref<engine::Image> BG, Progress;  // the picture of the event's kind, and the bar
    engine::Ref<engine::Label> Title, Percent;
    engine::Ref<EventTimer> timer;
    engine::Ref<engine::SceneObject> New;  // a sign on events that the player has not opened yet
    engine::Ref<engine::SceneObject> rewardContainer;
    engine::ListOf<engine::Image> imgReward;
    std::shared_ptr<const ConfigEventLiveOpsRecord> configEventLiveOpsRecord;
};

// The list of all live events that run. A tap on a row opens the screen of the event.
class EventLiveOpsView : public View {
    DESCRIBED(View)
public:
    // Opens the screen of an event. If the event is over, the player is told so. Lucky wheels call this for
    // their tabs.
    static void Open(const ConfigEventLiveOpsRecord& event);

private:
    void Render(UIState* state) override;

    engine::ListOf<EventLiveOpsContent> ListELOContent;
    engine::Ref<NativeAdsDisplayObject> NativeAdsDisplay;  // an ad among the rows
};

}  // namespace Orvale
