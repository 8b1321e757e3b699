#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct Resolution {
    int width = 0, height = 0, refreshRate = 60;
    bool operator==(const Resolution&) const = default;
};

// Sets the resolution in which battles are drawn, for each PerformanceType. The window keeps its size, and
// the picture is stretched over it.
class ResolutionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int index);  // `index` is a PerformanceType, here and in the next function
    // Without `immediately`, the picture's resolution changes when the next battle begins.
    void SetCurIndexResoulution(int index, bool immediately);

    void OnBattleLoaded();  // applies the resolution for battles
    void OnBattleEnded();   // applies the window's resolution

    // The factor for the positions of touches. It is always 1, as only the picture is scaled, not the screen.
    float GetCurrentResolutionsRatio() const { return 1; }

    const std::vector<Resolution>& Resolutions() const { return resolutions; }

private:
    void FindResolutions();
    void ShowResolutions(int selected);
    void Apply(const Resolution& resolution) const;
    void OnHeightResolutionChange(const std::string& text);

    // On the developers' panel: a button for each resolution, and a field for any number of lines.
    engine::ListOf<engine::Button> chooser;
    engine::Ref<engine::TextField> HeightResolutionInput;
    // The factor for the picture's width and height, by PerformanceType. If the scaled picture would have 720
    // lines or fewer, it is not scaled at all.
    std::vector<float> resolutionsRatio{0.7f, 0.85f, 1};
    // The fewest lines of a scaled picture, by PerformanceType. Because of the rule above, 720 has no effect.
    std::vector<int> minHeightResolutionRange{720, 800, 720};

    std::vector<Resolution> resolutions;  // by PerformanceType
    Resolution curResolution;             // the window's resolution
};

}  // namespace Orvale
