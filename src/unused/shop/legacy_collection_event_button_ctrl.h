#pragma once

#include <utility>

#include "engine/core/per_run.h"
#include "engine/data/date_time.h"
#include "engine/ui/widgets.h"
#include "liveops/event_statics.h"

namespace Orvale {

// The map's way into the event of the legacy collection: it loads the event first. Nothing sets its end.
class LegacyCollectionEventButtonCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(EventState, int, NeedDownload = 0, Downloading = 1, DownloadDone = 2, Ready = 3)

    void OnClick();
    void EventReady();

    EventState state = EventState::NeedDownload;
    bool allowActive = true;
    engine::DateTime endLegacyCollectionEvent;  // by the server's clock
    engine::Ref<engine::Label> lbEventTime, lbEventName, lbDownload, lbPercent;

protected:
    virtual void PlaceDownloadLabel() {}
    virtual const char* Bundle() const { return "LegacyCollection.qzobj"; }
    virtual const char* EventName() const { return "LEGACY COLLECTION"; }

private:
    void OnFrame() override;
    void NeedDownloadEvent();
    void DownloadEvent();
    void UpdateDownloadData();
    void StopDownload();
    void UpdateEventTime();
    static void ShowPopupUnstableNetwork();

    static inline engine::PerRun<bool> isShowUnstableNetwork;

    engine::Ref<engine::SceneObject> goDownload;
    int skipframe = 0;  // in which all was there
    float timewaiting = 0, lastpercent = 0;
};

// The same for the campaign of offers, whose screen has nothing but a text.
class OfferCampaignEventButton : public LegacyCollectionEventButtonCtrl {
    DESCRIBED(LegacyCollectionEventButtonCtrl)
public:
    static std::pair<int, int> PlacesOfDownload(int labelWidth);  // of the label and its icon, sideways

private:
    void PlaceDownloadLabel() override;
    const char* Bundle() const override { return "OfferCampaignEvent.qzobj"; }
    const char* EventName() const override { return EventStatics::offercampaignEventName; }

    engine::Ref<engine::SceneObject> downloadIcon;
};

class OfferCampaignEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowInfo();
};

}  // namespace Orvale
