#include "ui/view.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/helpers/extensions.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/render_to_texture.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(View, _localizeTitleId, _localizeTitleIdInEvent, _cutoffGo, panel, Screenshot)

namespace {
constexpr float kFadeSeconds = 0.25f;

void LetTouch(engine::CanvasGroup& group, bool touchable) {
    group.SetBlocksTouches(touchable);
    group.SetInteractable(touchable);
}
}  // namespace

void View::OnCreate() { SetActive(false); }

UIState* View::GetState() const { return GUIManager::UIState(); }

void View::Show() {
    if (panel) panel->SetActive(true);
    if (Screenshot) Screenshot->SetActive(false);
    if (const auto& bar = TopPersistentHUD::Instance()) {
        const bool isInOutbreak = EventShortTimeController::IsInSpecialSpace();
        bar->SetTitle(isInOutbreak ? _localizeTitleIdInEvent : _localizeTitleId);
    }
    Object().SetActive(true);
    Extensions::SetupCutoffUI(Object(), _cutoffGo);
    PreRender();
    Render();
    SetActive(true);
    OnShowComplete();
}

void View::OnShowComplete() {
    if (!PlayIntroAnim || !CanPlayIntroAnim) return;
    CanPlayIntroAnim = false;
    PlayIntroAnim();
}

void View::Hide() {
    SetActive(false);
    OnHideComplete();
}

void View::OnHideComplete() {
    if (IsDestroyOnHide())
        Object().Destroy();
    else
        Object().SetActive(false);
}

engine::Tween View::Anim(float targetAlpha) { return CanvasGroup().FadeTo(targetAlpha, kFadeSeconds); }

void View::SetupHide() {
    if (!Screenshot || !RenderToTexture::Instance) return;
    RenderToTexture::Instance->TakeScreenshot([self = engine::Ref(this)] {
        if (self) self->BeginHide();
    });
}

void View::BeginHide() {
    if (!Screenshot || !RenderToTexture::Instance) return;
    Screenshot->SetPicture(RenderToTexture::Instance->renderTexture);
    Screenshot->SetActive(true);
}

void View::HidePanel() {
    if (panel) panel->SetActive(false);
}

void View::Release() {
    if (RenderToTexture::Instance) RenderToTexture::Instance->Release();
    if (Screenshot) Screenshot->SetPicture(engine::Ref<engine::Picture>());
}

engine::CanvasGroup& View::CanvasGroup() {
    if (!canvasGroup) {
        // The engine would give the canvas group a box that is only as large as its content. But a screen
        // fills its parent.
        if (!Get<engine::Box>()) Object().Add<engine::Box>()->SetAnchor(engine::Anchor::Fill());
        canvasGroup = Object().GetOrAdd<engine::CanvasGroup>();
    }
    return *canvasGroup;
}

bool View::IsActive() { return CanvasGroup().BlocksTouches() && CanvasGroup().AllowsInput(); }

void View::SetActive(bool active) {
    const bool fadesIn = active && IsShowAnimPlaying;  // GUIManager fades a screen in while its panel grows
    if (!fadesIn) CanvasGroup().SetAlpha(active ? 1 : 0);
    LetTouch(CanvasGroup(), active);
}

void View::HideGroup(engine::CanvasGroup& group) {
    group.SetAlpha(0);
    LetTouch(group, false);
}

void View::ShowGroup(engine::CanvasGroup& group, float seconds) {
    group.FadeTo(1, seconds).OnEnd([&group] { LetTouch(group, true); });
}

void View::PlayBtnSound() { GameDirector::PlayBtnSound(); }

}  // namespace Orvale
