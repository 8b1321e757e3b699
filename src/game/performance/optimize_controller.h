#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace Orvale {

class PerformanceController;
class ResolutionController;

// Holds the PerformanceType, which says how much the device can draw. At first this is the type that was
// measured, and later the one that the player has chosen. The class also has a panel for developers, which
// stays hidden until OnCheat.
class OptimizeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The settings key of the player's choice.
    static constexpr auto PrefResoulutionIndex = "ResoulutionIndex";

    static const engine::Ref<OptimizeController>& Instance();  // empty before the first controller is created

    // HIGH if there is no controller.
    static PerformanceType GetCurPerformance();
    void SetPerformanceType(PerformanceType type);  // also sets the frame rate, but stores nothing
    // Applies and stores the player's choice; `index` is a PerformanceType. Without `immediately`, the
    // picture's resolution changes when the next battle begins.
    void SetCurIndexResoulution(int index, bool immediately = true);
    PerformanceType AutoPerformanceType = PerformanceType::LOW;  // the measured type

    engine::Event<> OnBattleLoaded;  // a battle begins, or goes on after a pause
    void OnBattleEnded();            // to be called when a battle ends or pauses

    std::string GetStructTrackingPerformance() const;  // the measured and the present type, for analytics

    // ---- The panel for developers
    void OnCheat();  // shows or hides the panel
    void OnBtnMinimizeClick();
    void OnWeatherChange(bool on);
    void OnUseLogChange(bool on);  // if `on` is false, only errors are logged
    void OnUseFogChange(bool on);
    void OnUseLightChange(bool on);

private:
    void OnCreate() override;
    void OnBeginDrag(const engine::Touch& touch) { cachePosition = touch.position; }
    void OnDrag(const engine::Touch& touch);

    engine::Ref<engine::SceneObject> Root;                    // the panel
    std::vector<engine::Ref<engine::SceneObject>> Minimizes;  // the parts that a minimised panel hides
    engine::Ref<engine::TouchArea> dragArea;
    engine::Ref<engine::Toggle> Weather, UseLog, UseFog, UseLight;
    engine::Ref<PerformanceController> performanceController;
    engine::Ref<ResolutionController> resoulutionController;

    PerformanceType performanceType = PerformanceType::HIGH;
    engine::Vec2 cachePosition;  // where the finger that drags the panel was in the last frame
    bool isMinimize = false;
};

}  // namespace Orvale
