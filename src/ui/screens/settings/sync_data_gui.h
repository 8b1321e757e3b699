#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// This popup shows the save on this device beside the copy in the cloud, with power, gold and cash of each.
// The player either uploads his save, which replaces the copy, or downloads the copy, which replaces his
// save.
class SyncDataGui : public View {
    DESCRIBED(View)
public:
    DESCRIBED_NESTED_ENUM(SyncType, int, None = 0, Upload = 1, Download = 2)

    void ShowMe();                          // fills the popup, unless it is waiting for the server
    void HideMe();                          // closes the popup
    void SetButtonStatus(SyncType status);  // `status` is what the popup is waiting for from now on

    // Seconds after which the popup closes if the server doesn't answer.
    static inline engine::PerRun<float> POPUP_WAITING_TIMEOUT{17};

private:
    void Render(UIState*) override { ShowMe(); }
    std::string GetBackWarning() const override;
    void OnFrame() override;
    void OnButtonUploadDataClick();
    void OnButtonDownloadDataClick();
    void OnButtonCancelClick();
    void Begin(SyncType type);  // begins to wait for the server

    engine::Ref<engine::Label> txtLocalPower, txtLocalGolds, txtLocalCashes;
    engine::Ref<engine::Label> txtCloudPower, txtCloudGolds, txtCloudCashes;
    engine::Ref<engine::SceneObject> cloudGroupInfo, cloudNoDataInfo, localWaiting, cloudWaiting;
    engine::Ref<engine::Button> btnLocalAction, btnCloudAction, btnCancel;
    SyncType currentSyncType = SyncType::None;  // what the popup is waiting for
    std::optional<double> waitingTimeout;       // the real time at which the popup stops waiting, and closes
};

}  // namespace Orvale
