#pragma once

#include <functional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "ui/busy_view.h"

namespace Orvale {

class LuckySpinnerSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();

    SlotPrize prize;
    engine::Ref<engine::SceneObject> border;  // shows where a spin stands

private:
    int id = 0;  // of its row
    bool showName = false;
    engine::Ref<engine::Label> txtValue;
    engine::Ref<engine::Image> imgReward;
};

// What the spinner and the event's wheel share. The prize of a spin is owed before anything turns, and is
// handed over at the landing; if the screen goes first, on the map.
class PrizeWheelView : public BusyView {
    DESCRIBED(BusyView)
public:
    void Show() override;
    void Init();

protected:
    void OnDisable() override;
    std::vector<SlotPrize> Prizes() const;
    void WatchAd(std::function<void()> watched);
    void BeginSpin(engine::Routine<> turning, int slot);

    std::vector<engine::Ref<LuckySpinnerSlot>> slots;

private:
    engine::Routine<> RunSpin(std::shared_ptr<engine::Routine<>> turning, int slot);
    void ShowPanelReward(const Prize& prize);
    void OnButtonClosePanelReward();

    engine::Ref<engine::CanvasGroup> panelReward;
    engine::Ref<engine::SceneObject> rewardCard;
    engine::Ref<engine::Image> imgCurrency;
    engine::Ref<engine::Label> txtValueReward;
    engine::Ref<engine::CanvasParticles> fxReward;
    float closableAt = 0;
};

}  // namespace Orvale
