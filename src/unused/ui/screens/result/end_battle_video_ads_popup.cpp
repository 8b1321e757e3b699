/*
 * Fills one popup in two forms, one for a win and one for a loss. Each form switches its own group
 * on and the other off, since they share the title, description and button text. A click on the
 * video button closes the popup first and then hands the reward over to ControlResult.
 */
#include "unused/ui/screens/result/end_battle_video_ads_popup.h"

#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/result/ui_result_control.h"

namespace Orvale {

DESCRIBE(EndBattleVideoAdsPopup, title, des, lbgold, lbcash, lbtextbutton, groupwin, grouplose, btnWatchAd,
         ShowWinVideoAdsPopup, ShowLostVideoAdsPopup, OnCloseClick, OnWatchVideoClick)

void EndBattleVideoAdsPopup::ShowWinVideoAdsPopup(int factor, MissionType crtType, bool isInteractable) {
    constexpr std::string_view kCheers[] = {"YEAH!", "WOW!", "AWESOME!"};
    grouplose->SetActive(false);
    groupwin->SetActive(true);
    title->SetText(engine::ToUpper(DUtil::ParseString(5643, factor)));
    // Factor 3 takes index 1, "WOW!". Outside 2 to 4 the label keeps its former text, which also
    // keeps the index within the array.
    if (factor >= 2 && factor <= 4) lbtextbutton->SetText(kCheers[factor - 2]);
    des->SetText(GetTextDes(factor));
    // The button is disabled only if isInteractable is false and the mission is of the
    // Frankenstein type.
    SetInteractable(*btnWatchAd, isInteractable || crtType != MissionType::Frankenstein);
}

void EndBattleVideoAdsPopup::ShowLostVideoAdsPopup(int numofgold, int numofcash) {
    Object().SetActive(true);
    grouplose->SetActive(true);
    groupwin->SetActive(false);
    // The label's parent is the cell, so number and surroundings move and hide together.
    const auto showCell = [](engine::Label& label, int amount, bool isShown, float x) {
        engine::SceneObject& cell = *label.Object().Parent();
        label.SetText(amount);
        cell.SetActive(isShown);
        cell.SetLocalPosition({x, cell.LocalPosition().y, 0});
    };
    showCell(*lbgold, numofgold, numofgold != 0, -25);
    // Both cells stand at -25 and 75. Without gold, cash stands alone at 25, midway between them.
    showCell(*lbcash, numofcash, true, numofgold != 0 ? 75 : 25);
    lbtextbutton->SetText("YEAH!");
    des->SetTextId(5640);
    title->SetText(engine::ToUpper(DUtil::GetString("Bonus", false) + "!"));
}

std::string EndBattleVideoAdsPopup::GetTextDes(int factor) {
    if (DSystem::instance()->IsSubscriptionAdsOffer()) return DUtil::GetString(8060);
    // The ids run on from 5644, so factor 4 reads 5646.
    return factor >= 2 && factor <= 4 ? DUtil::GetString(5644 + factor - 2) : "";
}

void EndBattleVideoAdsPopup::OnWatchVideoClick() {
    OnCloseClick();
    if (const auto& result = GuiManager::instance()->uiResultControl->guiObject)
        result->Get<ControlResult>()->GetWatchVideoRewardClick();
}

}  // namespace Orvale
