#include "meta/cards/screens/card_info_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "config/tables/cards/config_card_video.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/screens/upgrade_card_view.h"
#include "meta/cards/video/video_view.h"
#include "meta/power/power_calculate.h"
#include "services/account/google_achievement_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardInfoView, ownedCards, unlockedCards, lockedCards, cardScroller, unlockedCardsHeader,
         lockedCardsHeader, cardOverview, txtNoCard, imgLock, groupCheats, txtGroupOwnedCards,
         txtTotalBonusValue, txtName, txtCardRarity, txtDesc, txtDescAwaken, txtLvUnlock,
         canvasGroupTxtAwaken, displayCard, cardStatUI, btnUpgrade, btnUpgradeAll, BtnVideo, notiUpgrade,
         OnButtonUpgradeCard, OnButtonUpgradeAll, OnBtnVideoClick, OnButtonCheatCard, OnButtonCheatRemoveCard,
         OnButtonCheatRemoveAllCard)

namespace {

constexpr int kYourCardsText = 101710, kGetCardsText = 101733, kUpgradeAllText = 10720;
constexpr int kFirstUpgradeLesson = 101885, kAfterUpgradeLesson = 102682;
constexpr int kCardsOfCollector = 30;  // for the achievement CardCollector
constexpr int kCheatCopies = 100;

PerRun<Ref<CardInfoView>> liveCardScreen;

CardSystemController& Collection() { return *CardSystemController::Instance(); }

}  // namespace

bool UpgradeCardNotifier::IsHaveNoti() {
    return CardSystemController::IsOpen() && Collection().CountUpgradable() > 0;
}

Ref<CardInfoView> CardInfoView::Instance() { return *liveCardScreen; }

void CardInfoView::OnCreate() {
    View::OnCreate();
    liveCardScreen = Ref(this);
    notiUpgrade->SetNotiContext<UpgradeCardNotifier>();
}

void CardInfoView::Show() {
    View::Show();
    GameHub& game = *GameHub::instance();
    groupCheats->SetActive(game.isUseCheat);
    SpawnCard();
    // Tells the map that this screen is open, unless another screen has set a state of its own.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_CARD);
}

void CardInfoView::Hide() {
    View::Hide();
    GameHub& game = *GameHub::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_CARD) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

// ---- Showing

// Fills the three lists, and keeps the selection if possible.
void CardInfoView::SpawnCard() {
    ConfigCard::Cards cards = ConfigManager::instance()->ConfigCard()->records;
    std::ranges::sort(cards, {},
                      [](const ConfigCardRecord* card) { return std::pair(card->CardRarity, card->ID); });
    ConfigCard::Cards owned, unlocked, locked;
    for (ConfigCardRecord* card : cards) {
        // DicActiveCard has the cards that the player owns. IsUnlocked returns what he has to do before boxes
        // can contain a card. An empty text means that the card is unlocked.
        if (Collection().DicActiveCard().contains(card->ID))
            owned.push_back(card);
        else if (Collection().IsUnlocked(*card).empty())
            unlocked.push_back(card);
        else
            locked.push_back(card);
    }
    std::ranges::sort(locked, {},
                      [](const ConfigCardRecord* card) { return std::pair(card->MissionUnlock, card->ID); });

    const auto fill = [](CardUI& tile, const ConfigCardRecord* card) {
        tile.Object().SetName(Format("Card {0}", card->ID));
        tile.UpdateInfo(card);
    };
    ownedCards.Show(owned, fill);
    unlockedCards.Show(unlocked, fill);
    lockedCards.Show(locked, fill);
    unlockedCardsHeader->SetActive(!unlocked.empty());
    lockedCardsHeader->SetActive(!locked.empty());
    txtGroupOwnedCards->SetText("{0} ({1:00}/{2:00})", DUtil::GetString(kYourCardsText), std::ssize(owned),
                                std::ssize(cards));
    // The bonus is the sum of two shares of the player's power: an estimate of what the cards do in battles,
    // and what their levels add. 0.12 is 12 %.
    const double bonus = GunSystem::instance()->powerCalculate().GetAllCardsPowerPerOne() +
                         Collection().CardPowerBonusPercent();
    txtTotalBonusValue->SetText("+" + DUtil::PercentText(bonus * 100));
    // The Outbreak, an event with cards of its own, doesn't count. IsInSpecialSpace is true there.
    if (std::ssize(owned) >= kCardsOfCollector && !EventShortTimeController::IsInSpecialSpace())
        GoogleAchievementManager::Unlock(AchievementName::CardCollector);

    // Locked cards can't be selected.
    ConfigCard::Cards selectable = owned;
    selectable.insert(selectable.end(), unlocked.begin(), unlocked.end());
    const ConfigCardRecord* first = selectable.empty() ? nullptr : selectable.front();
    SelectCard(IsOneOf(SelectedCard, selectable) ? SelectedCard : first);
}

void CardInfoView::SelectCard(const ConfigCardRecord* card) {
    SelectedCard = card;
    if (card) Collection().SelectNewCard(card->ID);  // the card no longer counts as new
    for (const ListOf<CardUI>* tiles : {&ownedCards, &unlockedCards})
        for (int i = 0; i < tiles->Count(); ++i) {
            CardUI& tile = (*tiles)[i];
            tile.SetSelected(tile.CardConfig == card);
            if (tile.CardConfig == card) tile.HideTagNew();
        }
    cardOverview->SetActive(card != nullptr);
    txtNoCard->SetActive(!card);
    if (card) ShowDetails(*card);
    ShowButtons();
}

void CardInfoView::ShowDetails(const ConfigCardRecord& card) {
    ConfigManager& tables = *ConfigManager::instance();
    const int level = Collection().GetCardInfoByID(card.ID).Level;
    displayCard->UpdateInfo(&card);
    txtName->SetText(CardSystemController::NameOf(card));
    txtCardRarity->SetText(CardSystemController::GetCardRarity_Localized(card.CardRarity));
    txtCardRarity->SetColour(CardSystemController::ColourOf(card.CardRarity));
    txtDesc->SetText(tables.ConfigCard()->GetDesc(card.ID, std::max(level, 1)));
    cardStatUI->UpdateData(&card, level);
    BtnVideo->SetActive(tables.ConfigCardVideo()->GetConfigById(card.ID));

    // The screen describes the awakening that the card has reached, or else its first one, which is still
    // locked.
    const auto* reached = tables.ConfigCardAwaken()->GetCurrentConfigByCardIDAndLevel(card.ID, level);
    const auto* shown = reached ? reached : tables.ConfigCardAwaken()->GetFirstConfigByCardID(card.ID);
    canvasGroupTxtAwaken->SetActive(shown);
    if (!shown) return;
    canvasGroupTxtAwaken->SetAlpha(reached ? 1 : 0.5f);
    txtDescAwaken->SetText(shown->Description());
    txtLvUnlock->SetText(CardFace::LevelText(shown->LvRequire));
    imgLock->SetActive(!reached);
}

void CardInfoView::ShowButtons() {
    // "Upgrade all" only shows while the player looks at a card that he owns.
    const bool canUpgrade = SelectedCard && Collection().CanUpgrade(SelectedCard->ID);
    const bool isOwned = SelectedCard && Collection().DicActiveCard().contains(SelectedCard->ID);
    const int upgradable = isOwned ? Collection().CountUpgradable() : 0;
    btnUpgrade->SetTextId(canUpgrade ? SharedText::kUpgrade : kGetCardsText);
    // The button is more conspicuous while it is the only one.
    btnUpgrade->SetColour(upgradable > 0 ? Palette::Blue : Palette::Mint);
    btnUpgradeAll->SetActive(upgradable > 0);
    btnUpgradeAll->SetTextId(kUpgradeAllText, upgradable);
}

// ---- Buttons. Upgrades need no `onNext` to refresh this screen: it is shown again when the popup closes.

void CardInfoView::OnButtonUpgradeCard() {
    if (Popup_UpgradeCardView::Live()) return;
    // Without enough copies, the button reads "get cards" and leads to the shop's boxes.
    if (!SelectedCard || !Collection().CanUpgrade(SelectedCard->ID))
        return ShopBankView::Open(ShopBankCategoryType::BOX);
    GuiManager::instance()->ShowUpgradeCardView(*SelectedCard, /*onNext=*/{});
}

void CardInfoView::OnButtonUpgradeAll() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    std::vector<const ConfigCardRecord*> cards;
    for (const auto& card : Collection().OwnedCards())
        if (Collection().CanUpgrade(card.record->ID)) cards.push_back(card.record);
    if (!cards.empty()) GuiManager::instance()->ShowUpgradeCardView(cards, /*onNext=*/{});
}

void CardInfoView::OnBtnVideoClick() {
    if (SelectedCard)
        VideoView::Open(VideoView::MyType::Card, ToText(SelectedCard->ID),
                        ToUpper(CardSystemController::NameOf(*SelectedCard)));
}

// GetNewCard refreshes this screen, unlike the functions that remove cards.
void CardInfoView::OnButtonCheatCard() {
    if (SelectedCard) Collection().GetNewCard(SelectedCard->ID, kCheatCopies);
}

void CardInfoView::OnButtonCheatRemoveCard() {
    if (SelectedCard) Collection().RemoveCard(SelectedCard->ID);
    SpawnCard();
}

void CardInfoView::OnButtonCheatRemoveAllCard() {
    Collection().RemoveAllCard();
    SpawnCard();
}

// ---- The tutorial on the first visit, in which the player upgrades his first card

void CardInfoView::OnFrame() {
    if (!IsActive() || !FirstShow.Get() || Collection().DicActiveCard().empty()) return;
    // Boxes give every player the same first common card, with enough copies for an upgrade.
    const auto* first = ConfigManager::instance()->configBoxGachaGuarantee()->GetRecordByCardCount(1);
    if (!first) return;
    if (!Collection().CanUpgrade(first->commonCardId)) {
        if (!hasReportedFirstCard) CDebug::LogError("Cannot upgrade card");
        hasReportedFirstCard = true;
        return;
    }
    SelectCard(ConfigManager::instance()->ConfigCard()->GetConfigById(first->commonCardId));
    QuickTutorial::Push([button = Ref(btnUpgrade->Object())] { return Tutorial(button); },
                        TutorialPriority::CardSystemOpen, this);
    FirstShow.Set(false);
}

Routine<> CardInfoView::Tutorial(Ref<SceneObject> button) {
    co_await QuickTutorial::ShowNPC(DUtil::GetString(kFirstUpgradeLesson));
    // The numbers are steps for analytics. There is no step 3.
    co_await QuickTutorial::TrackData(1, "CARD");
    if (!button) co_return;
    co_await QuickTutorial::ShowNode(button->GetOrAdd<QZ2TutorialNode>(), /*onWorldMap=*/false);
    co_await QuickTutorial::Expect(Until([] { return static_cast<bool>(Popup_UpgradeCardView::Live()); }));
    co_await Until([] { return !Popup_UpgradeCardView::Live(); });
    co_await QuickTutorial::TrackData(2, "CARD");
    co_await QuickTutorial::ShowNPC(DUtil::GetString(kAfterUpgradeLesson));
    co_await QuickTutorial::TrackData(4, "CARD");
}

}  // namespace Orvale
