#pragma once

#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The download panel of the older mission screen, which only hid it. DownloadSceneUGUICtrl has its place.
class DownloadSceneCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    static inline engine::PerRun<bool> IsSceneDownloading;  // by any of these panels

    // By names without suffix. The kind of battle is of no matter.
    void CheckDownloadScene(const std::string& scene, int kind, const Names& others);
    void OnDownloadClick();
    void Hide() { Object().SetActive(false); }
    const Names& DownloadBundles();
    bool IsSameDownloadContent(const std::string& scene, const Names& others) const {
        return scene == _mainSceneDownload && others == _otherBundles;
    }

private:
    void OnPhysicsStep() override;
    void Show(bool isDownloading);
    void ShowDownload() { Show(false); }
    void ShowDownloading() { Show(true); }
    void DownloadSceneAndBundles();
    void DownloadDone();
    void AnswerCheck(bool wasOnline, bool isReachable);

    engine::Ref<engine::SceneObject> _downloadDescription, _downloadingDescrition;
    engine::Ref<engine::Label> _progressDownloadValue, _progressDownloadSizeDetail;
    engine::Ref<engine::Button> _btnDownload;

    std::string _mainSceneDownload, _strDownloading;
    Names _otherBundles, _downloadBundles;
    float _timeToRetryCheckingNetwork = 0, _percentDownload = 0;
    int _retryDownloadingCounter = 0;
    bool _isDownloading = false;
};

}  // namespace Orvale
