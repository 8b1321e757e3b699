/*
 * Plays the start as a timed routine: the logo stands for two seconds, then fades while the splash
 * comes in and the prompt flashes. The language buttons open and close their group, and the touch
 * button hides the view and goes on to loading.
 */
#include "unused/ui/screens/loading/intro_view.h"

#include "game/d_system.h"
#include "ui/game_director.h"
#include "unused/ui/dot_ultil.h"

namespace Orvale {

DESCRIBE(IntroView, _logo, _splash, _langOptions, _touchToContinue, _languageBtn, _closeLangBtn,
         _touchToContinueBtn)

void IntroView::OnCreate() {
    View::OnCreate();
    _languageBtn->SetClick([this] { ShowLangOptions(); });
    _closeLangBtn->SetClick([this] { HideLangOptions(); });
    _touchToContinueBtn->SetClick([this] { ContinueToPlay(); });
    HideLangOptions();
}

engine::Routine<> IntroView::Begin() {
    co_await engine::Seconds(2);
    // The fade isn't awaited, so logo and splash overlap.
    _logo->FadeTo(0, 1).OnEnd([this] { HideGroup(*_logo); });
    ShowGroup(*_splash, 0.25f);
    DOTUltil::Flashing(*_touchToContinue, 1, engine::Ease::InOutSine);
}

void IntroView::ContinueToPlay() {
    // This view is destroyed on hiding, so the calls after it use none of its members.
    Hide();
    GameDirector::SetState(CoreGameState::Loading);
    DSystem::instance()->SuperMenuPlay();
}

}  // namespace Orvale
