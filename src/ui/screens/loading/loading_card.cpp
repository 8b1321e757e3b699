#include "ui/screens/loading/loading_card.h"

#include "config/tables/cards/config_card.h"
#include "engine/text/text.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(LoadingCard, CardImage, CardBorder, CardBG, LightBG, Lights, CardName)

void LoadingCard::Init(const ConfigCardRecord& card) {
    using Cards = CardSystemController;
    const auto picture = Cards::GetSpriteCard(engine::ToLower(card.Image));
    // A card without a picture of its own shows the picture of the card Body Shield.
    CardImage->SetPicture(picture ? picture : Cards::GetSpriteCard("body shield"));
    CardName->SetText(engine::ToUpper(Cards::NameOf(card)));
    const engine::Colour colour = Cards::ColourOf(card.CardRarity);
    CardBorder->SetColour(colour);
    LightBG->SetColour(colour.WithAlpha(0.5f));
    CardBG->SetPicture(Cards::GetSpriteBGCard(card.CardRarity));
    CardBG->SetEnabled(static_cast<bool>(CardBG->ShownPicture()));
    Lights->SetActive(card.CardRarity >= CardRarity::Rare);
}

}  // namespace Orvale
