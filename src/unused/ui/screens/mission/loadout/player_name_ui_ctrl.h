#pragma once

#include "engine/ui/text_field.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The name by which other players of a raid see him.
class PlayerNameUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Init();
    void Show();
    void Hide() { Object().SetActive(false); }
    bool CheckName(bool showError = true);  // and keeps a good one
    const std::string& GetName() const { return input->Text(); }
    void FocusInput() { input->Select(); }
    void ShowPlayerNameHint();
    void ClosePlayerNameHint();

    engine::Ref<engine::TextField> input;

private:
    void OnDisable() override;

    engine::Ref<engine::SceneObject> playerNameHint;
    engine::Ref<engine::Button> editBtn;
    engine::Ref<engine::Box> arrow;
    engine::Tween bob;
    int minLength = 3, maxLength = 12;
    bool isInit = false;
};

}  // namespace Orvale
