#pragma once

#include "ui/framework/view.h"

namespace PimLibs::UI {

// A stack of views, and the history of what was done to it. Position 0 is the current view.
class ViewLayer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    ViewLayerType GetLayerType() const { return layerType; }
    engine::Ref<View> GetCurrentView() const { return listViews.empty() ? nullptr : listViews.front(); }
    std::vector<engine::Ref<View>> GetListViews() const { return listViews; }
    engine::Ref<View> GetView(const engine::TypeInfo& exactType) const;
    engine::Ref<View> GetView(int position) const { return listViews.at(position); }
    int GetViewCount() const { return static_cast<int>(listViews.size()); }
    int GetViewIndex(const View* view) const;  // -1 for one that is not here

    // Absent, and nothing has changed, when there is no such template.
    engine::Ref<View> PushView(const std::string& path, ViewParams parameters = {});
    engine::Ref<View> ChangeView(const std::string& path, ViewParams parameters = {});
    void PushView(View& view);  // as it is, and without history
    void PopView();
    void RemoveView(View* view);
    void ChangeViewLayer(View& view);  // to the top
    void UpdateOrderLayer();

    std::vector<std::string> GetHistory() const;  // the paths, newest first
    bool GoBackHistory();                         // undoes the newest step
    void RemoveLastHistory();
    bool WasLastStepAPush() const { return !history.empty() && history.back().kind == Step::Kind::Push; }

    ViewLayerType layerType = ViewLayerType::Count;

private:
    struct Step {
        enum class Kind { Push, Pop, Change } kind;
        std::string path;
        std::string replaced;  // by a change
    };
    void Record(Step step);

    std::vector<engine::Ref<View>> listViews;
    std::vector<Step> history;  // oldest first
};

}  // namespace PimLibs::UI
