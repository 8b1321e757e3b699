/*
 * Runs the screen of a slot machine whose reels and prices belong to the ControlTimingGift on the
 * same object. Init prepares that machine, collects the reels and binds the buttons; Show and the
 * scene's start both call it, whichever comes first. Clicks and events are passed on to the
 * machine, and OnFrame watches its spinning state to lock the ways out of the screen.
 */
#include "unused/meta/spinner/supply_depot_view.h"

#include <utility>

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "terms/effect_id.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/parts/back_hw_ugui.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SupplyDepotView, centerBg, notifyButton, hideInfoButton, btnClaim, cellHeight, OnCloseClick)
DESCRIBE(SupplyDepotReward)

void SupplyDepotView::OnSceneStart() {
    GameDirector::Events().AddEventHandler<&SupplyDepotView::Dispatch>(this);
    Init();
}

void SupplyDepotView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&SupplyDepotView::Dispatch>(this);
}

// Events are dropped while the object is inactive, although the handler stays registered until
// OnDestroy.
void SupplyDepotView::Dispatch(const SupplyDepotUIActionEvent& event) {
    if (!Object().IsActive()) return;
    if (event.ActionType == SupplyDepotUIAction::HandleVideoAdsOpen)
        Machine().OnAdsOpenHandle(Query::GetBool("result", event.QueryStr));
    if (event.ActionType == SupplyDepotUIAction::CheckVideoSpin) Machine().isRunVideoSpin = false;
}

void SupplyDepotView::Init() {
    constexpr int kNoVideoText = 5064;
    // The second and later calls end here, so the buttons are bound once.
    if (std::exchange(isInit, true)) return;
    Machine().InitAllItems();
    Machine().DisableAllButtonVideoAds(kNoVideoText);
    reels = Object().GetAllBelow<TimingGiftReel>(true);
    BindButtons();
}

// Needs reels to be filled already. It also needs three entries in btnClaim, since at() throws for
// a missing one.
void SupplyDepotView::BindButtons() {
    notifyButton->SetClick([this] { Machine().OnShowSpinInfo(); });
    hideInfoButton->SetClick([this] { Machine().OnHideSpinInfo(); });
    btnClaim.at(0)->SetClick([this] { OnClaimMilestoneReward01(); });
    btnClaim.at(1)->SetClick([this] { OnClaimMilestoneReward02(); });
    btnClaim.at(2)->SetClick([this] { OnClaimMilestoneReward03(); });
    for (int reel = 0; reel < std::ssize(reels); ++reel) {
        reels[reel]->btnFreeSpin->SetClick([this] { BeginSpin(TGSpinType::Free); });
        reels[reel]->btnVideoSpin->SetClick([this] { currentSpintType = TGSpinType::Ads; });
        // The reel's number is captured by value because the click comes long after the loop has
        // ended.
        reels[reel]->btnGoldSpin->SetClick([this, reel] {
            BeginSpin(TGSpinType::Gold);
            Machine().PayForSpin(reel);
        });
    }
}

void SupplyDepotView::BeginSpin(TGSpinType type) {
    Machine().EnabledButtonVideoSpins(false, false, false);
    currentSpintType = type;
    SoundManager::instance()->PlayAudio2D(EffectID::Spin);
}

void SupplyDepotView::Show() {
    constexpr int kFlashes = 4;
    Init();
    View::Show();
    // Colour and scale are put back before their tweens start, so a repeated Show does not begin
    // from a half-finished flash.
    centerBg->SetColour(Colour::White());
    centerBg->FadeTo(0, 0.15f).Ease(Ease::Linear).Loops(kFlashes, Tween::Loop::BackAndForth);
    for (std::size_t i = 0; i < reels.size(); ++i) {
        const TimingGiftReel& reel = *reels[i];
        const bool isMiddle = i == 1;
        reel.sprLight->SetLocalScale(Vec3::One());
        Tween::Scale(*reel.sprLight, Vec3::One() * 1.3f, 0.3f).Loops(kFlashes, Tween::Loop::BackAndForth);
        // Each button scales first and fades in when that ends. The middle reel takes 0.05 + 0.6
        // seconds, the others 0.3 + 0.3, so all are done at nearly the same time.
        for (const auto& button : {reel.btnFreeSpin, reel.btnGoldSpin, reel.btnVideoSpin})
            Tween::Scale(button->Object(), Vec3::One(), isMiddle ? 0.05f : 0.3f).OnEnd([button, isMiddle] {
                button->SetAlpha(0);
                button->FadeTo(1, isMiddle ? 0.6f : 0.3f).Ease(Ease::Linear);
            });
    }
}

void SupplyDepotView::Hide() {
    GameHub& game = *GameHub::instance();
    // Another sub-map state, set in the meantime, is left alone.
    if (game.subMapState() == SubMapState::MAP_STATE_TIMINGGIFT)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    Machine().OnHideSpinInfo();
    View::Hide();
}

void SupplyDepotView::OnCloseClick() { GUIManager::instance()->BackHandle(ViewLayerType::Main); }

void SupplyDepotView::OnFrame() {
    const bool isSpinning = Machine().isSpinning();
    // Goes on only in the frame where spinning starts or stops; the back handling and the top bar
    // are not set again in between.
    if (isSpinning == std::exchange(lastSpiningValue, isSpinning)) return;
    BackHWUGUI::isEnabled = !isSpinning;
    ControlMapHelper::ToggleTopBarBlocker(isSpinning);
}

// Snaps a strip to a whole cell: with cells 115 high, an offset of 240 gives 2 cells and becomes
// 230. Past the number of items it returns to 0.
void SupplyDepotView::CorrectPosition(int reel) {
    SpinItem& strip = Machine().curPinItem.at(reel);
    const auto cells = RoundToEven(strip.y / cellHeight);
    strip.y = cells > strip.nOfItems() ? 0 : static_cast<float>(cells) * cellHeight;
    reels[reel]->itemsPos->Get<Box>()->SetOffset({0, strip.y});
}

bool SupplyDepotView::IsVideoEnabled(TGItemPanel reel) const {
    return reels.at(reel)->btnVideoSpin->IsInteractable();
}

}  // namespace Orvale
