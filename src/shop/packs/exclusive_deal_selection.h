#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class ExclusiveDealSelection;

// One of the skins from which the player chooses.
class ExclusiveSkinOption : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetSkin(const std::string& skin);  // a name such as "AK47_2": skin 2 of the gun AK47
    void ShowSelected(bool isSelected) { imgBorder->SetActive(isSelected); }
    const std::string& SkinName() const { return skinName; }

private:
    void Select();  // runs when the player taps the skin

    engine::Ref<engine::Image> imgItem;
    engine::Ref<engine::SceneObject> imgBorder;
    std::string skinName;
};

// The exclusive deal is a pack with one gun skin from an event that is over. Here the player chooses the
// skin. His choice is saved, and the pack contains this skin from then on.
class ExclusiveDealSelection : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();                                 // opens the panel with the skins
    void SelectOption(const std::string& skin);  // highlights a skin, but doesn't save the choice yet

private:
    void Confirm();  // saves the choice
    void Cancel() { picker->SetActive(false); }
    void OnDisable() override { Cancel(); }

    engine::Ref<engine::SceneObject> picker;  // the panel with all skins
    engine::ListOf<ExclusiveSkinOption> skinOptions;
    std::string selected;  // the skin that is highlighted
};

}  // namespace Orvale
