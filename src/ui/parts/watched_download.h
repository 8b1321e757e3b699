#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace Orvale {

// The watch that a panel keeps over the bundles that it fetches. The game asks for a set of them again and
// again, which only restarts a stalled one; when the network has failed five times in a row, the panel gives
// up.
class WatchedDownload {
public:
    using Action = std::function<void()>;
    using Names = std::vector<std::string>;

    // Not offline, nor while another download keeps the game busy: then a notice says why, as soon as no
    // popup is in its way.
    static bool MayBegin(bool isBusy);

    void Begin();
    void Update(engine::SceneObject& panel, const Action& askAgain, const Action& giveUp);  // each frame
    static void KeepContent(const Names& files);  // scenes and skins that have come are used at once

private:
    void Answer(bool isReachable, const Action& askAgain, const Action& giveUp);

    float checkedAt = 0;
    int failures = 0;
};

}  // namespace Orvale
