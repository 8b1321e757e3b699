#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/ui/dropdown.h"
#include "engine/ui/widgets.h"

namespace Orvale {

enum class NativeAdsEvent : int;

// A panel for developers. It shows the state of one placement of native ads (the ads inside of screens, see
// NativeAdsManager), and the latest messages about all placements.
class NativeAdsDebugger : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto kTemplate = "UI/Console/NativeAds";

    void Init(std::vector<std::string> placementNames);
    // `event` says whether the placement has appeared (PlacementShow) or disappeared (PlacementHide).
    void ShowEvent(NativeAdsEvent event, const std::string& placement);
    void ShowMessage(const std::string& message, bool isError);

private:
    struct Line {
        std::string text;
        bool isError;
    };

    void OnFrame() override;
    std::string Chosen() const {
        return placements->Options()[static_cast<std::size_t>(placements->Chosen())];
    }

    engine::Ref<engine::Dropdown> placements;   // chooses the placement; the first option is "None"
    engine::Ref<engine::Dropdown> adUnitTypes;  // has only the option "Live"
    engine::Ref<engine::Toggle> autoChange;     // whether the panel changes to each placement that appears
    engine::Ref<engine::Label> figures;         // timers and counters of the chosen placement
    engine::ListOf<engine::Label> lines;        // shows `latest`
    std::deque<Line> latest;                    // the latest messages, the oldest first
};

}  // namespace Orvale
