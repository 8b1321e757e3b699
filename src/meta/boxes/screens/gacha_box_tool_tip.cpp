#include "meta/boxes/screens/gacha_box_tool_tip.h"

#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/item_card_info.h"

namespace Orvale {

DESCRIBE(GachaBoxToolTip, _txtBoxName, txt_TotalCardAmount, img_boxIcon, lst_ItemCardInfo)

void GachaBoxToolTip::Refresh(int boxId, std::optional<bool> inEvent) {
    // GenerateNewBoxData makes a box of the game that the player is in, even if `inEvent` is true and he is
    // in the normal game. GenerateNewBoxDataMainMission always makes a box of the normal game.
    const auto generate = inEvent.value_or(true) ? BoxGachaManager::GenerateNewBoxData
                                                 : BoxGachaManager::GenerateNewBoxDataMainMission;
    const BoxItemData box = generate(boxId, /*price=*/0, BoxEarnLocation::SHOP, /*level=*/0);
    std::vector<ItemCardInfoData> guaranteed;
    for (const CardRarity rarity : kCardRarities)
        if (box.Of(rarity).guarantee >= 1) guaranteed.push_back({rarity, box.Of(rarity).guarantee});
    lst_ItemCardInfo.Show(guaranteed,
                          [](ItemCardInfo& slot, const ItemCardInfoData& cards) { slot.Init(cards); });
    const Space space = !inEvent ? Space::Current : *inEvent ? Space::Event : Space::Normal;
    img_boxIcon->SetPicture(CardSystemController::GetSpriteRGBA(box.boxImage));
    txt_TotalCardAmount->SetText("x{0}", BoxGachaManager::CalculateTotalCard(boxId, /*level=*/0, space));
    _txtBoxName->SetText(box.boxName);
}

}  // namespace Orvale
