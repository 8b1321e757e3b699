#include "unused/shop/payment_view.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(PaymentView, lbNewSkinShop, lbShowPacksCheat, goOverYellow, items, posShowItem, Tabs, goInven,
         goCheatShowPacks, bankskin, TagPackClick, TagGoldClick, TagCashClick, TagItemClick, TagExtraClick,
         TagDiamondClick, TagDroneClick, TagSkinClick, CheatShowPacksNext, CheatShowPacksPre)
DESCRIBE(GuiPayment, lbNewSkinShop, lbSaleOfBoost, lbShowPacksCheat, dragPanels, OnCloseClick,
         CheatShowPacksNext, CheatShowPacksPre, TagGoldClick, TagGoldClick_PlaySound, TagCashClick,
         TagCashClick_PlaySound, TagDroneClick, TagSkinClick)

namespace {

constexpr const char* kPackTypes[] = {"none",
                                      "special journey",
                                      "battle pass",
                                      "starter promo free user",
                                      "starter promo paid user",
                                      "permanent packs",
                                      "target user offer",
                                      "challenge packs",
                                      "trigger pack",
                                      "special offer",
                                      "event packs",
                                      "segment offer",
                                      "gun trial offer",
                                      "free offer",
                                      "tech offer"};
constexpr int kFirstItem = 10, kOpeningToReport = 3, kVisitsWhileNew = 4;
constexpr int kSureTitle = 3005, kSureToBuyText = 3006, kCanNotBuyText = 5104, kForOneBattleText = 5107;

struct ItemInfo {
    int item, text;
    bool isForOneBattle;
};
constexpr ItemInfo kItemInfos[] = {{10, 5108, true}, {11, 5109, true},  {12, 5110, false}, {13, 5111, false},
                                   {14, 5112, true}, {16, 5113, false}, {17, 5114, true}};

std::string DescriptionOf(int item) {
    if (item == 15) return "Double XP";
    for (const ItemInfo& info : kItemInfos)
        if (info.item == item)
            return info.isForOneBattle
                       ? DUtil::GetString(kForOneBattleText) + " \n" + DUtil::GetString(info.text)
                       : DUtil::GetString(info.text);
    return {};
}

void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& pages, TabIndex tab) {
    for (int i = 0; i < std::ssize(pages); ++i) pages[i]->SetActive(i == engine::Index(tab));
}

}  // namespace

const char* PackTypeSwitch::Name() const { return kPackTypes[current]; }

// ---- Its life

void PaymentView::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&PaymentView::Dispatch>(this);
}
void PaymentView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&PaymentView::Dispatch>(this); }

void PaymentView::Dispatch(const PaymentViewActionEvent& event) {
    switch (event.ActionType) {
        case PaymentAction::InitBoostPack:
            return;  // the tables of boosts load by themselves
        case PaymentAction::StartInitCashPackWithDelay:
            reinitCashPack = true;
            return;
        case PaymentAction::StartInitRecommendPackWithDelay:
            reinitRecommendPack = true;
            return void(StartRoutine(InitRecommendPackSoon()));
        case PaymentAction::BuyItemInGame:
            return BuyItemInGame(event.Data);
    }
}

void PaymentView::ShowPayment(BankShopTab type, const std::vector<engine::Value>& parameters) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BANK);
    Object().SetActive(true);
    if (type == BankShopTab::Extra && parameters.size() == 1 && parameters[0].IsInteger())
        ShowExtra(static_cast<int>(parameters[0].AsInteger()));
    game.dailyQuestManager->Counter(DailyQuestType::EnterStore);
    if (++counterOpenShop == kOpeningToReport) AppsflyerEventTracking::TrackEventShopOpen();
    UpdateLabelSkinShopStatus();
}

// ---- Tabs

void PaymentView::ShowExtra(int item) {
    idItemBuy = item;
    SelectTab(TabIndex::Extra);
}

void PaymentView::SelectTab(TabIndex tab) {
    curTagIndex = tab;
    ShowOnly(posShowItem, tab);
    ShowOnly(goInven, tab);
    for (int i = 0; i < std::ssize(Tabs); ++i)
        if (const auto button = Tabs[i]->GetBelow<engine::Button>(true))
            button->SetInteractable(i != engine::Index(tab));
    if (tab == TabIndex::Skin) bankskin->Init();
    if (tab == TabIndex::Pack) {
        InitRecommendPack();
        DSystem::showNotiForPromoPack = false;
        DSystem::instance()->CallCheckPromoNotification();
    }
    const int wanted = idItemBuy - kFirstItem;
    const bool isThere = wanted >= 0 && wanted < std::ssize(items) && items[wanted]->IsActive();
    goOverYellow->SetActive(isThere);
    if (isThere) goOverYellow->SetPosition(items[wanted]->Position());
    UpdateLabelSkinShopStatus();
}

void PaymentView::TagSkinClick() {
    ++DSystem::instance()->userData->numofvisitskinshop;
    SelectTab(TabIndex::Skin);
    lbNewSkinShop->SetText("");
}

void PaymentView::UpdateLabelSkinShopStatus() {
    const bool isCheaper =
        curTagIndex != TabIndex::Skin && ConfigManager::instance()->configSkinForSale()->HasSaleOff();
    const bool isNew = DSystem::instance()->userData->numofvisitskinshop < kVisitsWhileNew;
    lbNewSkinShop->SetText(isCheaper ? "Sale Off" : isNew ? "New" : "");
}

// ---- Packs

void PaymentView::InitRecommendPack() {
    const bool isCheating = DSystem::instance()->isUseCheat;
    if (isCheating && cheatshowpackstype.IsOn()) return;
    goCheatShowPacks->SetActive(isCheating);
    reinitRecommendPack = false;
}

engine::Routine<> PaymentView::InitRecommendPackSoon() {
    co_await engine::Seconds(0.5f);
    InitRecommendPack();
}

void PaymentView::CheatShowPacks(int by) {
    cheatshowpackstype.Step(by);
    lbShowPacksCheat->SetText(cheatshowpackstype.Name());
    InitRecommendPack();
}

void PaymentView::BuyItemInGame(const PaymentViewActionEvent::BuyItemData& item) {
    const bool canBuy = item.priceType != PriceType::PriceCanNotBuy;
    const std::string question =
        DescriptionOf(item.itemID) + "\n\n" + DUtil::GetString(canBuy ? kSureToBuyText : kCanNotBuyText);
    const auto box = DMessageBox::instance();
    box->ShowItem(engine::Format("{0} +{1}", item.nameItem, item.amount),
                  GUIManager::instance()->GetSpriteRGBA(item.iconName));
    canBuy ? box->Ask(DUtil::GetString(kSureTitle), question, item.yesAction)
           : box->ShowNotice(DUtil::GetString(kSureTitle), question);
}

// ---- The screen before it

void GuiPayment::Init() {
    lbSaleOfBoost->SetText("");
    Object().SetActive(false);
}

void GuiPayment::SetCurTagIndex(TabIndex tab) {
    _curTagIndex = tab == TabIndex::Cash ? tab : TabIndex::Gold;
    ShowOnly(dragPanels, _curTagIndex);
}

void GuiPayment::TagGoldClick_PlaySound() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Tab_InShop);
    TagGoldClick();
}
void GuiPayment::TagCashClick_PlaySound() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Tab_InShop);
    TagCashClick();
}

void GuiPayment::TagDroneClick() {
    DSystem::instance()->userData->VisitDroneShop = true;
    TagGoldClick();
}

void GuiPayment::TagSkinClick() {
    ++DSystem::instance()->userData->numofvisitskinshop;
    lbNewSkinShop->SetText("");
    TagGoldClick();
}

void GuiPayment::OnCloseClick() {
    ControlMapHelper::UpdateCountFrameClick();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_BANK) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    game.SaveGame();
}

void GuiPayment::CheatShowPacks(int by) {
    cheatshowpackstype.Step(by);
    lbShowPacksCheat->SetText(cheatshowpackstype.Name());
}

}  // namespace Orvale
