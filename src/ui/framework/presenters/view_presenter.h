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

// A control that knows the view it stands in.
class ViewPresenter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool AnswersBackKey() const { return false; }
    virtual const engine::Ref<View>& GetParentView() const { return parentView; }
    virtual std::vector<ViewObject> GetTagObjects() const;

    engine::Ref<View> parentView;
    engine::Ref<engine::Box> originalTransform;  // a copy of a widget stays on top of that widget's box

protected:
    void OnFrame() override;
    engine::Ref<View> RootView() const;  // the outermost around it

private:
    std::vector<engine::Ref<engine::SceneObject>> tagObjects;
};

}  // namespace PimLibs::UI::ViewPresenter
