#pragma once

#include "ui/framework/view.h"

namespace PimLibs::UI {

// A stack of views. The view at position 0 is on top, and is called the current view. The layer remembers the
// last 20 steps (views that were opened, closed or replaced), so that the player can go back.
class ViewLayer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    ViewLayerType GetLayerType() const { return layerType; }
    engine::Ref<View> GetCurrentView() const { return listViews.empty() ? nullptr : listViews.front(); }
    std::vector<engine::Ref<View>> GetListViews() const { return listViews; }
    engine::Ref<View> GetView(const engine::TypeInfo& exactType) const;
    engine::Ref<View> GetView(int position) const { return listViews.at(position); }
    int GetViewCount() const { return static_cast<int>(listViews.size()); }
    int GetViewIndex(const View* view) const;  // -1 if the view is not on this layer

    // PushView opens a view on top of the others, and ChangeView opens it in place of the current view. If
    // there is no template at `path`, both change nothing and return an absent view.
    engine::Ref<View> PushView(const std::string& path, ViewParams parameters = {});
    engine::Ref<View> ChangeView(const std::string& path, ViewParams parameters = {});
    // Puts an existing view on top. Doesn't initialise it, and adds no step to the history.
    void PushView(View& view);
    void PopView();                    // closes the current view
    void RemoveView(View* view);       // closes a view at any position, and adds no step to the history
    void ChangeViewLayer(View& view);  // moves a view of this layer to the top
    void UpdateOrderLayer();           // makes each view appear in front of the views below it

    std::vector<std::string> GetHistory() const;  // the path of each step, newest first
    bool GoBackHistory();                         // undoes the newest step; false if there is none
    void RemoveLastHistory();                     // forgets the newest step, and changes no view
    bool WasLastStepAPush() const { return !history.empty() && history.back().kind == Step::Kind::Push; }

    ViewLayerType layerType = ViewLayerType::Count;

private:
    struct Step {
        enum class Kind { Push, Pop, Change } kind;
        std::string path = {};      // the view that was opened, or that a Pop has closed
        std::string replaced = {};  // the path of the view that a change has replaced
    };
    void Record(Step step);

    std::vector<engine::Ref<View>> listViews;
    std::vector<Step> history;  // oldest first
};

}  // namespace PimLibs::UI
