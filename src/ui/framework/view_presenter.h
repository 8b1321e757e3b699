#pragma once

#include "engine/scene/template.h"
#include "ui/framework/view_object.h"
#include "ui/framework/view_types.h"

namespace engine {
class Box;
class Image;
struct Touch;
}  // namespace engine

namespace PimLibs::UI {
class View;
namespace Animation {
class IAnimationControl;
}
}  // namespace PimLibs::UI

namespace PimLibs::UI::ViewPresenter {

// A control that knows the view it stands in.
class ViewPresenter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool AnswersBackKey() const { return false; }
    const engine::Ref<View>& GetParentView() const { return parentView; }
    std::vector<ViewObject> GetTagObjects() const;

    engine::Ref<View> parentView;
    engine::Ref<engine::Box> originalTransform;  // of a copy: it stays on top of this

protected:
    void OnFrame() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> tagObjects;
};

// Posts the taps on the button beside it as UI events. In data "Button" is that widget, hence the longer
// name.
class ButtonPresenter : public ViewPresenter, public IEventSender {
    DESCRIBED(ViewPresenter)
public:
    bool AnswersBackKey() const override { return OSBackKey; }
    void PlayAnimAndOnClick();
    void InvokeEngineEvent();  // as if it were tapped
    virtual void OnClick();

    bool ExternalEventButton = false;  // its owner calls it, not the widget

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    bool IsInTopBackKeyView() const;
    void OnOutAnimationFinish(Animation::IAnimationControl& animation);

    std::string ButtonEventName;
    std::vector<std::string> EventParams;
    bool OSBackKey = false, PlayOutAnimation = false, InvokeEngineButtonEvent = false;
};
using Button = ButtonPresenter;

// Also runs the script that its view's flow has under the name of its object.
class ActionButton : public ButtonPresenter {
    DESCRIBED(ButtonPresenter)
public:
    void OnClick() override;
};

// Also changes to the view that its view's flow has under the name of its object.
class ChangeViewButton : public ButtonPresenter {
    DESCRIBED(ButtonPresenter)
public:
    void OnClick() override;
};

// The place of a template that becomes a part of the view.
class BindView : public ViewPresenter {
    DESCRIBED(ViewPresenter)
private:
    void OnSceneStart() override;
    void OnFrame() override {}

    engine::TemplateRef viewPrefab;
};

// Posts the drags on the touch area beside it as UI events under its object's name.
class DragEventTrigger : public engine::Component, public IEventSender {
    DESCRIBED(engine::Component)
public:
    const engine::Touch* GetEventData() const { return currentEventData; }  // only during such an event

private:
    void OnCreate() override;
    void OnDrag(const engine::Touch& touch);
    void OnRelease(const engine::Touch& touch);
    void Post(UIEventType type, const engine::Touch& touch);

    const engine::Touch* currentEventData = nullptr;
    bool isDragged = false;
};

// A bar that glides to its value.
class ProgressBar : public ViewPresenter {
    DESCRIBED(ViewPresenter)
public:
    void SetSliderValue(float share, bool atOnce);

    float SliderValue = 0;  // that is shown

private:
    void OnFrame() override;

    engine::Ref<engine::Image> ImageProgressBar;
    float value = 0;
    bool progressAnim = false;
};

}  // namespace PimLibs::UI::ViewPresenter
