#pragma once

#include "game/first_time_flag.h"
#include "meta/cards/screens/card_ui.h"
#include "ui/parts/notification_dot.h"
#include "ui/view.h"

namespace Orvale {

// A card has the copies for its next level.
class UpgradeCardNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// The collection: the cards that the player has, can get, and can't get yet, and one of them in detail.
class CardInfoView : public View {
    DESCRIBED(View)
public:
    static inline FirstTimeFlag FirstShow{"first_time_open_card_system"};
    static engine::Ref<CardInfoView> Instance();

    void Show() override;
    void Hide() override;
    void SpawnCard();
    void SelectCard(const ConfigCardRecord* card);

    const ConfigCardRecord* SelectedCard = nullptr;
    engine::ListOf<CardUI> ownedCards, unlockedCards, lockedCards;

private:
    void OnCreate() override;
    void OnFrame() override;
    void ShowDetails(const ConfigCardRecord& card);
    void ShowButtons();
    void OnButtonUpgradeCard();
    void OnButtonUpgradeAll();
    void OnBtnVideoClick();
    void OnButtonCheatCard();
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
    bool hasReportedFirstCard = false;
};

}  // namespace Orvale
