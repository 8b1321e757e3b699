#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct Resolution {
    int width = 0, height = 0, refreshRate = 60;
    bool operator==(const Resolution&) const = default;
};

// How large the world is drawn in battles, for each PerformanceType. The picture is stretched over the
// window, which stays as it is.
class ResolutionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int index);
    void SetCurIndexResoulution(int index, bool immediately);

    void OnBattleLoaded();
    void OnBattleEnded();

    // How much smaller touches are than on a screen that isn't scaled. Here only the picture is.
    float GetCurrentResolutionsRatio() const { return 1; }

    const std::vector<Resolution>& Resolutions() const { return resolutions; }

private:
    void FindResolutions();
    void ShowResolutions(int selected);
    void Apply(const Resolution& resolution) const;
    void OnHeightResolutionChange(const std::string& text);

    engine::ListOf<engine::Button> chooser;
    engine::Ref<engine::TextField> HeightResolutionInput;
    // One for each PerformanceType. Up to 720 lines nothing is scaled.
    std::vector<float> resolutionsRatio{0.7f, 0.85f, 1};
    std::vector<int> minHeightResolutionRange{720, 800, 720};

    std::vector<Resolution> resolutions;
    Resolution curResolution;  // of the window
};

}  // namespace Orvale
