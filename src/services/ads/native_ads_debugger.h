#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/ui/dropdown.h"
#include "engine/ui/widgets.h"

namespace Orvale {

enum class NativeAdsEvent : int;

// Shows developers what becomes of the ads inside screens: one placement, and the latest lines of all.
class NativeAdsDebugger : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto kTemplate = "UI/Console/NativeAds";

    void Init(std::vector<std::string> placementNames);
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

    engine::Ref<engine::Dropdown> placements, adUnitTypes;
    engine::Ref<engine::Toggle> autoChange;  // follows the slot that is in view
    engine::Ref<engine::Label> figures;
    engine::ListOf<engine::Label> lines;
    std::deque<Line> latest;
};

}  // namespace Orvale
