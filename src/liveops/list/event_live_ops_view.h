#pragma once

#include <memory>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class EventTimer;
class NativeAdsDisplayObject;
struct ConfigEventLiveOpsRecord;

// A live-ops event as a row of the list.
class EventLiveOpsContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigEventLiveOpsRecord& event);

private:
    void OnClickMe();

    engine::Ref<engine::Image> BG, Progress;
    engine::Ref<engine::Label> Title, Percent;
    engine::Ref<EventTimer> timer;
    engine::Ref<engine::SceneObject> New, rewardContainer;
    engine::ListOf<engine::Image> imgReward;
    std::shared_ptr<const ConfigEventLiveOpsRecord> configEventLiveOpsRecord;
};

// The live-ops events that run, each the way to its screen.
class EventLiveOpsView : public View {
    DESCRIBED(View)
public:
    // Opens the screen of an event, unless it is over. Both the list and the tabs of lucky wheels do.
    static void Open(const ConfigEventLiveOpsRecord& event);

private:
    void Render(UIState* state) override;

    engine::ListOf<EventLiveOpsContent> ListELOContent;
    engine::Ref<NativeAdsDisplayObject> NativeAdsDisplay;
};

}  // namespace Orvale
