#include "unused/meta/quests/unlock_card.h"

#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(UnlockCard, iconGun, iconItem, lbNum, lbInfo, lbX)
DESCRIBE(UnlockItemControl)
DESCRIBE(QuestUnlockItem)

void UnlockCard::Fill(engine::Image& icon, std::string_view atlas, std::string_view sprite,
                      std::string_view info) {
    iconGun->SetActive(&icon == iconGun.Get());
    iconItem->SetActive(&icon == iconItem.Get());
    icon.Object().SetLocalScale(engine::Vec3::One());
    ShowPicture(icon, atlas, sprite);
    lbInfo->SetText(info);
    lbNum->SetText("");
    lbX->SetText("");
}

void UnlockCard::ShowGun(std::string_view picName) { Fill(*iconGun, "WeaponShop", picName, "Unlock gun"); }

void UnlockCard::ShowpArmor() {
    Fill(*iconGun, "AllUI1", "Armor_1", "Unlock armor");
    FitArmor();
}

void UnlockCard::ShowpMoney(std::string_view sprite, int amount) {
    Fill(*iconItem, "AllUI1", sprite, "");
    lbNum->SetText(amount);
}

void UnlockCard::ShowBoost(std::string_view sprite, int count, std::string_view caption) {
    Fill(*iconItem, "AllUI1", sprite, caption);
    ShowCount(count);
}

void UnlockItemControl::ShowPicture(engine::Image& icon, std::string_view atlas, std::string_view sprite) {
    icon.SetPicture(GUIManager::GetSpriteFromDataAtlas(atlas, sprite));
    icon.SetNaturalSize();
}

void UnlockItemControl::ShowCount(int count) {
    lbX->SetText("x");
    lbNum->SetText(count);
}

void QuestUnlockItem::ShowPicture(engine::Image& icon, std::string_view atlas, std::string_view sprite) {
    GUIManager::instance()->GetCDNImage(icon, atlas, sprite, true);
}

}  // namespace Orvale
