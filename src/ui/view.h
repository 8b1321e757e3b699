#pragma once

#include <functional>
#include <optional>

#include "engine/core/tween.h"
#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace engine {
class CanvasGroup;
class Image;
}  // namespace engine

namespace Orvale {

class UIState;

// The base of all screens. A derived class has the widgets and the logic of one screen, and fills the widgets
// in Render. In the screen's template, this component stands below the wrapper, a BaseView, which shows and
// hides it. If a derived class overrides OnCreate, it has to call View::OnCreate first. This call keeps the
// screen invisible until Show.
class View : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsDestroyOnHide() const { return false; }  // false: a hidden screen is only switched off
    virtual UIState* GetState() const;                      // the data of the older screens
    virtual void PreRender() {}                             // runs before Render when the screen is shown
    // Both functions fill the widgets when the screen is shown, and whenever the player's data has changed. A
    // screen overrides only one of them: the second if it needs the UIState.
    virtual void Render() { Render(GetState()); }
    virtual void Render(UIState*) {}

    virtual void Show();
    virtual void Hide();
    virtual engine::Tween Anim(float targetAlpha);  // fades the whole screen
    virtual void OnShowComplete();                  // runs PlayIntroAnim, if CanPlayIntroAnim is true
    virtual void OnHideComplete();                  // switches the screen off, or destroys it
    // The question that the player has to answer before the screen closes. If the text is empty, the screen
    // closes at once. If the text is GUIManager::CAN_NOT_BACK, the screen can't be closed. At present no
    // screen has a question.
    virtual std::string GetBackWarning() const { return {}; }

    // ---- While a screen shrinks into its icon on the map, a picture can take the place of its panel. This
    // needs a `Screenshot` in the screen's template. No template has one at present.
    virtual void SetupHide();  // takes the picture, and then calls BeginHide
    virtual void BeginHide();  // shows the picture
    virtual void HidePanel();
    void Release();  // frees the picture

    engine::CanvasGroup& CanvasGroup();
    bool IsActive();              // whether the screen takes input
    void SetActive(bool active);  // false: the screen is invisible and takes no input
    void SetData(ViewParams data) { viewData = std::move(data); }
    const ViewParams& GetData() const { return viewData; }

    // For parts of a screen. HideGroup hides a part at once. ShowGroup fades a part in, and lets it take
    // touches when it is fully visible.
    static void HideGroup(engine::CanvasGroup& group);
    static void ShowGroup(engine::CanvasGroup& group, float seconds);
    void PlayBtnSound();

    engine::Ref<engine::SceneObject> panel;  // the part that grows out of the screen's icon on the map
    engine::Ref<engine::Image> Screenshot;   // shows the picture that shrinks in place of the panel
    std::optional<engine::Vec3> FromIcon;    // for popups that fly out of their icon: the icon's place
    bool IsShowAnimPlaying = false;          // whether the panel is growing at the moment
    // PlayIntroAnim is an animation for the opening of the screen. It doesn't run when the open screen is
    // only shown again, for example because the screen above has closed.
    bool CanPlayIntroAnim = true;  // false once the animation has run
    std::function<void()> PlayIntroAnim;

protected:
    void OnCreate() override;

    // The screen's title in the top bar, and its title in the Outbreak, the event with a campaign of its own.
    // -1: no title; 0: the title stays as it is.
    int _localizeTitleId = 0, _localizeTitleIdInEvent = 0;
    // Objects that are switched off whenever the screen shows. No template lists any at present.
    std::vector<engine::Ref<engine::SceneObject>> _cutoffGo;
    std::optional<engine::Tween> _tween;  // for the animations of derived classes
    ViewParams viewData;                  // the parameters with which the screen was opened

private:
    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}  // namespace Orvale
