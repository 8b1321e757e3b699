/*
 * Keeps the run state of a slot machine's reels beside the components that show them. A SpinItem
 * is plain state for one reel: Advance takes a time step, the cell height and the curves, and
 * answers with a Step. ControlTimingGift holds a list of these states and a list of
 * TimingGiftReel, whose buttons it switches by reel index. Indices count from 0, and at() throws
 * for a reel that is not there.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The older slot machine with three reels. Nothing opens it, and none of its buttons starts a reel.

struct ConfigTGBonusRuleData;
// Both config types appear here only as pointers and references, so these declarations are enough;
// code that reads their fields has to include the tables.
struct ConfigTGItemData;

struct TGConst {
    static constexpr std::array cost{3, 3, 3};  // gold, by reel
    static constexpr int scrollLimit = 18;      // cells that are left when a reel begins to brake
    static std::array<int, 7> TimeToReSpin();   // seconds
};

// Carries no data, so a handler has to look up the count itself.
struct SupplyDepotSpinCountEvent {};

// Start, Down and End have a curve of the same name in SpinItem::Curves, while Up has none.
enum class SpinState { None, Start, Up, Down, End };

// One reel. Whoever starts it sets `isActive`, the state, both speeds, the target and `loopCount`.
struct SpinItem {
    struct Curves {
        engine::Curve start, down, end;
    };
    enum class Step { Moved, Ticked, Stopped };
    // The curves and the cell height are passed in, so one set can serve several reels and a
    // SpinItem needs no link to its component.
    Step Advance(float dt, float cellHeight, const Curves& curves);
    // Signed on purpose: compared with an unsigned size, a targetItemID of -1 would turn into a
    // huge number.
    int nOfItems() const { return static_cast<int>(configItems.size()); }

    // The rows are not owned: they must outlive the reel, which does not free them.
    std::vector<ConfigTGItemData*> configItems;
    bool isActive = false, isFree = true, isVideo = false;
    SpinState curstate = SpinState::None;
    float y = 0, maxSpeed = 0, curSpeed = 0, curStartTime = 0, curEndTime = 0;
    int curItemID = 1, targetItemID = -1;
    int loopCount = 0;  // cells still to run
};

class ControlTimingGiftItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetDataView(const ConfigTGItemData& row);
    void OnGettingItem();

protected:
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Image> icon, border;
};

// A reel's column of cells, and its buttons.
class TimingGiftReel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FlashLight();  // of a win

    engine::Ref<engine::SceneObject> itemsPos, sprLight;
    engine::ListOf<ControlTimingGiftItem> giftItems;
    engine::Ref<engine::Button> btnFreeSpin, btnGoldSpin, btnVideoSpin;
};

class ControlTimingGift : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitAllItems();
    bool isSpinning() const;
    void AddGift(int reel, int cell);
    void ResetSpinPosition();
    void SetGoldSpin(int reel);  // takes the gold, and starts nothing
    void PayForSpin(int reel);
    void EnabledButtonGoldSpin(bool enabled, int reel) {
        reels.at(reel)->btnGoldSpin->SetInteractable(enabled);
    }
    void EnabledButtonFreeSpin(bool enabled, int reel) {
        reels.at(reel)->btnFreeSpin->SetInteractable(enabled);
    }
    void EnabledButtonVideoSpins(bool first, bool second, bool third);
    void ChangeTextVideoSpin(int reel, int textId, int seconds);  // the text, with -1 seconds
    // The names count slots from 1 and the index from 0, so Slot1 is reel 0.
    void UpdateStatusTextSpinSlot1(int textId, int seconds) { ChangeTextVideoSpin(0, textId, seconds); }
    void UpdateStatusTextSpinSlot2(int textId, int seconds) { ChangeTextVideoSpin(1, textId, seconds); }
    void UpdateStatusTextSpinSlot3(int textId, int seconds) { ChangeTextVideoSpin(2, textId, seconds); }
    void UpdateStatusSpinSlot1(bool enabled) { reels.at(0)->btnVideoSpin->SetInteractable(enabled); }
    void UpdateStatusSpinSlot2(bool enabled) { reels.at(1)->btnVideoSpin->SetInteractable(enabled); }
    void UpdateStatusSpinSlot3(bool enabled) { reels.at(2)->btnVideoSpin->SetInteractable(enabled); }
    void DisableAllButtonVideoAds(int textId);
    void OnAdsOpenHandle(bool success);
    void UpdateProcessBar();
    void HideTimingGift();
    void OnShowSpinInfo() { popupProgressBonusSpin->SetActive(true); }
    void OnHideSpinInfo() { popupProgressBonusSpin->SetActive(false); }
    // Static, as the rules passed in are its only input; it needs no component.
    static int MaxNumSpinBonusRule(const std::vector<ConfigTGBonusRuleData*>& rules);
    static std::vector<float> CalculateMilestonePosition(const std::vector<ConfigTGBonusRuleData*>& rules);

    std::vector<SpinItem> curPinItem;
    bool isWatchVideoForSpin = false, HasVideoSession = true, isRunVideoSpin = false;

private:
    void OnLateFrame() override;
    void Spin(int reel);

    // Starts empty, so the inline button methods above throw until it has been filled.
    std::vector<engine::Ref<TimingGiftReel>> reels;
    engine::Curve curveStart, curveDown, curveEnd;
    float cellHeight = 120;
    engine::Ref<engine::Image> processBar;
    engine::Ref<engine::SceneObject> popupProgressBonusSpin;
};

}  // namespace Orvale
