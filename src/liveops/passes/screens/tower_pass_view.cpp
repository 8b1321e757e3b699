#include "liveops/passes/screens/tower_pass_view.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "core/product_name.h"
#include "engine/text/format.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/screens/pass_track.h"
#include "liveops/passes/tower_pass_controller.h"
#include "meta/tower/tower_info_view.h"
#include "shop/money_button.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(TowerPassLane, stars, groupUnlock, imgPass, btnBuy, soldLater)
DESCRIBE(TowerPassView, towerPassPanel, imgButtonSwitchPass, redNoti, lanes, OnButtonClickPass,
         OnButtonQuestion)

namespace {

// The length of the progress line, in rows. The middle of each row stands for its floor, and the line ends at
// `current`, the floor that the player plays next. The line is 0 until he has won the first row's floor, and
// never goes beyond the middle of the last row.
float TowerLineOf(int phase, int current) {
    const auto rows = TowerPassController::RowsOf(phase);
    float line = 0;
    for (std::size_t i = 0; i < rows.size() && rows[i]->ID < current; ++i) {
        line = static_cast<float>(i) + 0.5f;
        if (i + 1 < rows.size())
            line += engine::Clamp01(static_cast<float>(current - rows[i]->ID) /
                                    static_cast<float>(rows[i + 1]->ID - rows[i]->ID));
    }
    return line;
}

}  // namespace

// ---- The button of a pass

void TowerPassLane::Show(int phase) {
    const bool isBought = TowerPassController::Unlock(phase, stars).Get() != 0;
    groupUnlock->SetActive(isBought);
    const bool isSold = TowerPassController::IsSold(phase);
    btnBuy->Object().SetActive(!isBought && isSold);
    soldLater->SetActive(!isBought && !isSold);
    soldLater->SetTextId(SharedText::kClearTowerFloor, TowerPassController::SoldFromFloor(phase));
    imgPass->SetPicture(GUIManager::instance()->GetSpriteRGBA(TowerPassController::PictureOf(phase, stars)));
    const std::string sku = engine::Format(PRODUCT("promo.tower.pass{0}{1}"), stars == 3 ? "plus" : "",
                                           phase == 2 ? ".phase2" : "");
    if (const auto* pack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku))
        btnBuy->Offer(sku, pack->priceDisplay);
}

// ---- The screen

void TowerPassView::OnCreate() {
    View::OnCreate();
    for (const int phaseNumber : {1, 2}) {
        const auto [first, last] = TowerPassController::FloorsOf(phaseNumber);
        redNoti[phaseNumber - 1]->SetNotiContext<TowerPassNotifier>().SetNotiRange(first, last);
    }
}

void TowerPassView::PreRender() {
    const bool isSecondTabShown = TowerPassController::PaysAlready(2) || TowerPassController::HasAnyPass(2);
    imgButtonSwitchPass[1]->SetActive(isSecondTabShown);
    for (const int phaseNumber : {1, 2}) {
        std::vector<int> floors;
        for (const ConfigTowerPassRecord* floor : TowerPassController::RowsOf(phaseNumber))
            floors.push_back(floor->ID);
        towerPassPanel[phaseNumber - 1]->Show(EventID::BATTLEPASS_EXTREME, floors);
    }
    if (!isSecondTabShown) phase = 1;
    // When the second tab shows for the first time, it opens by itself.
    const bool opensSecondTab = isSecondTabShown && !SeePass2ThisSession;
    if (opensSecondTab) {
        phase = 2;
        SeePass2ThisSession = true;
    }
    ShowPhase(phase);
}

void TowerPassView::Show() {
    View::Show();
    towerPassPanel[phase - 1]->ScrollToClaimableOrCurrentReward(TowerInfoView::CurTower());
}

void TowerPassView::Render(UIState*) {
    towerPassPanel[phase - 1]->Refresh(TowerLineOf(phase, TowerInfoView::CurTower()));
    for (const auto& lane : lanes) lane->Show(phase);
}

void TowerPassView::ShowPhase(int next) {
    phase = next;
    for (const int phaseNumber : {1, 2}) {
        imgButtonSwitchPass[phaseNumber - 1]->SetOnSilently(phaseNumber == phase);
        towerPassPanel[phaseNumber - 1]->Object().SetActive(phaseNumber == phase);
    }
}

void TowerPassView::OnButtonClickPass(int next) {
    if (next == phase) return;
    ShowPhase(next);
    Render(GetState());
    towerPassPanel[phase - 1]->ScrollToClaimableOrCurrentReward(TowerInfoView::CurTower());
}

void TowerPassView::OnButtonQuestion() { GUIManager::instance()->ShowView<Popup_ExtremePassRuleView>(); }

}  // namespace Orvale
