/*
 * Runs the two older payment screens. PaymentView listens for payment events from creation to
 * destruction: they raise its reload flags, start a delayed refresh or open the question before a
 * purchase. Its tab clicks go through SelectTab, which switches pages, buttons, scroll position,
 * item pointer and the skin label together. GuiPayment is simpler and turns each tab into gold or
 * cash. Both count visits to the skin shop in the same user data, and that count decides how long
 * the skin tab is called new.
 */
#include "unused/shop/payment_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/spinner/prize_wheel_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(PaymentView, lbNewSkinShop, lbShowPacksCheat, goOverYellow, items, posShowItem, Tabs, goInven,
         goCheatShowPacks, scrollViewRT, bankskin, TagPackClick, TagGoldClick, TagCashClick, TagItemClick,
         TagExtraClick, TagDiamondClick, TagDroneClick, TagSkinClick, CheatShowPacksNext, CheatShowPacksPre)
DESCRIBE(GuiPayment, lbNewSkinShop, lbSaleOfBoost, lbShowPacksCheat, dragPanels, OnCloseClick,
         CheatShowPacksNext, CheatShowPacksPre, TagPackClick, TagGoldClick, TagGoldClick_PlaySound,
         TagCashClick, TagCashClick_PlaySound, TagDiamondClick, TagItemClick, TagExtraClick, TagDroneClick,
         TagSkinClick)

namespace {

// PackTypeSwitch uses its current number as the index here, so the order matters and entry 0 must
// stay the one that means off.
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
constexpr int kSureToBuyText = 3006, kCanNotBuyText = 5104, kForOneBattleText = 5107, kCashWord = 5172,
              kGoldWord = 8431;

struct ItemInfo {
    int item, text;
    bool isForOneBattle;  // there is only one of it to buy
};
// Item 15 isn't listed, as DescriptionOf has its words directly; OfferOf therefore treats it like
// an item that can be bought in numbers.
constexpr ItemInfo kItemInfos[] = {{10, 5108, true}, {11, 5109, true},  {12, 5110, false}, {13, 5111, false},
                                   {14, 5112, true}, {16, 5113, false}, {17, 5114, true}};

const ItemInfo* InfoOf(int item) {
    const auto info = std::ranges::find(kItemInfos, item, &ItemInfo::item);
    return info == std::end(kItemInfos) ? nullptr : info;
}

// An unknown item gives an empty text. Item 10 gets the text for one battle, a line break and then
// text 5108.
std::string DescriptionOf(int item) {
    if (item == 15) return "Double XP";
    const ItemInfo* info = InfoOf(item);
    if (!info) return {};
    return (info->isForOneBattle ? DUtil::GetString(kForOneBattleText) + " \n" : "") +
           DUtil::GetString(info->text);
}

// "Never reload +3: 1,400 Gold"
std::string OfferOf(const PaymentViewActionEvent::BuyItemData& item) {
    const ItemInfo* info = InfoOf(item.itemID);
    std::string offer = item.nameItem;
    // The amount is left out for items of which there is only one to buy; unknown items still show
    // it.
    if (!info || !info->isForOneBattle) offer += engine::Format(" +{0}", item.amount);
    // Other price types get no price at all, so an item that can't be bought shows just its name
    // and perhaps its amount.
    if (item.priceType == PriceType::PriceTypePay || item.priceType == PriceType::PriceTypeGame)
        offer += engine::Format(
            ": {0:N0} {1}", item.price,
            DUtil::GetString(item.priceType == PriceType::PriceTypePay ? kGoldWord : kCashWord));
    return offer;
}

// The page stands lower where something is above it.
float PlaceOfPage(TabIndex tab) {
    // The pack page moves down only when the cheat controls are in use, the item, extra and skin
    // pages in every case.
    const bool isLower = tab == TabIndex::Pack
                             ? DSystem::instance()->isUseCheat
                             : tab == TabIndex::Item || tab == TabIndex::Extra || tab == TabIndex::Skin;
    return isLower ? -55 : -10;
}

void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& pages, TabIndex tab) {
    // The place in the list is the tab's number. A tab beyond the end of the list hides every
    // page.
    for (int i = 0; i < std::ssize(pages); ++i) pages[i]->SetActive(i == engine::Index(tab));
}

}  // namespace

const char* PackTypeSwitch::Name() const { return kPackTypes[current]; }

// ---- Its life

void PaymentView::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&PaymentView::Dispatch>(this);
}
// Pairs with the handler added in OnCreate; without it, events would still be sent to a view that
// is gone.
void PaymentView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&PaymentView::Dispatch>(this); }

void PaymentView::Dispatch(const PaymentViewActionEvent& event) {
    switch (event.ActionType) {
        case PaymentAction::InitBoostPack:
            return;  // the tables of boosts load by themselves
        case PaymentAction::StartInitCashPackWithDelay:
            reinitCashPack = true;
            return;
        // The flag goes up at once and comes down in InitRecommendPack half a second later, so
        // packs that end in between find it raised and don't ask again.
        case PaymentAction::StartInitRecommendPackWithDelay:
            reinitRecommendPack = true;
            return void(StartRoutine(InitRecommendPackSoon()));
        case PaymentAction::BuyItemInGame:
            return BuyItemInGame(event.Data);
    }
}

void PaymentView::ShowPayment(BankShopTab type, const std::vector<engine::Value>& parameters) {
    DSystem& game = *DSystem::instance();
    // Only an empty state becomes the bank state, so opening the shop from another state doesn't
    // overwrite that one.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BANK);
    Object().SetActive(true);
    SetActive(true);  // it was transparent, and took no touches
    // The tab changes here only for Extra with exactly one integer, which is taken as the number
    // of the item to point at.
    if (type == BankShopTab::Extra && parameters.size() == 1 && parameters[0].IsInteger())
        ShowExtra(static_cast<int>(parameters[0].AsInteger()));
    game.dailyQuestManager->Counter(DailyQuestType::EnterStore);
    // Equality rather than "at least" reports the third opening of this view once, and not the
    // later ones.
    if (++counterOpenShop == kOpeningToReport) AppsflyerEventTracking::TrackEventShopOpen();
    UpdateLabelSkinShopStatus();
}

// ---- Tabs

void PaymentView::ShowExtra(int item) {
    // Must be set before SelectTab, which places the pointer by it.
    idItemBuy = item;
    SelectTab(TabIndex::Extra);
}

void PaymentView::SelectTab(TabIndex tab) {
    curTagIndex = tab;
    ShowOnly(posShowItem, tab);
    // Diamond and Drone pass Total, which is past the last tab, so that none of these objects
    // shows for them.
    ShowOnly(goInven, tab == TabIndex::Diamond || tab == TabIndex::Drone ? TabIndex::Total : tab);
    scrollViewRT->SetOffset({0, PlaceOfPage(tab)});
    // The open tab's own button can't be pressed again; a tab without a button is skipped.
    for (int i = 0; i < std::ssize(Tabs); ++i)
        if (const auto button = Tabs[i]->GetBelow<engine::Button>(true))
            button->SetInteractable(i != engine::Index(tab));
    if (tab == TabIndex::Skin) bankskin->Init();
    // Opening the packs counts as having seen them: the notice is cleared first and then checked
    // anew.
    if (tab == TabIndex::Pack) {
        InitRecommendPack();
        DSystem::showNotiForPromoPack = false;
        DSystem::instance()->CallCheckPromoNotification();
    }
    // Items start at number 10, so item 12 is items[2]. The initial 0 gives -10, which hides the
    // pointer, as does an item that isn't active.
    const int wanted = idItemBuy - kFirstItem;
    const bool isThere = wanted >= 0 && wanted < std::ssize(items) && items[wanted]->IsActive();
    goOverYellow->SetActive(isThere);
    if (isThere) goOverYellow->SetPosition(items[wanted]->Position());
    UpdateLabelSkinShopStatus();
}

void PaymentView::TagSkinClick() {
    ++DSystem::instance()->userData->numofvisitskinshop;
    SelectTab(TabIndex::Skin);
    // SelectTab has just refreshed the label and may have written "New" again, so it is emptied
    // afterwards.
    lbNewSkinShop->SetText("");
}

// A sale goes before "New", but isn't announced while the skin tab is open. "New" lasts for visit
// counts 0 to 3 and ends at the fourth visit.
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

// Asks before buying. When the item can't be bought, the same box has only an OK button, and its
// action just closes it.
void PaymentView::BuyItemInGame(const PaymentViewActionEvent::BuyItemData& item) {
    const bool canBuy = item.priceType != PriceType::PriceCanNotBuy;
    const std::string question =
        DescriptionOf(item.itemID) + "\n\n" + DUtil::GetString(canBuy ? kSureToBuyText : kCanNotBuyText);
    const auto box = DMessageBox::instance();
    const auto hide = [box] { box->Hide(); };
    // The action is copied, because the box answers later, when the event that item belongs to may
    // be gone. An empty action is skipped.
    const auto buy = [box, canBuy, yes = item.yesAction] {
        box->Hide();
        if (canBuy && yes) yes();
    };
    box->ShowItem(OfferOf(item), GUIManager::instance()->GetSpriteRGBA(item.iconName));
    box->Show(canBuy ? DMessageType::Question : DMessageType::OKBtnOnly,
              DUtil::GetString(SharedText::kAreYouSure), question, buy, hide, engine::Align::Centre, true);
}

// ---- The screen before it

void GuiPayment::Init() {
    lbSaleOfBoost->SetText("");
    Object().SetActive(false);
}

void GuiPayment::OnFrame() {
    // Repeated each frame, so a wheel that is switched on meanwhile is hidden again.
    for (const auto& wheel : PimLibs::UI::ViewManager::GetInstance()->Object().GetAllBelow<PrizeWheelView>())
        wheel->Object().SetActive(false);
}

void GuiPayment::SetCurTagIndex(TabIndex tab) {
    // Any tab but Cash becomes Gold, so dragPanels is only ever asked for places 1 and 2.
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
    // Leaves only the bank state and keeps any other, but the game is saved in both cases.
    if (game.subMapState() == SubMapState::MAP_STATE_BANK) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    game.SaveGame();
}

void GuiPayment::CheatShowPacks(int by) {
    cheatshowpackstype.Step(by);
    lbShowPacksCheat->SetText(cheatshowpackstype.Name());
}

}  // namespace Orvale
