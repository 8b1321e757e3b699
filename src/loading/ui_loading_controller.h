#pragma once

#include <functional>
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "loading/progressable.h"

namespace Orvale {

// The bar of the loading screen.
class UILoadingController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetObject(IProgressable* obj);
    void UpdateProgress();
    void UpdateAll() { UpdateProgress(); }
    void SetManualProcess(float v) { manualProcessValue = std::min(v, 1.0f); }  // without an object
    void SetDetailDownload(std::string s) { detailDownloadInfos = std::move(s); }

    bool isManualProcess = false;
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
