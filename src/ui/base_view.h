#pragma once

#include <functional>

#include "engine/data/date_time.h"
#include "ui/framework/view.h"

namespace engine {
class Canvas;
}

namespace Orvale {

class TweenAnimation;
class View;

// The root of a screen's template. It shows, hides and redraws the Orvale::View below it as the view manager
// stacks it.
class BaseView : public PimLibs::UI::View {
    DESCRIBED(PimLibs::UI::View)
public:
    static void Show(const std::string& path, ShowType showType, ViewLayerType layer, ViewParams parameters);
    // Without a step back in the history it is only switched off, and stays in its layer.
    void Hide(std::function<void()> onHidden = {}, bool playOutAnimation = true, bool useBackHistory = false);

    const engine::Ref<Orvale::View>& DView();  // absent in a template without one
    virtual void Refresh();
    virtual void Render();
    engine::TimeSpan GetAnimInEndTime() const;

    void InitUI() override;
    void StartView() override;
    void OnDispose() override;
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams& parameters) override;

protected:
    void OnSceneStart() override { StartView(); }
    void OnFrame() override { UpdateView(); }
    virtual bool RisesWhenShown() const { return true; }  // on the main layer

private:
    struct ChildCanvas {
        engine::Ref<engine::Canvas> canvas;
        int order;  // in the template
    };
    void SortChildCanvases();
    void FinishHide(const std::function<void()>& onHidden, bool useBackHistory);
    void Unlock();

    engine::Ref<engine::Canvas> mainCanvas;
    std::vector<ChildCanvas> childLayerOrders;
    engine::Ref<Orvale::View> dview;
    std::vector<engine::Ref<TweenAnimation>> animations;  // played backwards by Hide
    engine::Ref<engine::SceneObject> lockView;            // takes all touches meanwhile
};

}  // namespace Orvale
