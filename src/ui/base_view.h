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

// A screen consists of two components in one template:
// - The root is a BaseView. The framework (ui/framework) stacks these roots on layers, and starts or disposes
//   them.
// - Below the root is an Orvale::View, with the screen's widgets and logic. BaseView shows this view when the
//   root is started, and hides it when the root is disposed.
// The framework's own base class is also called View: PimLibs::UI::View.
class BaseView : public PimLibs::UI::View {
    DESCRIBED(PimLibs::UI::View)
public:
    // Opens the screen whose template is `path`. ShowType says whether it replaces the layer's current view.
    static void Show(const std::string& path, ShowType showType, ViewLayerType layer, ViewParams parameters);
    // With `useBackHistory`, the layer undoes its last step, which closes the view. Otherwise the view is
    // only switched off, and stays on its layer. With `playOutAnimation`, this happens after the closing
    // animations.
    void Hide(std::function<void()> onHidden = {}, bool playOutAnimation = true, bool useBackHistory = false);

    const engine::Ref<Orvale::View>& DView();   // null if the template has no Orvale::View
    virtual void Refresh();                     // shows the screen anew, as if it had just been opened
    virtual void Render();                      // only redraws the screen, if it is visible
    engine::TimeSpan GetAnimInEndTime() const;  // the length of the opening animations

    void InitUI() override;
    void StartView() override;
    void OnDispose() override;
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams& parameters) override;

protected:
    void OnSceneStart() override { StartView(); }
    void OnFrame() override { UpdateView(); }
    // Whether a view of the main layer moves to the top of its layer when it is shown. Only the world map
    // doesn't: it always lies below the other screens.
    virtual bool RisesWhenShown() const { return true; }

private:
    struct ChildCanvas {
        engine::Ref<engine::Canvas> canvas;
        int order;  // the order of this canvas in the template
    };
    void SortChildCanvases();  // keeps canvases inside the screen in front of the screen's own canvas
    void FinishHide(const std::function<void()>& onHidden, bool useBackHistory);
    void Unlock();  // removes `lockView`, so that the screen takes touches again

    engine::Ref<engine::Canvas> mainCanvas;
    std::vector<ChildCanvas> childLayerOrders;  // canvases inside the screen that have an order of their own
    engine::Ref<Orvale::View> dview;
    std::vector<engine::Ref<TweenAnimation>> animations;  // for opening; Hide plays them backwards
    // Lies invisibly over the screen while Hide plays its animations, so that nothing can be touched.
    engine::Ref<engine::SceneObject> lockView;
};

}  // namespace Orvale
