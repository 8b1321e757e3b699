#include "meta/cards/screens/card_face.h"

#include <algorithm>

#include "config/tables/cards/config_card.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(CardFace, imgBG, imgCard, imgFrame, txtCardName, shinyLineEffect)

std::string CardFace::LevelText(int level) { return engine::Format("Lv{0:00}", level); }

void CardFace::ShowFrame(engine::Image& frame, int awakenLevel) {
    using engine::Tween;
    constexpr int kFirstGleaming = 4;  // the awakening level from which the frame gleams
    constexpr float kGleamSeconds = 0.8f;
    // The colours at the first gleaming level, and at all higher ones.
    static const engine::Colour gleams[] = {engine::Colour::Hex(0xFFC23C), engine::Colour::Hex(0xFF7BE0)};
    const auto picture = CardSystemController::GetSpriteFrame(awakenLevel);
    Tween::KillAllOf(frame);
    frame.SetPicture(picture);
    frame.SetActive(static_cast<bool>(picture));
    frame.SetColour(engine::Colour::White());
    if (awakenLevel < kFirstGleaming) return;
    frame.ColourTo(gleams[std::min(awakenLevel - kFirstGleaming, 1)], kGleamSeconds)
        .Ease(engine::Ease::InOutSine)
        .Loops(Tween::kEndless, Tween::Loop::BackAndForth)
        .Unscaled();  // the frame gleams at the same speed in slow motion and in a paused game
}

void CardFace::ShowFace(const ConfigCardRecord& card, int level) {
    using Cards = CardSystemController;
    CardConfig = &card;
    txtCardName->SetText(Cards::NameOf(card));
    imgBG->SetPicture(Cards::GetSpriteBGCard(card.CardRarity));
    imgCard->SetPicture(Cards::GetSpriteCard(card.Image));
    const bool isOwned = level >= 1;
    ShowFrame(*imgFrame, isOwned ? Cards::AwakenLevel(card.ID, level) : 0);
}

}  // namespace Orvale
