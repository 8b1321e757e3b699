#pragma once

#include "ui/framework/view.h"

namespace PimLibs::UI {

// Blocks input: while it is active, its invisible picture covers the screen and catches every touch. It is a
// view only so that it can lie on a layer. All that views usually do is switched off here.
class BlockView : public ChildView {
    DESCRIBED(ChildView)
public:
    std::string GetViewName() const override { return {}; }
    // Count is no layer. So code that compares layers never takes a BlockView for one of a layer's usual
    // views.
    ViewLayerType GetLayerType() const override { return ViewLayerType::Count; }
    bool Result(std::string_view) override { return false; }
    bool Action(std::string_view) override { return false; }
    void InitUI() override {}
    void StartView() override {}
    void UpdateView() override {}
    IEventReceiver* GetEventReceiver() override { return nullptr; }
    DataBindContext* GetDataBindContext() const override { return nullptr; }
    engine::Ref<View> GetCurrentView(ViewLayerType) const override { return nullptr; }
    engine::Ref<View> GetChildView(int) const override { return nullptr; }
    int GetChildViewCount() const override { return 0; }

    engine::Ref<engine::SceneObject> RaycastImage;  // the invisible picture
};

}  // namespace PimLibs::UI
