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

// Fetches what the next missions need while the player is on the map, in blocks that a later run goes on
// with. Once a run, from the third won mission on; it rests during battles, without a network and while
// anything else downloads. The files become packaged ones, from the player's folder.
class SilentPartialDownloadController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyState { None, Init, Download, Done };

    static engine::PerRun<engine::Ref<SilentPartialDownloadController>> Instance;

    MyState myState = MyState::None;
    int missionStart = 20, missionEnd = 29;
    std::vector<std::string> ListToDownload;  // without suffix

    // Files that the player fetches himself now, or that he has.
    void CanceledDownloadBundles(const std::vector<std::string>& files);

private:
    struct DownloadItem {
        std::string url, filename;
        std::int64_t downloadedBytes = 0, totalBytes = -1;  // -1: the server hasn't told
        bool isPaused = false, isDone = false, isCanceled = false;
        std::string etag;
    };

    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;

    void Begin();
    bool MayDownload() const;
    engine::Routine<> DownloadRoutine();
    engine::Routine<> Fetch();
    engine::Routine<bool> AskSize();
    engine::Routine<bool> FetchBlock();  // false after the last one
    void StartAgainIfChanged();
    void Finish();

    DownloadItem& Item() { return downloadList[currentIndex]; }

    std::vector<DownloadItem> downloadList;
    std::size_t currentIndex = 0;
};

}  // namespace Orvale
