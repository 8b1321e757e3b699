#pragma once

#include "meta/spinner/unused/control_timing_gift.h"
#include "ui/actions/shop_actions.h"
#include "ui/view.h"

namespace Orvale {

enum class TGSpinType { Free, Ads, Gold };

// The older slot machine as a screen. Reels, gifts, prices and video buttons are those of the
// ControlTimingGift on its object. Nothing opens it, and nothing should: it takes gold for a spin that never
// runs.
class SupplyDepotView : public View {
    DESCRIBED(View)
public:
    void Init();
    void Show() override;
    void Hide() override;
    void CorrectPosition(int reel);
    void EnabledButtonFreeSpin(bool enabled, int reel);
    bool IsBtnSpinSlotEnable(int reel) const;
    ControlTimingGift& Machine() const { return *Get<ControlTimingGift>(); }

    TGSpinType currentSpintType = TGSpinType::Free;

private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const SupplyDepotUIActionEvent& event);
    void BeginSpin(TGSpinType type);

    engine::Ref<engine::Image> centerBg;
    float cellHeight = 115;
    std::vector<engine::Ref<TimingGiftReel>> reels;
    bool isInit = false, lastSpiningValue = false;
};

// A gift on a reel whose border stays large until it is told.
class SupplyDepotItemCtrl : public ControlTimingGiftItem {
    DESCRIBED(ControlTimingGiftItem)
public:
    void OnGettingItem() { ScaleBorder(engine::Vec3::One() * 1.1f); }
    void FinishGettingItem() { ScaleBorder(mScale); }

private:
    void OnSceneStart() override;
    void ScaleBorder(engine::Vec3 scale);

    engine::Vec3 mScale = engine::Vec3::One();
};

// The slot machine's pulsing badge for the map.
class WorldTimingGift : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetText(const std::string& text, const engine::Colour& colour);
    void Clean();
    void PlayTextTween() { tweenTxt.Pause(false); }
    void StopTextTween() { tweenTxt.Pause(); }

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> videoOb;
    engine::Ref<engine::Label> numberTxt, timeTxt;
    engine::Tween tweenTxt;
};

}  // namespace Orvale
