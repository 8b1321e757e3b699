/*
 * Couples a slider to the sideways scroll of a list, and fills a gun's card from its config.
 */
#include "unused/ui/screens/result/result_widgets.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "ui/gui_manager.h"
#include "ui/screens/result/control_result.h"

namespace Orvale {

DESCRIBE(ControlResult_Scroll, ItemList, ItemShowMax, result, TotalResult, scrollBarSign)
DESCRIBE(EndBattleFragmentRewardsCtrl, rewardFragments, rewardFragmentIcons, rewardFragmentAmounts)
DESCRIBE(ControlResultChallengeMode)
DESCRIBE(UnlockItemUIInfo, picsp, namelb, SetInfoGun, SetInfoAch)

void ControlResult_Scroll::OnSceneStart() {
    scrollBarH = Object().Get<engine::Slider>();
    // Drops all earlier listeners, so Scroll is the only one and is not added twice.
    scrollBarH->changed.Clear();
    scrollBarH->changed.Add(this, &ControlResult_Scroll::Scroll);
}

void ControlResult_Scroll::Scroll(float share) {
    // The range is what sticks out of the box: content of 1000 in a box of 400 scrolls to 300 at a
    // share of 0.5.
    ItemList->SetScroll({share * (ItemList->Content().Size().x - ItemList->Box().Size().x), 0});
}

void UnlockItemUIInfo::SetInfoGun(int weaponId) {
    // Emptied first, so an unknown id does not leave the former gun's name.
    namelb->SetText("");
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(weaponId);
    if (!gun) return;
    namelb->SetTextId(gun->idName);
    // The callback holds its own copy of the reference and does not capture the card.
    GUIManager::instance()->LoadSpriteGunOrSkin(*picsp, gun->picName,
                                                [picture = picsp] { picture->SetNaturalSize(); });
}

}  // namespace Orvale
