#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Waits until the player has enough copies of his first card to upgrade it.
class CardSystemFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_card_system"};
    CardSystemFlow();
    static bool CheckOwnedCard(int cardId);

private:
    void ShowIcon(bool isUnlocked) override;
    bool GatesHold() override;
    engine::Routine<> MoreSteps() override;
};

// On the store's icon: leads through opening a free box.
class GachaCardBoxFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_gacha_card_box"};
    GachaCardBoxFlow();

private:
    bool GatesHold() override;
    void RunTutorial() override;
    engine::Routine<> MoreSteps() override;
};

// Its icon also says when the next free spin comes.
class SpinnerFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_spinner"};
    SpinnerFlow();

    bool FreeSpin = false;

private:
    void OnFrame() override;
    engine::Routine<> MoreSteps() override;
};

// The store is always there and needs no introduction; backups carry the flag.
class BankFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_bank"};
    BankFlow() : IconFlow({}) {}
    void UpdateActive() override {}
};

}  // namespace Orvale
