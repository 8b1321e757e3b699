#pragma once

#include "engine/ui/scroll_view.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"
#include "ui/actions/mission_actions.h"
#include "ui/screen_wrapper.h"
#include "ui/view.h"

namespace Orvale {

struct RaidbossBossRecord;
struct RaidbossRewardRecord;

// A box that a rank can win, with its chance.
class RewardRateInfoCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const RaidbossRewardRecord& reward);
    void Hide() { Object().SetActive(false); }

private:
    engine::Ref<engine::Label> rateLb;
    engine::Ref<engine::Image> icon;
};

// A boss in the list. One who is still to come has a lock.
class BossSelectionItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const RaidbossBossRecord& boss, int place, bool locked);
    void SetActiveLockIcon(bool locked) { lockObj->SetActive(locked || !isAvailble); }
    void SetSelected(bool selected) { selectedHighlight->SetActive(selected); }

    engine::Ref<engine::Button> button;
    bool isAvailble = false;
    int index = 0;

private:
    engine::Ref<engine::SceneObject> selectedHighlight, lockObj;
    engine::Ref<engine::Image> bossImg;
};

SCREEN_WRAPPER(Screen_RaidbossSelectionView, Screen_RaidbossSelectionController, Main)

// Where the squad raid's boss is chosen. Nothing opens it for players; tours/squad.txt does.
class RaidbossSelectionView : public View {
    DESCRIBED(View)
public:
    static constexpr StoredInt FirstTimeShow{{"Raidboss_FirstTimeShow", Space::Normal}, 1};

    void PreRender() override;
    void Refresh();
    void UpdateRaidbossTicket();
    void ShowRewardInfoPanel();
    void HideRewardInfoPanel() { rewardInfoPanel->SetActive(false); }
    void ShowBuyBox() { HideRewardInfoPanel(); }
    void ShowModeInfoPanel() { modeInfoPanel->SetActive(true); }
    void HideModeInfoPanel() { modeInfoPanel->SetActive(false); }
    virtual bool CheckItemLocked(int item) const;  // a gun that the boss asks for

    bool isForward = false;  // he went on to the fight or to his guns

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void Select(int index);
    const RaidbossBossRecord& selectedRecord() const;

    engine::Ref<engine::ScrollView> snapToScroll;
    engine::ListOf<BossSelectionItemCtrl> elements;
    engine::Ref<engine::Image> bossImg, bossNameImg;
    int selectedIndex = 0;

private:
    void Dispatch(const RaidbossSelectionUIActionEvent& event);
    void ShowInfoText();
    void UpdateMainView();
    void Fight();
    void Equip();

    engine::Ref<engine::Button> fightTxt;  // with the tickets that are left
    engine::Ref<engine::Label> noticeTxt, infoLb;
    engine::Ref<engine::SceneObject> btnPanel, rewardInfoPanel, modeInfoPanel;
    std::vector<engine::Ref<RewardRateInfoCtrl>> rewardRateInfoList;  // three for each rank
};

// The older one, whose picture slides in from the side of the boss that was tapped. It asks for no guns.
class RaidbossSelectBossUI : public RaidbossSelectionView {
    DESCRIBED(RaidbossSelectionView)
public:
    void PreRender() override;
    void Hide() override;
    void OnClickItemShop(int index);
    bool CheckItemLocked(int) const override { return false; }

private:
    void AdjustBarSliderByItem(int index);

    engine::Ref<engine::SceneObject> spriteOverSelect;  // the frame around the chosen one
    engine::Tween tweenPosPic, scrollValueChange;
};

}  // namespace Orvale
