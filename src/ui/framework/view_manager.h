#pragma once

#include <map>

#include "engine/scene/template.h"
#include "ui/framework/view.h"
#include "ui/framework/view_object.h"

namespace PimLibs::UI {

class Message;
class Question;
class ViewLayer;
namespace NodeData {
class ViewFlowData;
}

// An object that is told when the view manager opens or closes a view. ChangeView calls OnPopView for the old
// view and then OnChangeView for the new one. Code that uses a ViewLayer directly tells nobody.
class IViewStateListenser {
public:
    virtual void OnPushView(View& view) = 0;
    virtual void OnPopView(View& view) = 0;
    virtual void OnChangeView(View& view) = 0;
    virtual void OnRemoveView(View& view) = 0;  // for views that RemoveView closes, even below others

protected:
    ~IViewStateListenser() = default;
};

// Opens and closes views, and holds their layers until the end of the run. The game opens its screens through
// GUIManager, which uses this class.
class ViewManager : public engine::Component, public IEventReceiver {
    DESCRIBED(engine::Component)
public:
    using Layer = ViewLayerType;

    static const engine::Ref<ViewManager>& GetInstance();  // absent until its scene has started

    // ---- Opening and closing. `path` names the view's template. Without such a template, the functions open
    // nothing and return an absent view. ViewLayer explains the difference between Push and Change.
    engine::Ref<View> PushView(const std::string& path, Layer layer, ViewParams parameters = {});
    engine::Ref<View> ChangeView(const std::string& path, Layer layer, ViewParams parameters = {});
    void PopView(Layer layer);                 // closes the current view
    void RemoveView(View* view, Layer layer);  // closes a view at any position of the layer
    void PopAllView(Layer layer);
    // With a type, PopToView closes views until one of this type is on top. With a view, in spite of the
    // name, it closes `view` itself, and only if `view` is on top.
    void PopToView(const engine::TypeInfo& exactType, Layer layer);
    void PopToView(const View* view, Layer layer);
    // PushQuestion and PushMessage open a dialog with the text that has the key `textKey`.
    engine::Ref<Question> PushQuestion(const std::string& textKey, Layer layer, const std::string& path,
                                       ViewParams parameters = {});
    engine::Ref<Message> PushMessage(const std::string& textKey, Layer layer, const std::string& path,
                                     ViewParams parameters = {});
    void AddViewStateListener(IViewStateListenser& listener);
    void RemoveViewStateListener(IViewStateListenser& listener);

    // ---- Open views. Position 0 is the top of the layer.
    ViewLayer& GetViewLayer(Layer layer) const;
    engine::Ref<View> GetCurrentView(Layer layer) const;
    int GetViewCount(Layer layer) const;
    engine::Ref<View> GetView(const engine::TypeInfo& exactType, Layer layer) const;
    engine::Ref<View> GetView(int position, Layer layer) const;
    engine::Ref<View> GetNearestView(const View* view, Layer layer) const;  // the one directly below `view`
    template <class T>
    engine::Ref<T> GetView(Layer layer) const {
        return GetView(T::DescribedType(), layer).template As<T>();
    }
    // The following two functions raise an error if the view is not a T.
    template <class T>
    engine::Ref<T> GetCurrentViewAs(Layer layer) const {
        return Checked(GetCurrentView(layer), T::DescribedType()).template As<T>();
    }
    template <class T>
    engine::Ref<T> GetNearestViewAs(const View* view, Layer layer) const {
        return Checked(GetNearestView(view, layer), T::DescribedType()).template As<T>();
    }

    // ---- The last steps on a layer (see ViewLayer)
    std::vector<std::string> GetHistory(Layer layer) const;
    bool GoBackHistory(Layer layer);
    void RemoveLastHistory(Layer layer);

    // ---- The flow table (ViewFlowData): where a view leads, and the lines of its scripts
    std::string GetFlowData(std::string_view viewName, std::string_view key) const;
    std::vector<std::string> GetAction(std::string_view viewName, std::string_view key) const;
    bool CanBack(std::string_view viewName) const;

    // ---- Blocking input. Each function switches a BlockView, which catches all touches. BlockEvent and
    // BlockEventForAction, which is for scripts, switch the same one. BlockEventForTutorial leaves the
    // tutorial's own objects free, and BlockEventForTutorialAnimation blocks them, too.
    void BlockEvent(bool block);
    void BlockEventForAction(bool block) { ShowBlocker(Layer::BlockEvent, block); }
    void BlockEventForTutorial(bool block);
    void BlockEventForTutorialAnimation(bool block) { ShowBlocker(Layer::TutorialBlock, block); }
    bool IsBlockEvent() const { return isBlockEvent; }  // doesn't tell whether a script blocks touches
    bool IsBlockEventForTutorial() const { return isTutorialBlockEvent; }
    bool IsEnableOSBackKey() const { return enableOSBackKey; }
    void EnableOSBackKey(bool enable) { enableOSBackKey = enable; }
    // Whether touches are blocked while a view opens or closes with an animation. The game never sets this.
    bool IsBlockUIOnAnimation() const { return blockUIOnAnimation; }
    void EnableBlockUIOnAnimation(bool enable) { blockUIOnAnimation = enable; }

    // ---- Tutorials. Their layers are objects on which they show their arrows, texts and so on.
    // While a tutorial runs, touches are blocked during the animations of views.
    bool IsTutorialRun() const { return isTutorialRun; }
    void SetTutorialRun(bool runs) { isTutorialRun = runs; }
    // Shows or hides all layers of the tutorials.
    void EnableTutorialView(bool enable) { ShowBlocker(Layer::Tutorial, enable); }
    int GetNumberTutorialLayer() const { return static_cast<int>(tutorialLayer.size()); }
    const ViewObject& GetTutorialLayer(int index) const { return tutorialLayer.at(index); }

    // ---- Caches for templates, which are also called prefabs here, and for closed views
    engine::TemplateRef LoadViewPrefab(const std::string& path);  // "bundle/NAME/ASSET" comes from a bundle
    void CacheAllViewPrefab();                                    // loads the templates of all views
    void ClearCacheViewPrefab() { cacheViewPrefab.clear(); }
    engine::Ref<View> GetCacheViewInstance(const std::string& path);  // takes the view out of the cache
    // Makes a new view, without the cache. Absent if there is no template at `path`, or if it has no View.
    engine::Ref<View> MakeView(const std::string& path, engine::SceneObject& parent);
    // Makes a view in advance, and keeps it in the cache until it is opened.
    void PreloadView(const std::string& path, ViewParams parameters = {});
    // Closes a view. The cache keeps it for its CacheTime or, with `keepForEver`, until it is opened again.
    void DisposeView(View& view, bool keepForEver = false);

    bool OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                 const EventParams& parameters) override;

private:
    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    static engine::Ref<View> Checked(engine::Ref<View> view, const engine::TypeInfo& type);
    void AddBlocker(Layer layer);
    void ShowBlocker(Layer layer, bool show);
    void InitTutorialLayer();
    void FollowScripts();
    void AgeCache();
    void Tell(void (IViewStateListenser::*function)(View&), const engine::Ref<View>& view);
    engine::Ref<View> PushDialog(const engine::TypeInfo& kind, const std::string& textKey, Layer layer,
                                 const std::string& path, ViewParams parameters);
    engine::Routine<> KeepPreloaded(engine::Ref<View> view);

    engine::Ref<NodeData::ViewFlowData> FlowData;           // may be absent
    int CanvasScaleWidth = 1920, CanvasScaleHeight = 1080;  // the size for which the blockers are laid out

    std::vector<engine::Ref<ViewLayer>> viewLayers;
    std::vector<ViewObject> tutorialLayer;
    // Whether touches are blocked by BlockEvent, by scripts and by BlockEventForTutorial.
    bool isBlockEvent = false, isActionBlockEvent = false, isTutorialBlockEvent = false;
    bool enableOSBackKey = true, blockUIOnAnimation = false, isTutorialRun = false;
    std::vector<IViewStateListenser*> viewStateListener;
    std::map<std::string, engine::TemplateRef> cacheViewPrefab;
    std::map<std::string, engine::Ref<View>> cacheViewInstance;  // closed views, by their templates' paths
    engine::Ref<engine::SceneObject> cacheViewParent;  // the closed views in the cache are below this object
};

}  // namespace PimLibs::UI
