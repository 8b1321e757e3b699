#include "meta/tower/tower_node.h"

#include "config/tables/battles/config_battle.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(TowerNode, txtLevel, imgLock, imgTick, imgSelected, imgPassed, imgReward, divisionPos, sprGold,
         sprCash)

namespace {

constexpr float kMoneyWidth = 60, kGiftWidth = 135;  // canvas units
constexpr float kCurrentFloorScale = 1.5f;

}  // namespace

void TowerNode::FillButton(int level, int reached) {
    Object().SetName("Floor " + std::to_string(level));
    txtLevel->SetText(level);
    imgLock->SetActive(level > reached);
    imgTick->SetActive(level < reached);
    imgPassed->SetActive(level < reached);
    imgSelected->SetActive(level == reached);
    imgSelected->SetLocalScale(Vec3::One());
    Object().SetLocalScale(Vec3::One() * (level == reached ? kCurrentFloorScale : 1));
    if (level == reached) TowerInfoView::Instance->selectedNode = this;

    const BattleConfig* floor = TowerInfoView::Floor(level);
    imgReward->SetActive(floor != nullptr);
    if (!floor) return;
    const auto gift = TowerGift::Named(floor->gift);
    imgReward->Box().SetWidth(gift ? kGiftWidth : kMoneyWidth);
    if (gift)
        GUIManager::instance()->LoadSpriteGunOrSkin(*imgReward, gift->sprite);
    else
        imgReward->SetPicture(floor->paymoney < 1 ? sprCash : sprGold);
}

}  // namespace Orvale
