#pragma once

#include "engine/data/date_time.h"
#include "engine/ui/widgets.h"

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

private:
    void OnFrame() override;
    void NeedDownloadEvent();
    void DownloadEvent();
    void UpdateDownloadData();
    void StopDownload();
    void UpdateEventTime();
    static void ShowPopupUnstableNetwork();

    engine::Ref<engine::SceneObject> goDownload;
    int skipframe = 0;                   // in which all was there
    float timewaiting = 0, lastpercent = 0;
};

}  // namespace Orvale
