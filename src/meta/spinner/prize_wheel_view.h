#pragma once

#include <functional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "ui/busy_view.h"

namespace Orvale {

// A slot of the wheel.
class LuckySpinnerSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();  // reads the prize from its table, and shows it

    SlotPrize prize;
    engine::Ref<engine::SceneObject> border;  // a frame that marks the slot

private:
    int id = 0;             // the row of ConfigLuckySpinnerReward with the slot's prize
    bool showName = false;  // whether a box also shows its name
    engine::Ref<engine::Label> txtValue;
    engine::Ref<engine::Image> imgReward;
};

// The base of the spinner (LuckySpinner) and of the wheel in the Outbreak (LuckyWheel). Before the wheel
// turns, the prize is already chosen and saved in OwedPrizes, so that it can't get lost. The player gets the
// prize when the wheel stops, or on the map if the screen has closed by then.
class PrizeWheelView : public BusyView {
    DESCRIBED(BusyView)
public:
    void Show() override;
    void Init();  // reads the prizes of all slots from the table

protected:
    void OnDisable() override;
    std::vector<SlotPrize> Prizes() const;
    void WatchAd(std::function<void()> watched);  // calls `watched` if the player has earned a spin
    // Runs `turning`, which shows how the wheel turns and stops at `slot`, and then hands over the slot's
    // prize.
    void BeginSpin(engine::Routine<> turning, int slot);

    std::vector<engine::Ref<LuckySpinnerSlot>> slots;

private:
    engine::Routine<> RunSpin(std::shared_ptr<engine::Routine<>> turning, int slot);
    void ShowPanelReward(const Prize& prize);  // only for cash and gold; cards and boxes have a popup
    void OnButtonClosePanelReward();

    engine::Ref<engine::CanvasGroup> panelReward;
    engine::Ref<engine::SceneObject> rewardCard;
    engine::Ref<engine::Image> imgCurrency;
    engine::Ref<engine::Label> txtValueReward;
    engine::Ref<engine::CanvasParticles> fxReward;
    float closableAt = 0;  // the game time from which the player can close the panel
};

}  // namespace Orvale
