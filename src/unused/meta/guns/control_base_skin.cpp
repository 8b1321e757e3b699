#include "unused/meta/guns/control_base_skin.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/util/markup.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/quests/quest_manager.h"
#include "terms/quest_type.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/parts/d_mini_loading.h"

namespace Orvale {

DESCRIBE(ItemSkin, lbName, picture, Blur, Lock, BtnUse, BtnGet, OnOpenSkinDetailClick)
DESCRIBE(SkinBrowser, Pic, DownloadingStatus, BtnNext_OnClick, BtnPrev_OnClick, OnDrag)
DESCRIBE(ControlBaseSkin, OriginalSkin, lbName, lbSkinIndex, Hint, Detail, timer, Pic_Effect, Btn_Use,
         Btn_Get, Btn_Buy, Btn_Unlock, Btn_NextEvent, Btn_ComingSoon, BtnUse_OnClick, BtnGet_OnClick,
         BtnBuy_OnClick, BtnUnlock_OnClick)
DESCRIBE(ControlItemSkin)
DESCRIBE(ControlDroneSkin)
DESCRIBE(ControlGloveSkin, BtnUse_OnClick, BtnGet_OnClick)

namespace {

SkinData* SkinDataOfItem(const IItemConfig& item) {
    auto& user = *DSystem::instance()->userData;
    return (dynamic_cast<const ItemConfig*>(&item) ? user.GunSkinData() : user.droneSkinData)
        .Find(item.PicName());
}

bool OwnsLook(const IItemConfig& item, int skin) {
    const SkinData* skins = SkinDataOfItem(item);
    return skins && (dynamic_cast<const ItemConfig*>(&item) ? skins->IsEnable(skin)
                                                            : skin == 0 || skins->isOwnSkin(skin));
}

int WornLook(const IItemConfig& item) {
    return SkinDataOfItem(item) ? SkinDataOfItem(item)->CurrentIndex : -1;
}

int WrappedIndex(int index, std::size_t count) {
    const int size = static_cast<int>(count);
    return (index % size + size) % size;
}

}  // namespace

void ItemSkin::SetData(const IItemConfig& item, const ISkinRecord* skin) {
    SkinRecord = skin;
    const int index = skin ? skin->Index() : 0;
    const bool isOwned = OwnsLook(item, index);
    lbName->SetTextId(skin ? skin->NameID() : item.IdName());
    picture->Load(GunSkinManager::LookName(item.PicName(), index));
    for (const auto& mark : {Blur, Lock, BtnGet}) mark->SetActive(!isOwned);
    BtnUse->SetActive(isOwned);
    BtnUse->SetText(WornLook(item) == index ? "IN USE" : "USE");
}

// ---- All browsers

void SkinBrowser::OnDrag(engine::Vec2 delta) {
    if (const int by = StepOfDrag(delta)) Step(by);
}

int SkinBrowser::StepOfDrag(engine::Vec2 delta) {
    const auto& touches = engine::Input::Touches();
    if (touches.empty() || !touches.front().Ended() || std::abs(delta.x) < 1) return 0;
    return delta.x < 0 ? 1 : -1;
}

void SkinBrowser::OnFrame() {
    const bool isLoading = Pic->waitingObj->IsActiveSelf() && !Pic->SpriteName().empty();
    DownloadingStatus->Object().SetActive(isLoading);
    if (!isLoading) return;
    DownloadManager& downloads = *DownloadManager::Instance();
    DownloadingStatus->SetFValueOnly(
        downloads.ProgressOfBundles({engine::Replace(Pic->SpriteName(), " ", "") + ".qzobj"}));
    DownloadingStatus->SetDes(downloads.GetDownloadBundleDetail());
}

void SkinBrowser::ShowParticle(const engine::Ref<engine::Template>& particles) {
    if (const auto old = std::exchange(particleUI, nullptr)) old->Destroy();
    if (particles) particleUI = particles->Clone(&Pic->Object());
}

// ---- Guns and drones

std::vector<const ISkinRecord*> ControlBaseSkin::SkinsOfItem() const {
    std::vector<const ISkinRecord*> skins;
    for (const auto& [index, skin] :
         ConfigManager::instance()->configItemSkin()->GetSkinRecords(iItemConfig->PicName()))
        if (index > 0) skins.push_back(skin);
    return skins;
}

std::vector<const ISkinRecord*> ControlDroneSkin::SkinsOfItem() const {
    std::vector<const ISkinRecord*> skins;
    for (const auto& [index, skin] :
         ConfigManager::instance()->configDroneSkin()->GetSkinRecords(iItemConfig->PicName()))
        skins.push_back(skin);
    return skins;
}

void ControlBaseSkin::OnEnable() {
    if (!iItemConfig) return Object().SetActive(false);
    SkinList = SkinsOfItem();
    std::ranges::sort(SkinList, {},
                      [](const ISkinRecord* skin) { return std::pair(skin->IndexInShop(), skin->Index()); });
    SkinList.insert(SkinList.begin(), nullptr);
    OriginalSkin.Show(SkinList,
                      [this](ItemSkin& cell, const ISkinRecord* skin) { cell.SetData(*iItemConfig, skin); });

    const int wanted = ForceDisplaySkinIndex != -1 ? ForceDisplaySkinIndex : WornLook(*iItemConfig);
    const auto found = std::ranges::find_if(
        SkinList, [&](const ISkinRecord* skin) { return skin && skin->Index() == wanted; });
    const bool hasTarget = TargetShopIndex >= 0 && TargetShopIndex < std::ssize(SkinList);
    SetSkinInfo(hasTarget                 ? TargetShopIndex
                : found == SkinList.end() ? 0
                                          : static_cast<int>(found - SkinList.begin()));
}

void ControlBaseSkin::Step(int by) {
    if (!SkinList.empty()) SetSkinInfo(WrappedIndex(CurrentShopIndex + by, SkinList.size()));
}

int ControlBaseSkin::ShownSkinIndex() const {
    return CurrentShopIndex ? SkinList.at(CurrentShopIndex)->Index() : 0;
}
float ControlBaseSkin::EffectScale(const std::string&) const { return GunSkinManager::SkinEffectScale; }

void ControlBaseSkin::SetSkinInfo(int entry) {
    if (entry < 0 || entry >= std::ssize(SkinList)) return;
    CurrentShopIndex = entry;
    const ISkinRecord* skin = SkinList[entry];
    lbSkinIndex->SetText("{0}/{1}", entry + 1, SkinList.size());
    lbName->SetText(engine::ToUpper(DUtil::GetString(skin ? skin->NameID() : iItemConfig->IdName())));
    Hint->SetText(skin && skin->HintID() > 0 ? DUtil::GetString(skin->HintID()) : "");
    Detail->SetText(!skin ? ""
                    : IsGun()
                        ? GunSkinManager::GetSkinDetailUGUI(skin->PicName(), skin->Index())
                        : DUtil::GetColorTextFromUGUI(GunSkinManager::GetDetailLines(skin->DetailID())));
    skinForSaleRecord = skin && IsGun() ? ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(
                                              skin->PicName(), skin->Index())
                                        : nullptr;
    ShowPicture();
    ShowAction();
}

void ControlBaseSkin::ShowPicture() {
    const int skin = ShownSkinIndex();
    Pic_Effect->SetActive(false);
    ShowParticle({});
    Pic->Load(GunSkinManager::LookName(iItemConfig->PicName(), skin), [this, skin] {
        if (!IsGun() || skin == 0) return;
        ShowParticle(BundleUtil::LoadParticleUIGun(iItemConfig->PicName(), skin));
        const std::string effect = engine::Format("{0}_effect_{1}", iItemConfig->PicName(), skin);
        const auto* picture = BundleUtil::allSpriteFromCDN().Find(effect);
        if (!picture) return;
        Pic_Effect->SetActive(true);
        Pic_Effect->SetPicture(*picture);
        Pic_Effect->Object().SetLocalScale({EffectScale(effect), EffectScale(effect), 1});
    });
}

void ControlBaseSkin::ShowAction() {
    using enum GunSkinSaleStatus;
    const GunSkinSaleStatus status = skinForSaleRecord ? skinForSaleRecord->SellStatus() : None;
    const auto shown = OwnsLook(*iItemConfig, ShownSkinIndex()) ? Btn_Use
                       : status == Available
                           ? (DSystem::instance()->CheckHaveGun(iItemConfig->IdItem()) ? Btn_Buy : Btn_Unlock)
                       : status == InEvent                                    ? Btn_Get
                       : status == NextEvent || status == WaitingForAvailable ? Btn_NextEvent
                                                                              : Btn_ComingSoon;
    for (const auto& button : {Btn_Use, Btn_Get, Btn_Buy, Btn_Unlock, Btn_NextEvent, Btn_ComingSoon})
        button->SetActive(button == shown);
    const bool isWorn = WornLook(*iItemConfig) == ShownSkinIndex();
    Btn_Use->SetText(isWorn ? "IN USE" : "USE");
    Btn_Use->SetInteractable(!isWorn);
    Btn_NextEvent->SetText(status == NextEvent ? "NEXT EVENT" : "AVAILABLE IN ");
    timer->SetActive(shown == Btn_NextEvent);
    if (skinForSaleRecord) Btn_Buy->SetText(DUtil::GetStringFormatNum(skinForSaleRecord->SaleOffPrice()));
}

void ControlBaseSkin::OnFrame() {
    SkinBrowser::OnFrame();
    if (!skinForSaleRecord || !timer->Object().IsActiveSelf()) return;
    const engine::TimeSpan left = skinForSaleRecord->GetRemainTime();
    const bool isOver = left < engine::TimeSpan::FromSeconds(1);
    timer->SetText(isOver ? "" : DUtil::TimeToStringFull(left.ticks));
    if (isOver) ShowAction();
}

void ControlBaseSkin::BtnUse_OnClick() {
    SkinData* skins = SkinDataOfItem(*iItemConfig);
    Trade{.allowed = [&] { return OwnsLook(*iItemConfig, ShownSkinIndex()); }}.Make(
        [&] { skins->CurrentIndex = ShownSkinIndex(); });
    GuiManager::instance()->BattleEquipmentRefreshShow();
}

bool ControlBaseSkin::WarnIfPictureIsMissing() {
    if (Pic->IsMissing()) DMessageBox::instance()->ShowNotice("Notice", "You have to download this skin");
    return Pic->IsMissing();
}

void ControlBaseSkin::BtnBuy_OnClick() {
    if (WarnIfPictureIsMissing() || !skinForSaleRecord) return;
    DMessageBox::instance()->Ask("Notice", "Do you want to buy this skin?",
                                 [self = engine::Ref(this), sale = skinForSaleRecord] {
                                     if (self) self->BtnBuy_OnClick_Yes(*sale);
                                 });
}

// ---- Guns

void ControlItemSkin::BtnBuy_OnClick_Yes(SkinForSaleRecord& sale) {
    if (GunDeals::GetSkin(sale, Price::Gold(sale.SaleOffPrice()), TradeFeature::BuyGunInShop, true))
        SetSkinInfo(CurrentShopIndex);
}

void ControlItemSkin::BtnUnlock_OnClick() {
    ControlBaseSkin::BtnUnlock_OnClick();
    BuyGunToUnlockSkin(static_cast<const ItemConfig&>(*iItemConfig), [self = engine::Ref(this)] {
        if (self) self->SetSkinInfo(self->CurrentShopIndex);
    });
}

void ControlItemSkin::BuyGunToUnlockSkin(const ItemConfig& gun, std::function<void()> ActionDone) {
    const auto countIt = [id = gun.idItem] {
        DSystem::instance()->UnlockItem(id);
        DSystem::instance()->questManager->Counter(QuestType::GunAcquired, id);
    };
    GunDeals::OfferGun(gun, "Warning", TradeFeature::BuyGunInShop, countIt, std::move(ActionDone));
}

bool ControlItemSkin::IsSkinSpecificSize(std::string_view sprite) {
    return sprite == "AC12_effect_1" || sprite == "MGL_effect_1" || sprite == "Sound Breaker_effect_1" ||
           sprite == "SoundBreaker_effect_4";
}

float ControlItemSkin::ScaleOfEffect(std::string_view sprite) {
    return IsSkinSpecificSize(sprite) ? 1.25f : GunSkinManager::SkinEffectScale;
}

// ---- Gloves

void ControlGloveSkin::Step(int by) {
    if (lsGloveSkinRecord.empty()) return;
    curGloveIndex = WrappedIndex(curGloveIndex + by, lsGloveSkinRecord.size());
    curHandSkinRecord = lsGloveSkinRecord[curGloveIndex];
}

bool ControlGloveSkin::CompareIndexInShop(const HandSkinRecord* a, const HandSkinRecord* b) {
    return std::pair(a->indexInShop, a->index) < std::pair(b->indexInShop, b->index);
}

void ControlGloveSkin::CreateParticle(const HandSkinRecord* glove) {
    ShowParticle(glove ? BundleUtil::LoadParticleUIGlove(glove->picName) : nullptr);
}

}  // namespace Orvale
