/*
 * Fills four separate panels and answers their buttons. The box and glove panels only show what
 * they are handed. The skin panel acts on its public fields, either writing the chosen skin into
 * the user's data or leading to the screen that offers it, so those fields must be set before its
 * buttons are pressed.
 */
#include "unused/meta/boxes/detail_panels.h"

#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/util/markup.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/liveops/gui_challenge_event.h"

namespace Orvale {

DESCRIBE(BoxInfoDetailCtrl, lbName, lbDescription, icon, Hide)
DESCRIBE(ItemGloveDetailCtrl, lbName, lbHint, lbDetail, picture, Hide)
DESCRIBE(ItemSkinDetailCtrl, BtnUseClick, BtnGoClick, BtnCloseClick)
DESCRIBE(DroneGachaPanel, BtnCancel, BuyNormalBox, BuyHighBox, BuyVipBox)

void BoxInfoDetailCtrl::ShowBoxInfo(const std::string& name, const std::string& description,
                                    const engine::PictureAtlas& atlas, const std::string& sprite) {
    Object().SetActive(true);
    lbName->SetText(engine::ToUpper(name));
    lbDescription->SetText(description);
    icon->SetPicture(atlas.Find(sprite));
}

void ItemGloveDetailCtrl::SetData(const HandSkinRecord& glove) {
    lbName->SetText(DUtil::GetString(glove.nameID));
    lbHint->SetText(DUtil::GetString(glove.hintID));
    lbDetail->SetText(DUtil::GetColorTextFromUGUI(glove.GetDetailString()));
    GUIManager::instance()->LoadOrDownloadSkin(*picture, glove.picName, true);
}

void ItemSkinDetailCtrl::BtnUseClick() {
    // Find can give null for the gun, and then no skin is chosen. The equipment display is
    // refreshed in both cases.
    if (SkinData* skins = GameHub::instance()->userData->GunSkinData().Find(picName))
        skins->CurrentIndex = SkinIndex;
    GuiManager::instance()->BattleEquipmentRefreshShow();
}

void ItemSkinDetailCtrl::BtnGoClick() {
    // Whole-number division leaves the hundreds: 100 to 199 leads to the challenge and 200 to 299
    // to the sale. A null skin counts as 0 and, like other values, leads nowhere.
    const int hundreds = skin ? skin->indexInShop / 100 : 0;
    if (hundreds == 1) {
        // The index is static and not a parameter of OpenChallenge, so it is set before the call.
        GuiChallengeEvent::CurrentIndex = 0;
        ControlMapHelper::OpenChallenge();
    }
    if (hundreds == 2) ControlMapHelper::OpenSale();
}

void DroneGachaPanel::BtnCancel() {
    // Unlike the other panels here, this one also tells the older host that it closes, before
    // switching its object off.
    GuiManager::instance()->HideHide(&Object());
    Object().SetActive(false);
}

}  // namespace Orvale
