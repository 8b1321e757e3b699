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

// What a screen shows and does. It stands below its wrapper in the screen's template, is invisible until it
// is shown, and draws itself in Render. An OnCreate of a screen calls the one here first.
class View : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool IsDestroyOnHide() const { return false; }
    virtual UIState* GetState() const;
    virtual void PreRender() {}
    virtual void Render() { Render(GetState()); }
    virtual void Render(UIState*) {}

    virtual void Show();
    virtual void Hide();
    virtual engine::Tween Anim(float targetAlpha);
    virtual void OnShowComplete();
    virtual void OnHideComplete();
    // Empty: it closes at once. GUIManager::CAN_NOT_BACK: never. Else what the player is asked first.
    virtual std::string GetBackWarning() const { return {}; }

    // ---- While it closes, a picture of it can stand in for it.
    virtual void SetupHide();
    virtual void BeginHide();
    virtual void HidePanel();
    void Release();

    engine::CanvasGroup& CanvasGroup();
    bool IsActive();  // takes input
    void SetActive(bool active);
    void SetData(ViewParams data) { viewData = std::move(data); }
    const ViewParams& GetData() const { return viewData; }

    static void HideGroup(engine::CanvasGroup& group);
    static void ShowGroup(engine::CanvasGroup& group, float seconds);
    void PlayBtnSound();

    engine::Ref<engine::SceneObject> panel;  // what grows out of the screen's icon on the map
    engine::Ref<engine::Image> Screenshot;
    std::optional<engine::Vec3> FromIcon;
    bool IsShowAnimPlaying = false;
    bool CanPlayIntroAnim = true;
    std::function<void()> PlayIntroAnim;  // once for each opening

protected:
    void OnCreate() override;

    int _localizeTitleId = 0, _localizeTitleIdInEvent = 0;    // in the top bar
    std::vector<engine::Ref<engine::SceneObject>> _cutoffGo;  // switched off whenever it shows
    std::optional<engine::Tween> _tween;
    ViewParams viewData;

private:
    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}  // namespace Orvale
