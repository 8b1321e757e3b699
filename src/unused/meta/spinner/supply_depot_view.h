#pragma once

#include <vector>

#include "ui/actions/shop_actions.h"
#include "ui/view.h"
#include "unused/meta/spinner/control_timing_gift.h"

namespace Orvale {

enum class TGSpinType { Free, Ads, Gold };
enum TGItemPanel { TimingGiftCash, TimingGiftGold, TimingGiftConsumable };  // the reels

// The older slot machine as a screen. Reels, gifts, prices and video buttons are those of the
// ControlTimingGift on its object. Nothing opens it, and nothing should: it takes gold for a spin that never
// runs.
class SupplyDepotView : public View {
    DESCRIBED(View)
public:
    void Init();
    void Show() override;
    void Hide() override;
    void OnCloseClick();
    void CorrectPosition(int reel);
    ControlTimingGift& Machine() const { return *Get<ControlTimingGift>(); }

    void EnabledButtonFreeSpin(bool enabled, int reel) { Machine().EnabledButtonFreeSpin(enabled, reel); }
    bool IsBtnSpinSlot1Enable() const { return IsVideoEnabled(TimingGiftCash); }
    bool IsBtnSpinSlot2Enable() const { return IsVideoEnabled(TimingGiftGold); }
    bool IsBtnSpinSlot3Enable() const { return IsVideoEnabled(TimingGiftConsumable); }

    // No reel ever turns here.
    void Spin(int) {}
    void CheckFreeSpin() {}
    void CheckAdsSpin() {}
    void SetSpin(int) {}
    void SetFreeSpin(int) {}
    void SetVideoSpin(int) {}
    void ClickSpinVideo(int) {}
    void EnabledButtonGoldSpin(bool, int) {}
    void CheckingStatusSpinSlot1() {}
    void CheckingStatusSpinSlot2() {}
    void CheckingStatusSpinSlot3() {}
    void UpdateFreeSpinLabel() {}
    void NotificationListener() {}

    // No spin is counted, so there is never a milestone to claim.
    void ComputeMileStoneAvailable() {}
    void UpdateSpinProgressInfo() {}
    void ResetMilestone() {}
    void OnClaimMilestoneReward01() {}
    void OnClaimMilestoneReward02() {}
    void OnClaimMilestoneReward03() {}

    TGSpinType currentSpintType = TGSpinType::Free;

private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const SupplyDepotUIActionEvent& event);
    void BindButtons();
    void BeginSpin(TGSpinType type);
    bool IsVideoEnabled(TGItemPanel reel) const;

    engine::Ref<engine::Image> centerBg;
    engine::Ref<engine::Button> notifyButton, hideInfoButton;
    std::vector<engine::Ref<engine::Button>> btnClaim;
    float cellHeight = 115;
    std::vector<engine::Ref<TimingGiftReel>> reels;
    bool isInit = false, lastSpiningValue = false;
};

// A milestone's cell. It shows what its template holds.
class SupplyDepotReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup() {}
    bool OnClaimMilestoneReward() { return false; }
};

}  // namespace Orvale
