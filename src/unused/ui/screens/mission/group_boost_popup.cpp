/*
 * Wires four boost buttons to the description of their boost, and the back button to the way back
 * of the topmost layer. The clicks are set at scene start, while PreRender clears the data and
 * hides the four buttons each time it runs.
 */
#include "unused/ui/screens/mission/group_boost_popup.h"

#include "terms/boost_items.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(GroupBoostPopup, lbDoubelCash, lbInfinityBullets, lbNoReload, lbUnbreakable, doubleCashBtn,
         infiniteBulletBtn, noReloadBtn, unbreakableBtn, backBtn)

void GroupBoostPopup::OnSceneStart() {
    // The inner lambda copies boost, because the parameter is gone by the time of a click.
    const auto tellOf = [](BoostItems boost) {
        return [boost] { ControlMapHelper::ShowBoostInfo(static_cast<int>(boost)); };
    };
    doubleCashBtn->SetClick(tellOf(BoostItems::DoubleGold));
    infiniteBulletBtn->SetClick(tellOf(BoostItems::NoLimitBullet));
    noReloadBtn->SetClick(tellOf(BoostItems::NeverReload));
    unbreakableBtn->SetClick(tellOf(BoostItems::NeverRepair));
    backBtn->SetClick([] { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); });
}

void GroupBoostPopup::PreRender() {
    data = {};
    UpdateStatBoost();
}

void GroupBoostPopup::UpdateStatBoost() {
    for (const auto& button : {doubleCashBtn, infiniteBulletBtn, noReloadBtn, unbreakableBtn})
        button->SetActive(false);
}

}  // namespace Orvale
