#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/parts/watched_download.h"

namespace Orvale {

// Fetches content ahead of time, at the player's wish: what the first hundred missions need, or all there is.
// A download goes on when the settings are closed.
class DownloadAllController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsOffered();  // there is a content server
    static bool IsDownloading();
    static void ClearCache();  // what is left is counted again when the panel opens

private:
    enum Choice { Lite, All };
    using Names = std::vector<std::string>;

    void OnEnable() override;
    void OnFrame() override;
    engine::Routine<> GetBundleInfo();
    void Refresh();
    void ShowChoice(Choice choice, const std::string& caption, int sizeText, bool isOpen);

    void OnDownloadLiteClick() { OnClick(Lite); }
    void OnDownloadAllClick() { OnClick(All); }
    void OnClick(Choice choice);
    void Begin(Choice choice);
    void DownloadSceneAndBundles();
    void DownloadDone();

    engine::Ref<engine::SceneObject> content, loading;
    std::vector<engine::Ref<engine::Button>> buttons;
    std::vector<engine::Ref<engine::Label>> captions, sizes;
    std::vector<engine::Ref<engine::SceneObject>> spinners;
    WatchedDownload watch;
};

}  // namespace Orvale
