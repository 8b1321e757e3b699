#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace engine {
class WebRequest;
}

namespace Orvale {

// Downloads content in the background, so that the player need not wait for it later: everything that the
// missions from `missionStart` to `missionEnd` need, and the files in the list "ListBundlePreDownload".
//
// The downloads begin when the player has won three missions and is on the map. They pause during battles,
// without a network, and while anything else is downloaded. Files are downloaded in blocks. If the game
// closes before a file is complete, the next run goes on after the last block. A complete file stays among
// the player's files, and the game then uses it like a file that was installed with it.
class SilentPartialDownloadController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyState { None, Init, Download, Done };  // Init: waits until the downloads may begin

    static engine::PerRun<engine::Ref<SilentPartialDownloadController>> Instance;

    MyState myState = MyState::None;
    int missionStart = 20, missionEnd = 29;
    std::vector<std::string> ListToDownload;  // names of bundles, without suffix

    // Leaves out these files, because the player has begun to download them himself.
    void CanceledDownloadBundles(const std::vector<std::string>& files);

private:
    struct DownloadItem {
        std::string url, filename;
        std::int64_t downloadedBytes = 0, totalBytes = -1;  // -1 if the server doesn't tell the size
        bool isPaused = false, isDone = false, isCanceled = false;
        std::string etag;  // the server's name for this version of the file
    };

    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;

    void Begin();  // lists the files that are missing, and starts the downloads
    bool MayDownload() const;
    engine::Routine<> DownloadRoutine();
    // The next functions work on the current file.
    engine::Routine<> Fetch();
    engine::Routine<bool> AskSize();     // false if the server doesn't answer
    engine::Routine<bool> FetchBlock();  // false when no other block is needed
    void StartAgainIfChanged();
    void Finish();  // checks the complete file, and lets the game use it

    DownloadItem& Item() { return downloadList[currentIndex]; }  // the current file

    std::vector<DownloadItem> downloadList;
    std::size_t currentIndex = 0;  // in downloadList
};

}  // namespace Orvale
