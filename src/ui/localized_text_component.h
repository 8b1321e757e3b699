#pragma once

#include "engine/render/world_text.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// Shows a text of the game on the label of its object, in the player's language. If the game's texts haven't
// been loaded yet, the component waits for them.
class LocalizedText_Component : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void LoadText();  // shows the text that the template names, for example after a change of the language
    // Shows the text with this id, until the object is switched on the next time. If there is no such text,
    // the label keeps its present text.
    void SetText(int idText);

private:
    void OnEnable() override;
    engine::Routine<> WaitForTexts();
    std::string InStyle(const std::string& text) const;

    int idText = 0;  // the text that the template names
    bool UpperCase_All = false;
    bool UpperCase_FirstLetter = false;  // writes every text "Like This"

    // The template can name these labels. If it doesn't, they are those on the component's own object.
    engine::Ref<engine::TextWidget> label;
    engine::Ref<engine::WorldText> worldLabel;
    bool doneGetcomponent = false;  // whether the labels have been looked for
};

}  // namespace Orvale
