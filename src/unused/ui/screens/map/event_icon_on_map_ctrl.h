#pragma once

#include <memory>

#include "engine/ui/widgets.h"
#include "unused/liveops/item_exchange/event_data.h"

namespace Orvale {

// Counts down to the end of an event's exchange, and then goes. Nothing gives it an event.
class EventIconOnMapCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetSpriteIcon(engine::Ref<engine::Picture> sprite) { spriteRenderer->SetPicture(sprite); }

    std::shared_ptr<EventData> eventData;
    engine::Ref<engine::Image> spriteRenderer;
    engine::Ref<engine::Label> labTime;

private:
    void OnFrame() override;
};

}  // namespace Orvale
