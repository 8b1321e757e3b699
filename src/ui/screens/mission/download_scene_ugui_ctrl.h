#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

// Stands in for a start button while a battle's bundles are missing: their size, a button that fetches them,
// and the progress. A download goes on while the player looks at other screens; a panel that asks for a part
// of it shows how far it is.
class DownloadSceneUGUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    static bool IsDownloading();

    // By names without suffix. Its DownloadSceneActionEvent names `screen`.
    void CheckDownloadScene(const Names& scenes, const engine::TypeInfo& screen, const Names& others,
                            const Names& guns);
    void OnDownloadClick();
    void OnDownloadAllClick();  // all content of the game
    void Hide() { Object().SetActive(false); }

private:
    void OnFrame() override;
    void ShowDownload();
    void ShowDownloading();
    void Begin();
    void DownloadSceneAndBundles();
    void DownloadDone();
    bool IsForTower() const;

    engine::Ref<engine::Button> _btnDownload;
    engine::Ref<engine::Label> Capacity, _progressDownloadValue, _progressDownloadSizeDetail;

    Names bundleShow;
    std::string _downloadViewType;
    WatchedDownload watch;
};

}  // namespace Orvale
