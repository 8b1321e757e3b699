#pragma once

#include "ui/framework/view.h"

namespace PimLibs::UI {

// Covers the screen and takes every touch. It does nothing else that views do.
class BlockView : public ChildView {
    DESCRIBED(ChildView)
public:
    std::string GetViewName() const override { return {}; }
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

    engine::Ref<engine::SceneObject> RaycastImage;
};

}  // namespace PimLibs::UI
