#include "meta/tower/popup_tower_reward_info_view.h"

#include <algorithm>
#include <ranges>

#include "config/tables/battles/config_battle.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/helpers/numbers.h"
#include "meta/skins/gun_skin_tool_tip.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE(TowerRewardElement, txtArea, txtCashValue, txtGoldValue, txtSkinName, panelCash, panelGold,
         panelSkin, imgTick, imgSkin, imgBG, sprPreArea, sprCurArea, sprNextArea, OnToolTipTouch)
DESCRIBE_WRAPPER(Popup_TowerRewardInfoView, rewards, scrollRect, imgLeftArrow, imgRightArrow, toolTipCover,
                 toolTip, OnBtnCloseClick, HideToolTip)

namespace {

constexpr int kFloorsBehind = 10, kFloorsAhead = 20;
constexpr float kSelfScrollSeconds = 1 / 3.0f, kArrowFadeSeconds = 0.3f, kAtTheEnd = 0.05f;

int FirstListedFloor() { return std::max(TowerInfoView::CurTower() - kFloorsBehind, 1); }

void FadeArrow(engine::Image& arrow, bool shown) {
    engine::Colour colour = arrow.Colour();
    colour.a =
        engine::Clamp01(colour.a + (shown ? 1 : -1) * engine::Time::UnscaledDelta() / kArrowFadeSeconds);
    arrow.SetColour(colour);
}

}  // namespace

void TowerRewardElement::SetReward(int area) {
    const int current = TowerInfoView::CurTower();
    config = TowerInfoView::Floor(area);
    txtArea->SetText(area);
    imgBG->SetPicture(area < current ? sprPreArea : area > current ? sprNextArea : sprCurArea);
    imgTick->SetActive(area < current);
    const int cash = config ? config->gamemoney : 0, gold = config ? config->paymoney : 0;
    panelCash->SetActive(cash > 0);
    txtCashValue->SetText(DUtil::GetStringFormatNum(cash));
    panelGold->SetActive(gold > 0);
    txtGoldValue->SetText(DUtil::GetStringFormatNum(gold));
    const auto gift = TowerGift::Named(config ? config->gift : "");
    panelSkin->SetActive(gift.has_value());
    if (!gift) return;
    txtSkinName->SetText(gift->Title());
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgSkin, gift->sprite);
}

void TowerRewardElement::OnToolTipTouch() {
    Popup_TowerRewardInfoView::Live()->ShowToolTipForReward(config->gift);
}

// ---- The list

void Popup_TowerRewardInfoView::InitUI() {
    BaseView::InitUI();
    InitListExtremeReward();
    HideToolTip();
    engine::Timer::AfterReal(
        0, [this] { SetupAutoScroll(); }, this);
}

void Popup_TowerRewardInfoView::InitListExtremeReward() {
    const int first = FirstListedFloor();
    rewards.Show(std::views::iota(first, first + kFloorsBehind + kFloorsAhead),
                 [](TowerRewardElement& cell, int floor) { cell.SetReward(floor); });
}

void Popup_TowerRewardInfoView::SetupAutoScroll() {
    engine::Canvas::LayoutNow();
    scrollRect->ScrollTo(*rewards[TowerInfoView::CurTower() + 1 - FirstListedFloor()].Get<engine::Box>(),
                         kSelfScrollSeconds);
}

void Popup_TowerRewardInfoView::UpdateView() {
    BaseView::UpdateView();
    FadeArrow(*imgLeftArrow, scrollRect->Scroll().x > kAtTheEnd);
    FadeArrow(*imgRightArrow, scrollRect->Scroll().x < 1 - kAtTheEnd);
}

void Popup_TowerRewardInfoView::ShowToolTipForReward(const std::string& skin) {
    const auto gift = TowerGift::Named(skin);
    if (!gift || gift->skin == 0) return;
    toolTipCover->SetActive(true);
    toolTip->Refresh(DSystem::instance()->GetGunID(gift->picName), gift->skin);
}

void Popup_TowerRewardInfoView::HideToolTip() { toolTipCover->SetActive(false); }

void Popup_TowerRewardInfoView::OnBtnCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    PopupController::Instance()->Pop(0);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
