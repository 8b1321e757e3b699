/*
 * Shows the details of one item at a time in a popup with several panels. The Show methods of
 * PopupItemInfo first call ShowOnly, which hides all panels and the trial and token buttons and
 * then turns one panel on; only after that are texts and buttons set. A token's action waits in
 * the popup until UseGunToken runs it. A separate dialog shows one fixed pair of gloves and
 * whether the player has them.
 */
#include "unused/meta/guns/popup_item_info.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/util/markup.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "meta/guns/gun_deals.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/liveops/gui_challenge_event.h"
#include "unused/meta/guns/control_base_skin.h"
#include "unused/meta/guns/popup_skill_set.h"

namespace Orvale {

DESCRIBE(ItemSkinDetail, BtnCloseClick, BtnUseClick, BtnGoClick)
DESCRIBE(ItemGloveDetail, glovename, Detail, Hint, pic, BtnSkillSet)
DESCRIBE(BoxInfoDetail, lbname, lbdes, icon)
DESCRIBE(SkinListDetail, lbTitle, Hint, gunGrid)
DESCRIBE(PopupGunToken, Title, Hint1, Hint2, GunPic, GunPicEffect)
DESCRIBE(PopupItemInfo, skinInfo, gloveInfo, boxInfo, skinlist, popupGunToken, btnSkillSet, TrialBtn,
         btnUseToken, desUseToken, Hide, UseGunToken, ShowSkillSetPopup, EnterTrialSkinMap)
DESCRIBE(SkinDetailMini, Title, Detail, GunPic)
DESCRIBE(GuiHandSkinInfo, _BaseDialog, txtBtnOK, txtTitle, txtDes1, txtDes2, txtGunInfo, iconHand, OnBtnOk)

namespace {

constexpr auto kEventGlove = "HandHalloween";
constexpr int kNewTokenHints = 8246, kKnownTokenHints = 8244, kOwnsGlovesText = 100095,
              kLacksGlovesText = 100096;

}  // namespace

// ---- The panels

void ItemSkinDetail::BtnUseClick() {
    // Index 0 stands for the gun's own look, used when no skin is set.
    if (gun) GunDeals::WearSkin(*gun, SkinRecord ? SkinRecord->index : 0);
}

// A skin's place in the shop says where it is from.
void ItemSkinDetail::BtnGoClick() {
    // Whole hundreds: 137 gives 1 and leads to the challenge, 205 gives 2 and leads to the sale.
    // Other places lead nowhere, as does having no skin.
    const int hundred = SkinRecord ? SkinRecord->indexInShop / 100 : 0;
    if (hundred == 1) {
        GuiChallengeEvent::CurrentIndex = 0;
        ControlMapHelper::OpenChallenge();
    }
    if (hundred == 2) ControlMapHelper::OpenSale();
}

void ItemGloveDetail::SetData(const HandSkinRecord& gloves) {
    glovename->SetTextId(gloves.nameID);
    pic->Load(gloves.picName);
    Hint->SetTextId(gloves.hintID);
    Detail->SetText(DUtil::GetColorTextFromUGUI(gloves.GetDetailString()));
    if (BtnSkillSet) BtnSkillSet->Check(gloves.handID);
}

void BoxInfoDetail::ShowBoxInfo(const std::string& name, const std::string& description,
                                std::string_view atlas, std::string_view sprite) {
    Object().SetActive(true);
    lbname->SetText(engine::ToUpper(name));
    lbdes->SetText(description);
    icon->SetPicture(sprite.empty() ? nullptr : GUIManager::GetSpriteFromDataAtlas(atlas, sprite));
}

void PopupGunToken::SetData(const ItemConfig& gun, const WeaponSkinRecord* skin, int status) {
    // Status 0 picks 8246 and 8247, status 1 picks 8244 and 8245. The second hint is the id after
    // the first, so the two texts must stay neighbours. Another status leaves both labels alone.
    if (status == 0 || status == 1) {
        Hint1->SetTextId(status ? kKnownTokenHints : kNewTokenHints);
        Hint2->SetTextId(Hint1->TextId() + 1);
    }
    const int index = skin ? skin->index : 0;
    Title->SetTextId(skin ? skin->nameID : gun.idName);
    // Hidden until the load is done, or the former gun's effect would stay on when the new look
    // has none.
    GunPicEffect->SetActive(false);
    // The effect's name is held by the callback itself, so it still exists if the load ends after
    // this method has returned. A picture named gun with index 2 gives gun_effect_2.
    GunPic->Load(GunSkinManager::LookName(gun.picName, index),
                 [this, effect = engine::Format("{0}_effect_{1}", gun.picName, index)] {
                     const auto* picture = BundleUtil::allSpriteFromCDN().Find(effect);
                     if (!picture) return;
                     const float scale = ControlItemSkin::ScaleOfEffect(effect);
                     GunPicEffect->SetActive(true);
                     GunPicEffect->SetPicture(*picture);
                     GunPicEffect->Object().SetLocalScale({scale, scale, 1});
                 });
}

void SkinDetailMini::SetData(const WeaponSkinRecord* skin, bool) {
    // Clears the error of a former load even if there is no skin; the rest then stays as it was.
    GunPic->HideError();
    if (!skin) return;
    Title->SetTextId(skin->nameID);
    Detail->SetText(GunSkinManager::GetSkinDetailUGUI(skin->picName, skin->index));
    GunPic->Load(GunSkinManager::LookName(skin->picName, skin->index));
}

// ---- The popup

void PopupItemInfo::HideAll() {
    // All these parts must be linked, as nothing tests for null. btnSkillSet is not among them:
    // the methods that show a gun or gloves call Check on it instead.
    for (engine::SceneObject* part :
         {&skinInfo->Object(), &gloveInfo->Object(), &boxInfo->Object(), &skinlist->Object(),
          &popupGunToken->Object(), TrialBtn.Get(), btnUseToken.Get(), desUseToken.Get()})
        part->SetActive(false);
}

void PopupItemInfo::ShowOnly(engine::Component& panel) {
    Object().SetActive(true);
    isShowing = true;
    // Hides the chosen panel too, so it has to run before that panel is turned on.
    HideAll();
    panel.Object().SetActive(true);
}

void PopupItemInfo::Hide() {
    Object().SetActive(false);
    isShowing = false;
}

void PopupItemInfo::ShowSkinCollection(int) { ShowOnly(*skinlist); }

void PopupItemInfo::ShowSkinDetail(int gunId, int skin, bool useToken, std::function<void()> useTokenAction,
                                   bool hideTrial) {
    ShowOnly(*skinInfo);
    // The id must be in the table, because the row is dereferenced without a test.
    const ItemConfig& gun = *ConfigManager::instance()->configItem()->GetConfigByID(gunId);
    btnSkillSet->Check(gun.picName, skin);
    if (const auto* row = ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun.picName, skin))
        skinInfo->SetData(gun, row, true);
    // A token offer rules out the trial. Without a token, hideTrial leaves neither button on.
    TrialBtn->SetActive(!useToken && !hideTrial);
    btnUseToken->SetActive(useToken);
    desUseToken->SetActive(useToken);
    _useTokenAction = std::move(useTokenAction);
}

void PopupItemInfo::ShowGunToken(int gunId, int skin, int status) {
    ShowOnly(*popupGunToken);
    const ItemConfig& gun = *ConfigManager::instance()->configItem()->GetConfigByID(gunId);
    btnSkillSet->Check(gun.picName, skin);
    // The row may be null: SetData then shows the gun's own look.
    popupGunToken->SetData(gun, ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun.picName, skin),
                           status);
}

void PopupItemInfo::ShowGloveDetail(int glove) {
    ShowOnly(*gloveInfo);
    if (const HandSkinRecord* row = ConfigManager::instance()->configHandSkin()->GetConfigById(glove))
        gloveInfo->SetData(*row);
    btnSkillSet->Check(glove);
}

// No box has a name, a description or a picture any more.
void PopupItemInfo::ShowBoxDetail(int, bool) {
    ShowOnly(*boxInfo);
    boxInfo->ShowBoxInfo("", "", "", "");
}

void PopupItemInfo::UseGunToken() {
    // Hidden first, so that an action which opens this popup again is not undone.
    Hide();
    if (_useTokenAction) _useTokenAction();
}

void PopupItemInfo::ShowSkillSetPopup() { PopupSkillSet::ShowPopup(); }

// ---- The event's gloves

void GuiHandSkinInfo::Show(bool isHandSkin) {
    // The exchange sets the flag and returns its old value, so the picture is loaded only the
    // first time, while the texts are set at each showing.
    if (!std::exchange(isLoadDataUI, true)) iconHand->Load(kEventGlove);
    _BaseDialog->SetActive(true);
    UpdateText(isHandSkin);
}

void GuiHandSkinInfo::UpdateText(bool isHandSkin) {
    txtBtnOK->SetText("OK");
    txtDes2->SetTextId(isHandSkin ? kOwnsGlovesText : kLacksGlovesText);
    txtDes2->SetColour(isHandSkin ? engine::Colour::White() : engine::Palette::Coral);
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetConfigByName(kEventGlove);
    // The button and the line on ownership are already set by now; without a row the title, hint
    // and detail stay as they were.
    if (!gloves) return;
    txtTitle->SetTextId(gloves->nameID);
    txtDes1->SetTextId(gloves->hintID);
    txtGunInfo->SetText(DUtil::GetColorTextFromUGUI(gloves->GetDetailString()));
}

void GuiHandSkinInfo::Hide() {
    _BaseDialog->SetActive(false);
    // The dialog is turned off by hand, and the controller is then told to pop as well.
    PopupController::Instance()->Pop(0.5f);
}

}  // namespace Orvale
