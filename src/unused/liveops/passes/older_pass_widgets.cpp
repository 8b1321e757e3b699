/*
 * Fills the reward cells of an older pass and empties its reward panel. SetReward stores an id and
 * a count and turns the cell's button off. The glove and skin updates look up a record, load its
 * picture and turn the button on through Explain, while the gun piece update shows a number and
 * leaves the button alone.
 */
#include "unused/liveops/passes/older_pass_widgets.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "core/util/markup.h"
#include "guns/gun_skin_manager.h"

namespace Orvale {

DESCRIBE(BattlepassCollectAllComponent, gridRewards, Hide, OnNextReward, OnPreReward)
DESCRIBE(BattlePassCollectAllCtrl, containter, Hide, OnNextReward, OnPreReward)
DESCRIBE(BattelPassRedeemScrollCtrl)
DESCRIBE(BattlePassCheatMenuCtrl, Show, NextEvent)
DESCRIBE(BattlePassHighRankMilestone, HighRankMilestones)
DESCRIBE(EventRewardItemCtrl, rewardNum, des, btnItem, displayName, displayDes)

void BattlePassCollectAllCtrl::Hide() {
    // The rewards are destroyed and not just hidden, so the container must be filled again before
    // its next use.
    for (const auto& reward : containter->Children()) reward->Destroy();
    Object().SetActive(false);
}

void EventRewardItemCtrl::SetReward(int id, int count) {
    btnItem->SetInteractable(false);
    _rewardid = id;
    _num = count;
}

// The name goes into rewardNum, the label that holds the number for a gun piece, so a cell shows
// one or the other.
void EventRewardItemCtrl::Explain(int name, const std::string& details) {
    btnItem->SetInteractable(true);
    if (displayName) rewardNum->SetTextId(name);
    if (displayDes) des->SetText(DUtil::GetColorTextFromUGUI(details));
}

void EventRewardItemCtrl::UpdateRewardGlove(int handSkin) {
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetIDSkinRecords(handSkin);
    if (!gloves) return;
    Load(gloves->picName);
    Explain(gloves->nameID, gloves->GetDetailString());
}

void EventRewardItemCtrl::UpdateRewardGunPiece(int gun, int number) {
    // An unknown gun leaves the earlier picture in place, but the number is still written.
    if (const ItemConfig* weapon = ConfigManager::instance()->configItem()->GetConfigByID(gun))
        Load(weapon->picName);
    rewardNum->SetText(number);
}

void EventRewardItemCtrl::UpdateRewardSkin(int gun, int skin) {
    const ItemConfig* weapon = ConfigManager::instance()->configItem()->GetConfigByID(gun);
    if (!weapon) return;
    Load(GunSkinManager::LookName(weapon->picName, skin));
    Explain(GunSkinManager::GetNameID(gun, skin), GunSkinManager::GetSkinDetail(weapon->picName, skin));
}

}  // namespace Orvale
