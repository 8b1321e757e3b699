#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace Orvale {

// Watches a download for the panel that shows its progress. Every 5 seconds it checks the network. If the
// network is there, the panel requests its files again: this only restarts a download that has stalled. If
// five checks in a row fail, the panel gives up.
class WatchedDownload {
public:
    using Action = std::function<void()>;
    using Names = std::vector<std::string>;

    // Whether a download can begin. If there is no network, or another download runs (`isBusy`), the result
    // is false. A message box then tells the player why, after any popup that is open.
    static bool MayBegin(bool isBusy);

    void Begin();  // begins to watch, not to download
    // Call this in each frame. `askAgain` requests the files again, and `giveUp` ends the download.
    void Update(engine::SceneObject& panel, const Action& askAgain, const Action& giveUp);
    static void KeepContent(const Names& files);  // makes downloaded scenes and skins usable at once

private:
    // Handles the result of a check.
    void Answer(bool isReachable, const Action& askAgain, const Action& giveUp);

    float checkedAt = 0;  // when the network was checked last
    int failures = 0;     // checks in a row that have failed
};

}  // namespace Orvale
