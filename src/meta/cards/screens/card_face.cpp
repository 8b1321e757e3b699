#include "meta/cards/screens/card_face.h"

#include "config/tables/cards/config_card.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(CardFace, imgBG, imgCard, imgFrame, txtCardName, shinyLineEffect)

std::string CardFace::LevelText(int level) { return engine::Format("Lv{0:00}", level); }

void CardFace::ShowFace(const ConfigCardRecord& card, int level) {
    using Cards = CardSystemController;
    const auto frame = Cards::GetSpriteFrame(level < 1 ? 0 : Cards::AwakenLevel(card.ID, level));
    CardConfig = &card;
    txtCardName->SetText(Cards::NameOf(card));
    imgBG->SetPicture(Cards::GetSpriteBGCard(card.CardRarity));
    imgCard->SetPicture(Cards::GetSpriteCard(card.Image));
    imgFrame->SetPicture(frame);
    imgFrame->SetActive(static_cast<bool>(frame));
}

}  // namespace Orvale
