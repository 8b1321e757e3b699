#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// An older start: the logo, then the splash, which waits for a touch.
class IntroView : public View {
    DESCRIBED(View)
public:
    bool IsDestroyOnHide() const override { return true; }
    void ShowLangOptions() { ShowGroup(*_langOptions, 0.5f); }
    void HideLangOptions() { HideGroup(*_langOptions); }
    void ContinueToPlay();

private:
    void OnCreate() override;
    void OnSceneStart() override { StartRoutine(Begin()); }
    engine::Routine<> Begin();

    engine::Ref<engine::CanvasGroup> _logo, _splash, _langOptions;
    engine::Ref<engine::Label> _touchToContinue;
    engine::Ref<engine::Button> _languageBtn, _closeLangBtn, _touchToContinueBtn;
};

}  // namespace Orvale
