#include "meta/tower/tower_reward_element.h"

#include "config/tables/battles/config_battle.h"
#include "game/helpers/numbers.h"
#include "meta/tower/popup_tower_reward_info_view.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(TowerRewardElement, txtArea, txtCashValue, txtGoldValue, txtSkinName, panelCash, panelGold,
         panelSkin, imgTick, imgSkin, imgBG, sprPreArea, sprCurArea, sprNextArea, OnToolTipTouch)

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

// The player touches `panelSkin`. It only shows if the floor exists, so `config` is not null.
void TowerRewardElement::OnToolTipTouch() {
    Popup_TowerRewardInfoView::Live()->ShowToolTipForReward(config->battleInfoID, config->gift, *panelSkin);
}

}  // namespace Orvale
