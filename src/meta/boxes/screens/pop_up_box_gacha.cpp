#include "meta/boxes/screens/pop_up_box_gacha.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/scene/box_gacha_3d_controller.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/cards/card_system_controller.h"
#include "meta/power/update_power_view.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/ad_video_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "terms/shared_text.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/second_click.h"

namespace Orvale {

using namespace engine;
using enum OpenBoxGachaState;

DESCRIBE(PopUpBoxGacha, openBoxGacha_CurrentState, btn_OpenBox, groupInfo, page1, page2, groupOpening,
         groupAllCards, btn_Skip, redDot, txt_BoxName, txt_BoxLevel, txt_Opening, txt_NoServerTime, img_Box,
         img_BoxRays, view3D, tab1, contents, lst_ItemCardPercent, lst_ItemCardToShow, allCards, groupEXP,
         boxLevelUpInfo, ShowPage, OnClickOpenBoxGacha, OnClickClosePopUp, OnClickMainButtonOpenGacha,
         OnClickSkipShowPerCard)

namespace {

constexpr int kTapToOpenText = 101851, kTapForNextText = 101852, kTapToCloseText = 101853;
constexpr int kNotEnoughGoldText = 24403;
// The list of all cards is as high as its cards. If it has more than 12, it gets a fixed height and can be
// scrolled.
constexpr int kCardsWithoutScrolling = 12;
constexpr float kScrollingHeight = 700;

PerRun<Ref<PopUpBoxGacha>> liveBoxPopup;

BoxGachaManager& Boxes() { return *BoxGachaManager::Instance(); }

}  // namespace

Ref<PopUpBoxGacha> PopUpBoxGacha::Instance() { return *liveBoxPopup; }

void PopUpBoxGacha::OnCreate() {
    View::OnCreate();
    liveBoxPopup = Ref(this);
}

void PopUpBoxGacha::OnEnable() { GameDirector::Events().AddEventHandler<&PopUpBoxGacha::Dispatch>(this); }

void PopUpBoxGacha::OnDisable() {
    if (GameDirector::IsValid()) GameDirector::Events().RemoveEventHandler<&PopUpBoxGacha::Dispatch>(this);
    BlockBack(false);
    if (const auto stage = BoxGacha3DController::Instance()) stage->Hide();
    // BeginReveal has stopped the music.
    if (openBoxGacha_CurrentState != SHOW_INFO && SoundManager::IsInstanceValid())
        SoundManager::instance()->SetEnableSoundBG();
}

// This is also called when another popup that covered this one closes. Then the popup goes on with the box
// that it showed before.
void PopUpBoxGacha::Show() {
    View::Show();
    const bool isNewBox = std::exchange(Boxes().isNewForPopup, false);
    const bool isOffer = isNewBox ? Boxes().boxGachaUIAction == PopUpGachaBoxUIAction::ShowBoxInfo
                                  : openBoxGacha_CurrentState == SHOW_INFO;
    if (isOffer) {
        ShowBoxInfo();
    } else if (isNewBox) {
        BeginReveal();
    } else {
        ShowAllGachaCard();
    }
}

// The states are in the order of the steps, so they can be compared with < and >=.
void PopUpBoxGacha::ChangePopUpState(OpenBoxGachaState state) {
    openBoxGacha_CurrentState = state;
    groupInfo->SetActive(state == SHOW_INFO);
    groupOpening->SetActive(state != SHOW_INFO);
    groupAllCards->SetActive(state >= SHOW_All_CARDGACHA);
    btn_Skip->SetActive(state == SHOW_CARDGACHA);
    txt_Opening->SetActive(state == SHOW_BOXGACHA || state == SHOW_CARDGACHA || state == DONE_SHOW);
    txt_Opening->SetTextId(state == SHOW_BOXGACHA ? kTapToOpenText
                           : state == DONE_SHOW   ? kTapToCloseText
                                                  : kTapForNextText);
    BlockBack(state != SHOW_INFO && state < SHOW_All_CARDGACHA);
}

// All screens share the switch in GUIManager. So this popup writes to it only when it begins or ends its own
// block, and never ends that of another screen.
void PopUpBoxGacha::BlockBack(bool blocks) {
    if (blocksBack == blocks) return;
    blocksBack = blocks;
    GUIManager::BlockBack() = blocks;
}

// ---- The offer

void PopUpBoxGacha::ShowBoxInfo() {
    if (!Boxes().curBoxData) Boxes().curBoxData = BoxGachaManager::NextBoxFromStock();
    StopAllRoutines();
    ChangePopUpState(SHOW_INFO);
    boxLevelUpInfo->ShowLevelUp(false);
    tab1->SetOn(true);
    ShowPage();
    RefreshOffer();
}

void PopUpBoxGacha::OnFrame() {
    if (view3D->IsActive()) BoxGacha3DController::Instance()->ShowIn(*view3D);
    RefreshOffer();  // a free box can become available while the popup is open
}

void PopUpBoxGacha::RefreshOffer() {
    if (openBoxGacha_CurrentState != SHOW_INFO || !Boxes().curBoxData || Boxes().isNewForPopup) return;
    BoxItemData& box = *Boxes().curBoxData;
    if (box.IsFromStock()) box = BoxGachaManager::NextBoxFromStock();
    ShowPrice(box);
    txt_BoxName->SetText(box.boxName);
    txt_BoxLevel->SetTextId(SharedText::kBoxLevel, BoxGachaManager::PlayerGachaLevel.Get());
    img_Box->SetPicture(CardSystemController::GetSpriteRGBA(box.boxImage));
    img_BoxRays->SetActive(box.boxType == BoxType::ULTRA);
    contents->Show(box.boxId, /*level=*/0);
    std::vector<CardRarity> possible;
    std::ranges::copy_if(kCardRarities, std::back_inserter(possible),
                         [&](CardRarity rarity) { return box.Of(rarity).rate > 0; });
    lst_ItemCardPercent.Show(
        possible, [&](ItemCardPercent& cell, CardRarity rarity) { cell.Init(rarity, box.Of(rarity).rate); });
}

void PopUpBoxGacha::ShowPrice(const BoxItemData& box) {
    const BoxOffer offer = OfferOf(box);
    ShowOffer(*btn_OpenBox, box);
    btn_OpenBox->SetInteractable(offer != BoxOffer::None);
    redDot->SetActive(offer == BoxOffer::Free);
    txt_NoServerTime->SetActive(offer == BoxOffer::None && !ServerConfigManager::instance()->HaveServerTime);
}

void PopUpBoxGacha::ShowPage() {
    page1->SetActive(tab1->IsOn());
    page2->SetActive(!tab1->IsOn());
}

void PopUpBoxGacha::OnClickOpenBoxGacha() {
    if (openBoxGacha_CurrentState != SHOW_INFO) return;
    RefreshOffer();
    const BoxItemData box = Boxes().curBoxData.value();
    // A player who taps quickly through the cards of the last box must not buy the next one by accident. Such
    // a series of taps began on another button.
    if (OfferOf(box) != BoxOffer::Free && IsForAnotherButton()) return;
    const Price price = Price::Gold(ToInt(box.boxPrice));
    switch (OfferOf(box)) {
        case BoxOffer::None:
            return;
        case BoxOffer::Ad:
            return WatchAdForBox();
        case BoxOffer::Free:
            Trade{}.Make([this] {
                DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::OpenFreeBox);
                OpenBoxGacha();
            });
            return;
        case BoxOffer::Gold:
            // A negative price would be a mistake in the table.
            if (!price.IsAffordable() || box.realPrice < 0) return SendToGold();
            Trade{.price = price, .reason = TradeFeature::GachaBox, .item = std::to_string(box.boxId)}.Make(
                [this] { OpenBoxGacha(); });
    }
}

// The player has too little gold: closes the popup, and scrolls the shop to the gold that it sells.
void PopUpBoxGacha::SendToGold() {
    if (!EventShortTimeController::IsInSpecialSpace())
        // May begin a special offer for players who lack gold.
        BasicPacksPromotionSystem::CheckActivePack(PriceType::PriceTypePay);
    BubbleMessage::Instance()->Show(DUtil::GetString(kNotEnoughGoldText));
    DSystem::instance()->select_ShopBankType = ShopBankCategoryType::GOLD;
    GameDirector::Events().HandleEvent(ShopBankActionUIEvent{ShopBankUIAction::JumpToCategory});
    OnClickClosePopUp();
}

void PopUpBoxGacha::WatchAdForBox() {
    AdVideoManager& ads = *AdVideoManager::Instance();
    if (ads.AdDisplaying()) return;
    // If the game is closed during the ad, the player is offered this box on the next start. The value 1 is
    // the id of the smallest box.
    ads.CacheRewardedAds(eTypeLuckyGift::BoxGacha, /*value=*/1);
    const auto placement = EventShortTimeController::IsInSpecialSpace()
                               ? SEGMENT_ID::reward_open_box_gacha_event
                               : SEGMENT_ID::reward_open_box_gacha;
    ads.WatchFor(placement, &BoxGachaManager::OpenGachaBox);
}

// An ad for a box has been watched, and the player is owed the box. If the popup still offers the box, this
// opens it now.
void PopUpBoxGacha::Dispatch(const PopUpBoxGachaActionUIEvent& event) {
    const bool isOffered =
        openBoxGacha_CurrentState == SHOW_INFO && Boxes().curBoxData && Boxes().curBoxData->IsFromStock();
    if (event.actionType != PopUpGachaBoxUIAction::OpenBoxGacha_ByAds || !isOffered) return;
    const bool wasOwed = OwedPrizes::Strike(BoxGachaManager::BoxForAd());
    if (!wasOwed) return;
    Boxes().curBoxData = OwedPrizes::BoxOf(BoxGachaManager::BoxForAd());
    OpenBoxGacha();
}

void PopUpBoxGacha::OpenBoxGacha() {
    Boxes().StartGacha();
    ShopBankView::TrackSubAction("GACHA");  // for analytics
    BeginReveal();
}

void PopUpBoxGacha::OnClickClosePopUp() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// ---- The reveal: the box drops (SHOW_BOXGACHA), bursts after a tap (INGACHA_PROGRESS) and shows card after
// card (SHOW_CARDGACHA). Then come all cards in a list (SHOW_All_CARDGACHA), which a last tap closes
// (DONE_SHOW). Cards that come without a box begin at the second step.

void PopUpBoxGacha::BeginReveal() {
    StopAllRoutines();
    cards.clear();
    for (const auto& [id, quantity] : Boxes().totalCardGacha)
        if (const auto* card = ConfigManager::instance()->ConfigCard()->GetConfigById(id))
            cards.push_back(GachaItemCardUIData::Draw(*card, quantity));
    CardSystemController::Instance()->SaveData();  // Draw has marked the cards as seen
    curIndexCard_Show = 0;
    isConcluded = hasShownPower = false;
    boxLevelUpInfo->ShowLevelUp(false);
    SoundManager::instance()->StopSoundBack();

    const auto stage = BoxGacha3DController::Instance();
    view3D->SetActive(static_cast<bool>(stage));
    if (!stage) return ShowAllGachaCard();  // the bundle with the boxes is not downloaded yet
    ChangePopUpState(SHOW_BOXGACHA);
    const std::optional<BoxItemData>& box = Boxes().openedBox;
    stage->Play(box ? &*box : nullptr);
    stage->ShowIn(*view3D);
    if (!box) StartRoutine(DisplayCardGacha());
}

// A tap anywhere on the screen.
void PopUpBoxGacha::OnClickMainButtonOpenGacha() {
    if (openBoxGacha_CurrentState == SHOW_BOXGACHA) return void(StartRoutine(DisplayCardGacha()));
    if (openBoxGacha_CurrentState == DONE_SHOW) return OnClickCloseOpenGacha();
    if (openBoxGacha_CurrentState != SHOW_CARDGACHA) return;
    const auto stage = BoxGacha3DController::Instance();
    if (stage->IsCardPlaying())
        stage->EndCardAnim();
    else
        ShowNextGachaCard();
}

Routine<> PopUpBoxGacha::DisplayCardGacha() {
    SoundManager::instance()->PlayAudio2D(EffectID::OpenBox);
    ChangePopUpState(INGACHA_PROGRESS);
    BoxGacha3DController::Instance()->OpenBox();
    constexpr float kSecondsBeforeFirstCard = 0.5f;
    co_await Seconds(kSecondsBeforeFirstCard);
    ChangePopUpState(SHOW_CARDGACHA);
    ShowNextGachaCard();
}

void PopUpBoxGacha::ShowNextGachaCard() {
    if (curIndexCard_Show >= std::ssize(cards)) return ShowAllGachaCard();
    BoxGacha3DController::Instance()->SetCard(curIndexCard_Show, cards[curIndexCard_Show]);
    ++curIndexCard_Show;
}

void PopUpBoxGacha::OnClickSkipShowPerCard() {
    if (openBoxGacha_CurrentState == SHOW_CARDGACHA) ShowAllGachaCard();
}

void PopUpBoxGacha::ShowAllGachaCard() {
    StopAllRoutines();
    if (const auto stage = BoxGacha3DController::Instance()) stage->Hide();
    view3D->SetActive(false);
    ChangePopUpState(SHOW_All_CARDGACHA);
    lst_ItemCardToShow.Show(cards,
                            [](GachaItemCardUI& cell, const GachaItemCardUIData& card) { cell.Init(card); });
    allCards->Box().SetHeight(std::ssize(cards) <= kCardsWithoutScrolling ? Box::kContent : kScrollingHeight);
    constexpr Vec2 kTop{0, 1};
    allCards->SetScroll(kTop);
    groupEXP->Object().SetActive(Boxes().openedBox && Boxes().openedBox->EarnsExperience());
    groupEXP->Show(BoxGachaManager::PlayerGachaLevel.Get(), BoxGachaManager::PlayerGacha_CurrentEXP.Get());
    if (isConcluded)  // the popup is shown again, after another one has covered it
        ChangePopUpState(DONE_SHOW);
    else
        StartRoutine(Conclude());
}

// Shows in turn what the opening has brought besides the cards: experience, perhaps a new level of the boxes,
// and power.
Routine<> PopUpBoxGacha::Conclude() {
    // For so many seconds, taps don't close the popup. Otherwise a quick second tap on the last card would
    // close it.
    constexpr float kBeforeClosing = 0.4f;
    constexpr float kToLookAtCards = 2;  // seconds before the player's new power covers the cards
    isConcluded = true;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Upgrade);
    const bool hasExperience = groupEXP->Object().IsActiveSelf();
    if (hasExperience) groupEXP->RunUp(Boxes().prev_GachaLevel, Boxes().prev_CurrentEXP);
    co_await Seconds(kBeforeClosing);
    boxLevelUpInfo->ShowLevelUp(hasExperience &&
                                BoxGachaManager::PlayerGachaLevel.Get() > Boxes().prev_GachaLevel);
    ChangePopUpState(DONE_SHOW);
    co_await Until([this] { return !boxLevelUpInfo->Object().IsActiveSelf(); });
    co_await Seconds(kToLookAtCards);
    ShowUserPowerUp();
}

void PopUpBoxGacha::ShowUserPowerUp() {
    if (!std::exchange(hasShownPower, true)) Static_UpdatePowerView::ShowRise();
}

// After a box of the shop, the popup offers the next one. After a reward, it closes.
void PopUpBoxGacha::OnClickCloseOpenGacha() {
    ShowUserPowerUp();
    if (Boxes().boxGachaUIAction != PopUpGachaBoxUIAction::ShowBoxInfo) return OnClickClosePopUp();
    SoundManager::instance()->SetEnableSoundBG();
    ShowBoxInfo();
}

}  // namespace Orvale
