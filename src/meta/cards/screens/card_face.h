#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigCardRecord;

// What every widget that shows a card has: its picture on its rarity, its name, and its frame once it is
// awakened.
class CardFace : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static std::string LevelText(int level);  // "Lv04"
    // The frame of an awakened card; the two highest gleam.
    static void ShowFrame(engine::Image& frame, int awakenLevel);
    void SetShining(bool shines) { shinyLineEffect->SetActive(shines); }

    const ConfigCardRecord* CardConfig = nullptr;

protected:
    void ShowFace(const ConfigCardRecord& card, int level);

    engine::Ref<engine::Image> imgBG, imgCard, imgFrame;
    engine::Ref<engine::Label> txtCardName;
    engine::Ref<engine::SceneObject> shinyLineEffect;
};

}  // namespace Orvale
