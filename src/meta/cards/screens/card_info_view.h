#pragma once

#include "game/first_time_flag.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/parts/notification_dot.h"
#include "ui/view.h"

namespace Orvale {

// Shows a dot while the player can upgrade a card.
class UpgradeCardNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// The player's card collection. It lists three groups of cards (owned, not owned yet, and locked), and
// describes the selected card.
class CardInfoView : public View {
    DESCRIBED(View)
public:
    // True until the tutorial of this screen has begun.
    static inline FirstTimeFlag FirstShow{"first_time_open_card_system"};
    static engine::Ref<CardInfoView> Instance();

    void Show() override;
    void Hide() override;
    void SpawnCard();                               // fills the lists again
    void SelectCard(const ConfigCardRecord* card);  // null if the player can't select any card

    const ConfigCardRecord* SelectedCard = nullptr;
    // `unlockedCards` has only cards that the player doesn't own yet.
    engine::ListOf<CardUI> ownedCards, unlockedCards, lockedCards;

private:
    void OnCreate() override;
    void OnFrame() override;
    void ShowDetails(const ConfigCardRecord& card);
    void ShowButtons();
    void OnButtonUpgradeCard();
    void OnButtonUpgradeAll();
    void OnBtnVideoClick();
    void OnButtonCheatCard();  // gives a developer copies of the selected card
    void OnButtonCheatRemoveCard();
    void OnButtonCheatRemoveAllCard();
    static engine::Routine<> Tutorial(engine::Ref<engine::SceneObject> button);

    engine::Ref<engine::ScrollView> cardScroller;
    engine::Ref<engine::SceneObject> unlockedCardsHeader, lockedCardsHeader, cardOverview, txtNoCard, imgLock,
        groupCheats;
    engine::Ref<engine::Label> txtGroupOwnedCards, txtTotalBonusValue, txtName, txtCardRarity, txtDesc,
        txtDescAwaken, txtLvUnlock;
    engine::Ref<engine::CanvasGroup> canvasGroupTxtAwaken;
    engine::Ref<CardUI> displayCard;
    engine::Ref<CardStatUI> cardStatUI;
    engine::Ref<engine::Button> btnUpgrade, btnUpgradeAll, BtnVideo;
    engine::Ref<NotificationDot> notiUpgrade;
    bool hasReportedFirstCard = false;  // whether the log says that the tutorial's card can't be upgraded
};

}  // namespace Orvale
