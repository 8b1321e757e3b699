#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "ui/framework/view_object.h"

namespace engine {
class Box;
}

namespace PimLibs::UI {
class View;
}

namespace PimLibs::UI::ViewPresenter {

// The base of buttons and other controls that need to know to which view they belong. View::InitRelativeView
// sets `parentView`.
class ViewPresenter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool AnswersBackKey() const { return false; }  // whether the device's back key presses this
    virtual const engine::Ref<View>& GetParentView() const { return parentView; }
    virtual std::vector<ViewObject> GetTagObjects() const;  // the objects in `tagObjects`

    engine::Ref<View> parentView;  // the innermost view that contains this control
    // If this is set, the control takes the place and size of this box in each frame. Tutorials use it to lay
    // a copy of a button over the button.
    engine::Ref<engine::Box> originalTransform;

protected:
    void OnFrame() override;
    engine::Ref<View> RootView() const;  // the outermost view that contains this control

private:
    std::vector<engine::Ref<engine::SceneObject>> tagObjects;  // set in the template; not in use
};

}  // namespace PimLibs::UI::ViewPresenter
