/*
 * Declares the parts of a screen on which the items of an event are exchanged for rewards: the
 * screen itself, its rows, a dialog with a picture and an amount, and a particle effect. The
 * screen shares its EventData through a shared pointer, and a row is given the screen together
 * with one entry of the event. SetData has to come first, for without an event isActive answers
 * false.
 */
#pragma once

#include <memory>

#include "engine/ui/canvas_particles.h"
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
    engine::Ref<engine::Image> iconReward, iconEventItem, progressBar;
    engine::Ref<engine::Label> numberReward, numberEventItem;
    engine::Ref<engine::Button> buttonChange;
    engine::Ref<EventController> eventController;
    // Held by value, so the row does not point into a requireList that may go away with its
    // EventData.
    EventItemData data;
};

// What he has just got.
class EventDialog : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const engine::Ref<engine::Picture>& picture, int amount);
    void Hide();  // it shrinks away
    void BtnExit() { Hide(); }

private:
    engine::Tween& ScaleTo(float from, float to);

    engine::Ref<engine::Image> sprite;
    engine::Ref<engine::Label> number;
    engine::Tween tweenScale;
};

// Where an item falls.
class EventItemDropController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Sets the picture and starts nothing; particle has to be bound before this call.
    void Init(const engine::Ref<engine::Picture>& item) { particle->picture = item; }

private:
    engine::Ref<engine::CanvasParticles> particle;
};

// Shows what the items of an event can be exchanged for.
class EventController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(std::shared_ptr<EventData> data) { eventData = std::move(data); }
    // Null data counts as no event. Otherwise this passes on the flag that EventData holds and
    // compares no dates itself.
    bool isActive() const { return eventData && eventData->isActive; }
    void ShowEvent();
    void HideEvent();
    void SetIconEvent(const engine::Ref<engine::Picture>& icon);  // of the item
    const engine::Ref<engine::Picture>& IconEventSprite() const { return iconEventSprite; }

    engine::Ref<EventDialog> eventDialog;

private:
    void OnFrame() override;
    void UpdateRequireList();

    engine::ListOf<EventItemController> listEventItems;
    engine::Ref<engine::Label> numberItemsCollected, dropItemIn;
    engine::Ref<engine::Image> iconItem;
    engine::Ref<engine::Picture> iconEventSprite;
    int numberEventItemCollected = 0;  // when it is not 0, so many he has
    std::shared_ptr<EventData> eventData;
};

}  // namespace Orvale
