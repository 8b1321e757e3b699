#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

// A part of the settings screen, with which the player downloads content before he needs it: either what the
// first hundred missions need (Lite), or everything (All). The download goes on when he closes the settings.
class DownloadAllController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsOffered();  // whether there is a content server
    static bool IsDownloading();
    // Forgets which files are missing. They are looked for again when the panel opens.
    static void ClearCache();

private:
    enum Choice { Lite, All };
    using Names = std::vector<std::string>;

    void OnEnable() override;
    void OnFrame() override;
    engine::Routine<> GetBundleInfo();  // finds out which files are missing
    void Refresh();                     // shows what is left to download
    // `sizeText` is the id of the text below the caption. `isOpen` tells whether the player can press the
    // button.
    void ShowChoice(Choice choice, const std::string& caption, int sizeText, bool isOpen);

    void OnDownloadLiteClick() { OnClick(Lite); }
    void OnDownloadAllClick() { OnClick(All); }
    void OnClick(Choice choice);  // shows the spinner, and calls Begin a little later
    void Begin(Choice choice);
    void DownloadSceneAndBundles();  // requests the files, also once more if the download has stalled
    void DownloadDone();

    engine::Ref<engine::SceneObject> content, loading;  // either `content` or `loading` shows
    // Each list has one entry for Lite and one for All.
    std::vector<engine::Ref<engine::Button>> buttons;
    std::vector<engine::Ref<engine::Label>> captions, sizes;
    std::vector<engine::Ref<engine::SceneObject>> spinners;
    WatchedDownload watch;  // restarts a download that has stalled, or gives up
};

}  // namespace Orvale
