#include "game/performance/resolution_controller.h"

#include <algorithm>

#include "engine/input/screen.h"
#include "engine/math/numbers.h"
#include "engine/render/display.h"
#include "game/performance/optimize_controller.h"

namespace Orvale {

using engine::Display, engine::ToInt;

DESCRIBE(ResolutionController, chooser, HeightResolutionInput, resolutionsRatio, minHeightResolutionRange)

namespace {

constexpr int kLeastHeight = 720;  // lines

Resolution ResolutionOfWindow() {
    const engine::Vec2 size = engine::Screen::Size();
    return {ToInt(size.x), ToInt(size.y), Display::RefreshRate()};
}

}  // namespace

void ResolutionController::Init(int index) {
    FindResolutions();
    SetCurIndexResoulution(index, /*immediately=*/false);
    HeightResolutionInput->submitted.Add(this, &ResolutionController::OnHeightResolutionChange);
}

void ResolutionController::FindResolutions() {
    curResolution = ResolutionOfWindow();
    resolutions.clear();
    for (std::size_t i = 0; i < resolutionsRatio.size(); ++i) {
        const float ratio = resolutionsRatio[i];
        Resolution scaled = curResolution;
        scaled.width = ToInt(static_cast<float>(curResolution.width) * ratio);
        scaled.height = ToInt(static_cast<float>(curResolution.height) * ratio);
        if (scaled.height <= kLeastHeight) {
            scaled = curResolution;
        } else if (const int least = minHeightResolutionRange.at(i); scaled.height < least) {
            scaled.width = least * curResolution.width / curResolution.height;
            scaled.height = least;
        }
        resolutions.push_back(scaled);
    }
}

void ResolutionController::SetCurIndexResoulution(int index, bool immediately) {
    ShowResolutions(index);
    OptimizeController::Instance()->SetPerformanceType(static_cast<PerformanceType>(index));
    if (immediately) OnBattleLoaded();  // applies the resolution, also outside of a battle
}

void ResolutionController::ShowResolutions(int selected) {
    chooser.Show(resolutions, [selected](engine::Button& button, const Resolution& resolution, int index) {
        button.SetText("{0} x {1} @ {2}Hz", resolution.width, resolution.height, resolution.refreshRate);
        button.SetInteractable(index != selected);
        button.SetClick([index] { OptimizeController::Instance()->SetCurIndexResoulution(index); });
    });
}

void ResolutionController::OnBattleLoaded() {
    if (curResolution != ResolutionOfWindow()) FindResolutions();
    Apply(resolutions.at(static_cast<std::size_t>(OptimizeController::GetCurPerformance())));
}

// Outside of battles the picture has the window's full resolution, which is the last one in the list.
void ResolutionController::OnBattleEnded() {
    if (curResolution != ResolutionOfWindow()) FindResolutions();
    Apply(resolutions.back());
}

// Width and height are scaled by the same factor, so only the height is used.
void ResolutionController::Apply(const Resolution& resolution) const {
    const float scale = static_cast<float>(resolution.height) / static_cast<float>(curResolution.height);
    Display::Settings().pictureScale = std::min(scale, 1.0f);
}

void ResolutionController::OnHeightResolutionChange(const std::string& text) {
    const int height = engine::ParseInt(text).value_or(0);
    if (height > 0)
        Apply({height * curResolution.width / curResolution.height, height, curResolution.refreshRate});
}

}  // namespace Orvale
