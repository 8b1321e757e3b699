#include "meta/skins/weapon_skin_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "liveops/passes/pass_system.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/guns/shop/power_increase_effect.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/power/power_calculate.h"
#include "meta/skins/gun_skin_item_ctrl.h"
#include "meta/skins/skin_picture.h"
#include "meta/skins/skin_sources.h"
#include "meta/skins/weapon_skin_stat.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "tutorial/tutorial_hand.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(WeaponSkinView, _skinName, _skinIndex, _skinProperties, skill, noEffect, noOwnedEffect, _skinPic,
         txtSkinBonusAtt, txtSkinBonusValue, ListWeaponSkinStat, powerIncreaseEffect, _buttonHolder,
         _btnBuyPrimary, hint, _btnEquipGun, notiDot, ScrollRectRef, _gunSkinItems, redNotiScrollRight,
         redNotiScrollLeft, QZ2TutorialNode, OnBtnSkinCollectionClick, OnBtnEquipEffectQuestionClick,
         OnBtnOwnEffectQuestionClick)

namespace {
constexpr int kNoEffectText = 21505, kOnlySkillText = 21531;
constexpr int kOwnedCashText = 102505, kOwnedQuestGoldText = 102589;  // effects of owned skins
}  // namespace

// ---- Coming and going

void WeaponSkinView::OnCreate() {
    View::OnCreate();
    Instance = this;
    GameDirector::Events().AddEventHandler<&WeaponSkinView::Dispatch>(this);
}

void WeaponSkinView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&WeaponSkinView::Dispatch>(this);
}

void WeaponSkinView::InitListGunSkins(const std::string& picName, int skinID) {
    GUIManager::UIState()->UpdateWeaponShopData(DSystem::instance()->GetGunID(picName));
    GUIManager::UIState()->UpdateWeaponSkinData(picName, skinID);
    GUIManager::instance()->ShowView<Screen_WeaponShopView>();
}

void WeaponSkinView::Show() {
    _gunConfigs = nullptr;  // so that PreRender scrolls to the selected look
    View::Show();
    if (!KeepHand && _tutorialHand) _tutorialHand->Object().SetActive(false);
}

void WeaponSkinView::Hide() {
    View::Hide();
    lookBefore = {GetState()->WeaponSkinData.PicName, GetState()->WeaponSkinData.SkinId};
    GetState()->WeaponSkinData = {};
}

void WeaponSkinView::SelectLookBefore() {
    if (GetState()->WeaponSkinData.PicName.empty())
        GetState()->UpdateWeaponSkinData(lookBefore.first, lookBefore.second);
}

void WeaponSkinView::PreRender() {
    // The shop has already chosen a gun, so `_gunConfigs` can't become null here.
    const auto [picName, skinId] = GetState()->WeaponSkinData;
    const ItemConfig* gunBefore = _gunConfigs;
    const int indexBefore = _curIndex;
    _gunConfigs = ConfigManager::instance()->configItem()->GetConfigByName(picName);
    _skinConfigs = ConfigManager::instance()->configItemSkin()->GetSkinRecordsForSaleByPicName(picName);
    std::ranges::stable_sort(_skinConfigs, {}, [](const WeaponSkinRecord* skin) {
        return std::pair(!DSystem::instance()->isOwnedGunSkin(skin->picName, skin->index), skin->indexInShop);
    });

    std::vector<int> looks{0};  // skin ids, and 0 for the gun's own look
    for (const WeaponSkinRecord* skin : _skinConfigs) looks.push_back(skin->index);
    const auto selected = std::ranges::find(looks, skinId);
    _curIndex = selected == looks.end() ? 0 : static_cast<int>(selected - looks.begin());
    _gunSkinItems.Show(
        looks, [this](GunSkinItemCtrl& cell, int look, int index) { cell.Init(*_gunConfigs, look, index); });
    Refresh();
    if (gunBefore == _gunConfigs && indexBefore == _curIndex) return;

    ScrollToSelection();
    // Dots at both ends of the list show that there is a cell with a dot further to that side.
    const auto dots = ScrollRectRef->Content().Object().GetAllBelow<NotificationDot>();
    redNotiScrollRight->SetNotiContext<ScrollNotifier>().Init(dots, {1, 0});
    redNotiScrollLeft->SetNotiContext<ScrollNotifier>().Init(dots, {-1, 0});
}

// ---- What is selected

// Index 0 of the list is the gun's own look, so the skin at index 1 is the first in `_skinConfigs`.
const WeaponSkinRecord* WeaponSkinView::SelectedSkin() const {
    return _curIndex ? _skinConfigs.at(_curIndex - 1) : nullptr;
}
int WeaponSkinView::SelectedSkinId() const { return _curIndex ? SelectedSkin()->index : 0; }

// The player has clicked a cell of the list.
void WeaponSkinView::Dispatch(const GunSkinsUIActionEvent& event) {
    SelectSkin(Query::GetInt("index", event.QueryStr));
}

// The last index is the number of skins, because index 0 is the gun's own look.
void WeaponSkinView::SelectSkin(int index) {
    if (!IsActive() || index == _curIndex || index < 0 || index > std::ssize(_skinConfigs)) return;
    // A tutorial asks the player to select the first skin.
    constexpr int kAnyId = -1;
    if (index == 1) {
        QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType::SelectSkin);
        QZ2TutorialController::SetTrigger(TutorialTriggerType::SelectSkin, kAnyId, /*isOn=*/true);
    }
    _curIndex = index;
    GetState()->UpdateWeaponSkinData(_gunConfigs->picName, SelectedSkinId());
    Refresh();
    ScrollToSelection();
    IgnoreSecondClick();  // the list has scrolled, so a double click would select another look
    WeaponShopView::Instance->OnLookChange();
}

void WeaponSkinView::ScrollToSelection() {
    constexpr float kSeconds = 1 / 3.0f;
    engine::Canvas::LayoutNow();
    ScrollRectRef->ScrollTo(*_gunSkinItems[_curIndex].Get<engine::Box>(), kSeconds);
}

// ---- Drawing

void WeaponSkinView::Refresh() {
    const std::string& gun = _gunConfigs->picName;
    const int skin = SelectedSkinId();
    for (const int look : {0, skin}) GunAcquiredVisitNotifier::MarkSeen(GunSkinManager::LookName(gun, look));
    for (int i = 0; i < _gunSkinItems.Count(); ++i) _gunSkinItems[i].Refresh(_curIndex);
    _skinName->SetTextId(GunSkinManager::GetNameID(gun, skin));
    _skinIndex->SetText("{0}/{1}", _curIndex + 1, _gunSkinItems.Count());
    _skinPic->Show(gun, skin);

    WeaponSkinStat::Stack(ListWeaponSkinStat,
                          ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, skin));
    const bool hasLines = ListWeaponSkinStat.Count() > 0;
    // The gun's own look shows its text only if it has no lines. A skin shows both.
    _skinProperties->SetText(skin == 0 && hasLines ? "" : GunSkinManager::GetSkinDetailUGUI(gun, skin));
    const bool hasSkill = !_skinProperties->Text().empty();
    skill->SetActive(hasSkill);
    noEffect->SetActive(!hasLines);
    noEffect->SetTextId(hasSkill ? kOnlySkillText : kNoEffectText);

    ShowBonusRows();
    ShowPowerPreview();
    SetupPrimaryButtonStatus();
    // When an offer of skins from the quest pass has ended, the shop sells these skins for gold.
    PassSystem::instance()->DailyPassData().CheckSkinPackOver();
}

// The rows with the effects that count as soon as the player owns the look, even if the gun doesn't wear it:
// - Row 0: power for all guns.
// - Row 1: for a skin more cash, and for the gun's own look the bonus of the gun.
// - Row 2: more gold for daily quests. Only skins have it.
void WeaponSkinView::ShowBonusRows() {
    const auto showRow = [this](int row, bool shown, const std::string& name, const std::string& value) {
        if (shown) noOwnedEffect->SetActive(false);
        txtSkinBonusAtt.at(row)->Object().Parent()->SetActive(shown);
        txtSkinBonusAtt.at(row)->SetText(name);
        txtSkinBonusValue.at(row)->SetText(value);
    };
    noOwnedEffect->SetActive(true);
    const std::string damage = WeaponSkinStat::OwnedDamageText(_gunConfigs->idItem, SelectedSkinId());
    showRow(0, !damage.empty(), DUtil::GetString(SharedText::kPowerOfAllGuns), damage);
    if (const WeaponSkinRecord* skin = SelectedSkin()) {
        showRow(1, skin->cashBonus > 0, DUtil::GetString(kOwnedCashText),
                engine::Format("+{0:N1}%", skin->cashBonus * 100));
        showRow(2, skin->goldBonusDailyQuest > 0, DUtil::GetString(kOwnedQuestGoldText),
                engine::Format("+{0}", skin->goldBonusDailyQuest));
    } else {
        const auto [name, buff] = GunSystem::instance()->GetBuffFromGun(_gunConfigs->idItem);
        showRow(1, buff > 0, name, engine::Format("+{0:N1}%", buff * 100));
        showRow(2, /*shown=*/false, "", "");
    }
}

// Shows how much the player's power would rise if he got the selected gun or skin.
void WeaponSkinView::ShowPowerPreview() {
    const DSystem& game = *DSystem::instance();
    const int skin = SelectedSkinId();
    const bool isOwned =
        skin ? game.isOwnedGunSkin(_gunConfigs->picName, skin) : game.CheckHaveGun(_gunConfigs->idItem);
    if (isOwned) return powerIncreaseEffect->HidePreview();
    // `first`, a fixed power, is left out: no gun or skin has it at present.
    const double share = GunSystem::instance()->GetAllDmgBonus(_gunConfigs->idItem, skin).second;
    PowerCalculate& power = GunSystem::instance()->powerCalculate();
    powerIncreaseEffect->ShowPreview(skin ? power.GetPreviewSkinPower(share)
                                          : power.GetPreviewGunPower(share));
}

void WeaponSkinView::ShowButtons(bool shown, bool withEquip) {
    _buttonHolder->SetActive(shown);
    _btnEquipGun->Object().SetActive(withEquip);
}

void WeaponSkinView::ShowPicture(bool shown) { _skinPic->Object().SetActive(shown); }

void WeaponSkinView::OnBtnSkinCollectionClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Skin);
    GUIManager::instance()->ShowView<Screen_SkinCollectionView>();
}

void WeaponSkinView::OnBtnEquipEffectQuestionClick() { WeaponSkinStat::ExplainEquipEffect(); }
void WeaponSkinView::OnBtnOwnEffectQuestionClick() { WeaponSkinStat::ExplainOwnEffect(); }

// ---- For tutorials

TutorialHand& WeaponSkinView::TutorialHand() {
    if (!_tutorialHand) _tutorialHand = Orvale::TutorialHand::Make(Object());
    return *_tutorialHand;
}

// ShouldJump is true once the player has done what the hand led him to. Then the hand leads him out of the
// shop.
void WeaponSkinView::HandTargetBuyGun() {
    WeaponShopView& shop = *WeaponShopView::Instance;
    if (TutorialHand().ShouldJump()) {
        shop.HandTargetBack();
        return TutorialHand().Object().SetActive(false);
    }
    if (DSystem::instance()->gameMoney() < GetCheapestGun()->price) return;
    TutorialHand().PlayAnimX(shop._btnBuyPrimary->Object());
    shop.TutorialHand().Object().SetActive(false);
}

void WeaponSkinView::HandTargetBuySkin() { TutorialHand().PlayAnimX(_btnBuyPrimary->Object()); }

int WeaponSkinView::GetIndexCheapestSkin(const std::string& picName) {
    const auto cost = [](const SkinForSaleRecord& sale) {  // skins that the player can pay come first
        return std::pair(!GunDeals::SkinPrice(sale).IsAffordable(), sale.SaleOffPrice());
    };
    const SkinForSaleRecord* best = nullptr;
    for (SkinForSaleRecord* sale :
         ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(picName)) {
        const bool isToBuy = !DSystem::instance()->HaveSkin(picName, sale->skinIndex) &&
                             sale->SellStatus() == GunSkinSaleStatus::Available &&
                             !SkinSources::WayTo(*sale) && !GunDeals::IsForEarning(*sale);
        if (isToBuy && (!best || cost(*sale) < cost(*best))) best = sale;
    }
    return best ? best->skinIndex : 0;
}

// If the player owns all guns, this is the last gun of the table.
const ItemConfig* WeaponSkinView::GetCheapestGun() {
    const DSystem& game = *DSystem::instance();
    const ItemConfig *cheapest = nullptr, *last = nullptr;
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) {
        last = gun;
        if (!game.CheckHaveGun(gun->idItem) && (!cheapest || gun->price <= cheapest->price)) cheapest = gun;
    }
    return cheapest ? cheapest : last;
}

}  // namespace Orvale
