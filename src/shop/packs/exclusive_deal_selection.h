#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class ExclusiveDealSelection;

class ExclusiveSkinOption : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetSkin(const std::string& skin);
    void ShowSelected(bool isSelected) { imgBorder->SetActive(isSelected); }
    const std::string& SkinName() const { return skinName; }

private:
    void Select();

    engine::Ref<engine::Image> imgItem;
    engine::Ref<engine::SceneObject> imgBorder;
    std::string skinName;  // "AK47_2"
};

// The exclusive deal brings one skin of past events. Here the player says which; the pack remembers it.
class ExclusiveDealSelection : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void SelectOption(const std::string& skin);

private:
    void Confirm();
    void Cancel() { picker->SetActive(false); }
    void OnDisable() override { Cancel(); }

    engine::Ref<engine::SceneObject> picker;
    engine::ListOf<ExclusiveSkinOption> skinOptions;
    std::string selected;
};

}  // namespace Orvale
