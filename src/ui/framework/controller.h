#pragma once

#include "engine/core/referable.h"

namespace PimLibs::UI {

class DataBindContext;
class View;

// The logic that belongs to a view. InitUI is called when the view is opened, Start when its object starts,
// Update in each frame, and Dispose when the view is closed.
class Controller {
public:
    virtual ~Controller() = default;

    virtual engine::Ref<UI::View> GetView() const { return View; }
    virtual void Start() {}
    virtual void Update() {}
    virtual void Dispose() {}
    virtual void InitUI() {}
    virtual void InvalidateUI() {}  // called by View::OnActive

    UI::DataBindContext* GetDataBindContext() const;  // the values that the view shows

    engine::Ref<UI::View> View;  // absent until the code that makes the controller sets it
};

}  // namespace PimLibs::UI
