#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The player's progress on this device beside his copy in the cloud. He takes the one or the other.
class SyncDataGui : public View {
    DESCRIBED(View)
public:
    DESCRIBED_NESTED_ENUM(SyncType, int, None = 0, Upload = 1, Download = 2)

    void ShowMe();
    void HideMe();
    void SetButtonStatus(SyncType status);

    static inline engine::PerRun<float> POPUP_WAITING_TIMEOUT{17};  // seconds for an answer

private:
    void Render(UIState*) override { ShowMe(); }
    std::string GetBackWarning() const override;
    void OnFrame() override;
    void OnButtonUploadDataClick();
    void OnButtonDownloadDataClick();
    void OnButtonCancelClick();
    void Begin(SyncType type);

    engine::Ref<engine::Label> txtLocalPower, txtLocalGolds, txtLocalCashes;
    engine::Ref<engine::Label> txtCloudPower, txtCloudGolds, txtCloudCashes;
    engine::Ref<engine::SceneObject> cloudGroupInfo, cloudNoDataInfo, localWaiting, cloudWaiting;
    engine::Ref<engine::Button> btnLocalAction, btnCloudAction, btnCancel;
    SyncType currentSyncType = SyncType::None;
    std::optional<double> waitingTimeout;
};

}  // namespace Orvale
