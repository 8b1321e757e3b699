#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace Orvale {

class PerformanceController;
class ResolutionController;

// Decides how much the device can draw: what was measured, until the player chooses otherwise. It also holds
// a panel for developers, hidden until OnCheat.
class OptimizeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto PrefResoulutionIndex = "ResoulutionIndex";  // where the choice is stored

    static const engine::Ref<OptimizeController>& Instance();  // the latest one; absent in scenes without

    // HIGH in scenes without a controller.
    static PerformanceType GetCurPerformance();
    void SetPerformanceType(PerformanceType type);  // sets the frame rate too
    // The player's choice. Unless it is wanted immediately, the picture changes with the next battle.
    void SetCurIndexResoulution(int index, bool immediately = true);
    PerformanceType AutoPerformanceType = PerformanceType::LOW;  // as measured

    engine::Event<> OnBattleLoaded;  // also when a battle goes on after a pause
    void OnBattleEnded();            // also at a pause

    std::string GetStructTrackingPerformance() const;  // for analytics

    // ---- The panel
    void OnCheat();
    void OnBtnMinimizeClick();
    void OnWeatherChange(bool on);
    void OnUseLogChange(bool on);  // errors are always logged
    void OnUseFogChange(bool on);
    void OnUseLightChange(bool on);

private:
    void OnCreate() override;
    void OnBeginDrag(const engine::Touch& touch) { cachePosition = touch.position; }
    void OnDrag(const engine::Touch& touch);

    engine::Ref<engine::SceneObject> Root;  // the panel
    std::vector<engine::Ref<engine::SceneObject>> Minimizes;
    engine::Ref<engine::TouchArea> dragArea;
    engine::Ref<engine::Toggle> Weather, UseLog, UseFog, UseLight;
    engine::Ref<PerformanceController> performanceController;
    engine::Ref<ResolutionController> resoulutionController;

    PerformanceType performanceType = PerformanceType::HIGH;
    engine::Vec2 cachePosition;
    bool isMinimize = false;
};

}  // namespace Orvale
