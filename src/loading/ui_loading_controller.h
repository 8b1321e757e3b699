#pragma once

#include <functional>
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "loading/progressable.h"

namespace Orvale {

// The progress bar of the loading screen, with the text "LOADING . . . 50%". The bar shows the progress of an
// object. Without an object and with `isManualProcess`, it shows the value of SetManualProcess instead. The
// game only uses it with an object. "Process" means progress in these names.
class UILoadingController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetObject(IProgressable* obj);     // null for no object
    void UpdateProgress();                  // has to be called in each frame
    void UpdateAll() { UpdateProgress(); }  // another name for UpdateProgress
    void SetManualProcess(float v) { manualProcessValue = std::min(v, 1.0f); }     // from 0 to 1
    void SetDetailDownload(std::string s) { detailDownloadInfos = std::move(s); }  // the text shows nowhere

    bool isManualProcess = false;
    // Called when the object has finished, and when the value of SetManualProcess has reached 1.
    std::function<void()> onDownloadFinished, onManualDownloadFinish;

private:
    void OnFrame() override;
    void FollowObject();
    void FollowManualValue();

    engine::Ref<engine::Image> progress;
    engine::Ref<engine::Label> caption;

    IProgressable* progressableObject = nullptr;
    ProgressableStatus curStatus = ProgressableStatus::Pending;
    float manualProcessValue = 0;
    std::string detailDownloadInfos;
};

}  // namespace Orvale
