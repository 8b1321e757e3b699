#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// Stands in for a start button while the mission's bundles are missing: their size, a button that fetches
// them, and the progress. It cannot fetch all content at once yet.
class DownloadSceneUGUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    static bool IsDownloading();

    // Its DownloadSceneActionEvent names `screen`.
    void CheckDownloadScene(const Names& scenes, const engine::TypeInfo& screen, const Names& others,
                            const Names& guns);
    void OnDownloadClick();
    void Hide() { Object().SetActive(false); }

private:
    void OnFrame() override;
    void ShowDownloading(bool isRunning);
    void DownloadDone();

    engine::Ref<engine::Button> _btnDownload;
    engine::Ref<engine::Label> Capacity, _progressDownloadValue;

    Names bundleShow;
    std::string _downloadViewType;
};

}  // namespace Orvale
