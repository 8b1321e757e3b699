#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"
#include "ui/gui_controller.h"
#include "ui/view.h"

namespace Orvale {

struct ConfigPiggyBankRecord;

// The piggy bank on older screens. Today it is a page among the packs.

struct PiggyFill {
    static constexpr float BuyAblePercent = 0.5f;
    explicit PiggyFill(const ConfigPiggyBankRecord& level);  // as full as it is now

    float Share() const { return static_cast<float>(gold) / static_cast<float>(most); }
    bool IsBuyAble() const { return Share() >= BuyAblePercent; }
    bool IsFull() const { return gold == most; }

    int gold = 0, most = 0;
};

// Both popups keep quiet for the rest of a day when the player ticks a box.
struct PiggyPopups {
    static constexpr StoredInt NotShowAds{{"Piggy_Not_Show_Ads", Space::Normal}, -1};
    static bool CanAutoShowToday();
    static bool IsBuyAble();
};

class PopupPiggyBank : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void Close();
    void NotShowAdsToday();

    engine::Ref<engine::Label> _amount;
    engine::Ref<engine::Button> _openBtn;
    engine::Ref<engine::SceneObject> _notShowAdsCheck;

private:
    void PopAmount();
    void ShowMilestones(const PiggyFill& fill);

    engine::Ref<engine::Label> _firstMileStoneAmount, _secondMileStoneAmount;
    engine::Ref<engine::Image> _progress;
    engine::Ref<engine::SceneObject> _firstMileStone, _secondMileStone, _amountHodler;
    std::vector<engine::Ref<engine::SceneObject>> _hideWhenFull, _showWhenFull;
};

class PiggyBankIconCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(std::function<void()> action);  // of a tap; from then on it swells and shrinks
    void SetStatus(bool isFull);
    void SetAmount(const std::string& text) { _amount->SetText(text); }

    engine::Ref<engine::Button> _button;

private:
    engine::Ref<engine::SceneObject> _goIcon, _goIconFull;
    engine::Ref<engine::Label> _amount;
};

// The corner icon into which coins fly, and the popup that opens out of it.
class PiggyBankUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int goldBefore);  // the coins of the last step fly in
    void Hide();
    void IconPiggy_OnClick();
    void PopupPiggy_CloseButton_OnClick();
    void NotShowAdsToday() { _notShowAdsCheck->SetActive(true); }

    engine::Ref<engine::Label> PiggyIcon_GoldNum, PiggyPopup_GoldNum;

private:
    void OnEnable() override;
    void OnDisable() override;
    void SpawnCollectionGoldAnim(int coins);
    void OnCoinArrived(engine::Image& coin);
    void RemoveAllGoldIconClone();
    void OnProgressDoneAnimation(float shareBefore, float share);
    void ShowGold(int amount);  // on both icons

    engine::Ref<engine::SceneObject> PiggyIcon, PiggyPopup, PiggyIcon_PosSource, PiggyIcon_PosTarget,
        _notShowAdsCheck, _firstMileStoneScale, _secondMileStoneScale;
    std::vector<engine::Ref<engine::SceneObject>> _hideWhenFull, _showWhenFull;
    engine::Ref<PiggyBankIconCtrl> iconOnMap;
    engine::ListOf<engine::Image> PiggyIcon_GoldIcon;
    engine::Ref<engine::Label> PiggyPopup_Text, _firstMileStoneValue, _SecondMileStoneValue;
    engine::Ref<engine::Image> _fillSprite;
    engine::Ref<engine::Button> _buyButton;
    int PreGoldNum = 0;
};

class PiggyBankUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<PiggyBankUI> piggyBank;
};

}  // namespace Orvale
