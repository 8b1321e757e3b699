#include "ui/screens/map/flows/card_system_flow.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/cards/config_card.h"
#include "engine/core/log.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(CardSystemFlow)

CardSystemFlow::CardSystemFlow()
    : IconFlow({.unlock = "CardSystem",
                .firstShow = &FirstShow,
                .priority = TutorialPriority::CardSystemUnlock,
                .text = 102681,  // what the guide says
                .track = "CARD_UNLOCK"}) {}

// In the Outbreak, an event with a campaign of its own, cards can be used from the start.
void CardSystemFlow::ShowIcon(bool isUnlocked) {
    IconFlow::ShowIcon(isUnlocked || EventShortTimeController::IsInSpecialSpace());
}

bool CardSystemFlow::CheckOwnedCard(int cardId) {
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(cardId);
    const CardInfo owned = CardSystemController::Instance()->GetCardInfoByID(cardId);
    return card && owned.Level > 0 &&
           (owned.Level >= 2 || owned.Quantity >= card->GetCardUpgrade(/*level=*/1));
}

bool CardSystemFlow::GatesHold() {
    if (!CardSystemController::IsOpen()) return false;
    // This table fixes what the first boxes contain. So its first row names the first card of every player.
    const auto* first = ConfigManager::instance()->configBoxGachaGuarantee()->GetRecordByCardCount(1);
    if (!first) engine::log::Error("ConfigBoxGachaGuarantee can't be read");
    return first && CheckOwnedCard(first->commonCardId);
}

engine::Routine<> CardSystemFlow::MoreSteps() {
    constexpr float kPauseAfterClick = 0.1f, kBlockWhileOpening = 1;  // seconds
    co_await engine::Seconds(kPauseAfterClick);
    Block(kBlockWhileOpening);
}

}  // namespace Orvale
