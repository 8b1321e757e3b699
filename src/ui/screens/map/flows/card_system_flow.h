#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the cards, as soon as the player has enough copies of his first card to upgrade it.
class CardSystemFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_card_system"};
    CardSystemFlow();
    // Whether the player has upgraded this card, or has enough copies to upgrade it for the first time.
    static bool CheckOwnedCard(int cardId);

private:
    void ShowIcon(bool isUnlocked) override;
    bool GatesHold() override;
    engine::Routine<> MoreSteps() override;
};

}  // namespace Orvale
