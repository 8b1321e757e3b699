#pragma once

#include "engine/render/world_text.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// Gives the label on its object a text of the game in the player's language, as soon as the texts are there.
class LocalizedText_Component : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void LoadText();
    void SetText(int idText);  // without such a text the label keeps its own

private:
    void OnEnable() override;
    engine::Routine<> WaitForTexts();
    std::string InStyle(const std::string& text) const;

    int idText = 0;
    bool UpperCase_All = false;
    bool UpperCase_FirstLetter = false;  // of every word; the others become small

    // On the same object, unless data names others.
    engine::Ref<engine::TextWidget> label;
    engine::Ref<engine::WorldText> worldLabel;
    bool doneGetcomponent = false;
};

}  // namespace Orvale
