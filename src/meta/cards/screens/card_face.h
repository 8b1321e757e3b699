#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigCardRecord;

// The base of all widgets that show a card. They have its picture on the background of its rarity, its name,
// and a frame if the card is awakened.
class CardFace : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static std::string LevelText(int level);  // "Lv04"
    // Shows the frame of an awakened card. An `awakenLevel` below 1 hides the frame, and the highest frames
    // gleam.
    static void ShowFrame(engine::Image& frame, int awakenLevel);
    // Lets a line of light run over the card, for example to mark a new one.
    void SetShining(bool shines) { shinyLineEffect->SetActive(shines); }

    const ConfigCardRecord* CardConfig = nullptr;  // the card that the widget shows

protected:
    void ShowFace(const ConfigCardRecord& card, int level);  // level 0: a card that the player lacks

    engine::Ref<engine::Image> imgBG, imgCard, imgFrame;
    engine::Ref<engine::Label> txtCardName;
    engine::Ref<engine::SceneObject> shinyLineEffect;
};

}  // namespace Orvale
