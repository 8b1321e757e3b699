#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

// A panel in the place of a battle's start button, as long as bundles of the battle have to be downloaded. It
// shows their size and a download button, and then the progress. The download continues while the player
// looks at other screens. If the download contains everything that another such panel needs, this panel shows
// the progress, too.
class DownloadSceneUGUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    static bool IsDownloading();  // whether any of these panels has a download running

    // Shows the panel for these bundles, whose names have no suffix. `screen` is the screen with the panel:
    // when the download has ended, a DownloadSceneActionEvent tells this screen. `others` are the enemies.
    void CheckDownloadScene(const Names& scenes, const engine::TypeInfo& screen, const Names& others,
                            const Names& guns);
    void OnDownloadClick();
    void OnDownloadAllClick();  // downloads all content of the game
    void Hide() { Object().SetActive(false); }

private:
    void OnFrame() override;
    void ShowDownload();             // the button and the size
    void ShowDownloading();          // the progress
    void Begin();                    // starts a new download
    void DownloadSceneAndBundles();  // asks for the files of the download that runs
    void DownloadDone();
    bool IsForTower() const;  // whether the panel belongs to the tower's screen

    engine::Ref<engine::Button> _btnDownload;
    // `Capacity` shows how large the download is.
    engine::Ref<engine::Label> Capacity, _progressDownloadValue, _progressDownloadSizeDetail;

    Names bundleShow;               // the files that this panel needs, with their suffix
    std::string _downloadViewType;  // the type name of the screen with this panel
    WatchedDownload watch;          // notices when the download stalls
};

}  // namespace Orvale
