#include "services/ads/native_ads_debugger.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "services/ads/native_ads_placement_controller.h"

namespace Orvale {

DESCRIBE(NativeAdsDebugger, placements, adUnitTypes, autoChange, figures, lines)

using engine::Format;

void NativeAdsDebugger::Init(std::vector<std::string> placementNames) {
    placementNames.insert(placementNames.begin(), "None");
    placements->SetOptions(std::move(placementNames));
    adUnitTypes->SetOptions({"Live"});
}

void NativeAdsDebugger::ShowEvent(NativeAdsEvent event, const std::string& placement) {
    if (!DSystem::instance()->UsesCheats()) return;
    ShowMessage(Format("{0}: \"{1}\"", event, placement), /*isError=*/false);
    if (!autoChange->IsOn()) return;
    constexpr int kNone = 0;
    const auto& options = placements->Options();
    if (event == NativeAdsEvent::PlacementShow)
        placements->Choose(static_cast<int>(std::ranges::find(options, placement) - options.begin()));
    else if (Chosen() == placement)
        placements->Choose(kNone);
}

void NativeAdsDebugger::ShowMessage(const std::string& message, bool isError) {
    constexpr std::size_t kMostLines = 10;
    if (!DSystem::instance()->UsesCheats()) return;
    engine::log::Info("Native ads debug: " + message);
    latest.push_back({Format("{0:0.00}    {1}", engine::Time::RealNow(), message), isError});
    if (latest.size() > kMostLines) latest.pop_front();
    lines.Show(latest, [](engine::Label& label, const Line& line) {
        label.SetText(line.text);
        label.SetColour(line.isError ? engine::Palette::Coral : engine::Palette::Text);
    });
}

void NativeAdsDebugger::OnFrame() {
    const auto& manager = NativeAdsManager::Instance;
    const NativeAdsPlacementController* chosen = manager ? manager->ControllerOf(Chosen()) : nullptr;
    figures->SetActive(chosen && DSystem::instance()->UsesCheats());
    if (!figures->IsActive()) return;
    figures->SetText("Refresh timer: {0:0.00}\nRetry timer: {1:0.00}\nRetry count: {2}\nAd status: {3}",
                     chosen->RefreshTimer, chosen->RetryTimer, chosen->RetryCount, chosen->Status);
}

}  // namespace Orvale
