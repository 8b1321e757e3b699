#pragma once

#include <memory>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "unused/liveops/item_exchange/event_data.h"

namespace Orvale {

class EventController;

// A reward of the exchange.
class EventItemController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateValue(EventController& screen, const EventItemData& entry);
    void BtnChangeClick();

private:
    engine::Ref<engine::Image> iconReward, progressBar;
    engine::Ref<engine::Label> numberReward, numberEventItem;
    engine::Ref<engine::Button> buttonChange;
    engine::Ref<EventController> eventController;
    EventItemData data;
};

// Shows what the items of an event can be exchanged for.
class EventController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(std::shared_ptr<EventData> data) { eventData = std::move(data); }
    bool isActive() const { return eventData && eventData->isActive; }
    void ShowEvent();
    void HideEvent();
    void ShowDialog(const engine::Ref<engine::Picture>& sprite, int number);

private:
    void OnFrame() override;
    void BtnExit() { eventDialog->SetActive(false); }

    engine::ListOf<EventItemController> listEventItems;
    engine::Ref<engine::Label> numberItemsCollected, dropItemIn, number;
    engine::Ref<engine::SceneObject> eventDialog;  // what he has just got
    engine::Ref<engine::Image> sprite;
    std::shared_ptr<EventData> eventData;
};

}  // namespace Orvale
