#pragma once

#include "engine/core/referable.h"

namespace PimLibs::UI {

class DataBindContext;
class View;

// Logic that goes with a view, which calls it at the steps of its life.
class Controller {
public:
    virtual ~Controller() = default;

    virtual engine::Ref<UI::View> GetView() const { return View; }
    virtual void Start() {}
    virtual void Update() {}
    virtual void Dispose() {}
    virtual void InitUI() {}
    virtual void InvalidateUI() {}  // the view is current again

    UI::DataBindContext* GetDataBindContext() const;

    engine::Ref<UI::View> View;  // set by whoever needs it
};

}  // namespace PimLibs::UI
