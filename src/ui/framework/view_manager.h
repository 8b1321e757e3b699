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

class IViewStateListenser {
public:
    virtual void OnPushView(View& view) = 0;
    virtual void OnPopView(View& view) = 0;
    virtual void OnChangeView(View& view) = 0;
    virtual void OnRemoveView(View& view) = 0;

protected:
    ~IViewStateListenser() = default;
};

// Holds the layers of views for the whole run. The game opens its screens through GUIManager, which stands on
// this.
class ViewManager : public engine::Component, public IEventReceiver {
    DESCRIBED(engine::Component)
public:
    using Layer = ViewLayerType;

    static const engine::Ref<ViewManager>& GetInstance();  // absent until its scene has started

    // ---- Opening and closing. What opens is absent when there is no such template.
    engine::Ref<View> PushView(const std::string& path, Layer layer, ViewParams parameters = {});
    engine::Ref<View> ChangeView(const std::string& path, Layer layer, ViewParams parameters = {});
    void PopView(Layer layer);
    void RemoveView(View* view, Layer layer);
    void PopAllView(Layer layer);
    void PopToView(const engine::TypeInfo& exactType, Layer layer);
    void PopToView(const View* view, Layer layer);  // pops this view, if it is on top
    engine::Ref<Question> PushQuestion(const std::string& textKey, Layer layer, const std::string& path,
                                       ViewParams parameters = {});
    engine::Ref<Message> PushMessage(const std::string& textKey, Layer layer, const std::string& path,
                                     ViewParams parameters = {});
    void AddViewStateListener(IViewStateListenser& listener);
    void RemoveViewStateListener(IViewStateListenser& listener);

    // ---- What is open
    ViewLayer& GetViewLayer(Layer layer) const;
    engine::Ref<View> GetCurrentView(Layer layer) const;
    int GetViewCount(Layer layer) const;
    engine::Ref<View> GetView(const engine::TypeInfo& exactType, Layer layer) const;
    engine::Ref<View> GetView(int position, Layer layer) const;
    engine::Ref<View> GetNearestView(const View* view, Layer layer) const;  // right below it
    template <class T>
    engine::Ref<T> GetView(Layer layer) const {
        return GetView(T::DescribedType(), layer).template As<T>();
    }
    // These raise an error for a view of another type.
    template <class T>
    engine::Ref<T> GetCurrentViewAs(Layer layer) const {
        return Checked(GetCurrentView(layer), T::DescribedType()).template As<T>();
    }
    template <class T>
    engine::Ref<T> GetNearestViewAs(const View* view, Layer layer) const {
        return Checked(GetNearestView(view, layer), T::DescribedType()).template As<T>();
    }

    std::vector<std::string> GetHistory(Layer layer) const;
    bool GoBackHistory(Layer layer);
    void RemoveLastHistory(Layer layer);

    // ---- The flow table
    std::string GetFlowData(std::string_view viewName, std::string_view key) const;
    std::vector<std::string> GetAction(std::string_view viewName, std::string_view key) const;
    bool CanBack(std::string_view viewName) const;

    // ---- Blocking input
    void BlockEvent(bool block);
    void BlockEventForAction(bool block) { ShowBlocker(Layer::BlockEvent, block); }
    void BlockEventForTutorial(bool block);
    void BlockEventForTutorialAnimation(bool block) { ShowBlocker(Layer::TutorialBlock, block); }
    bool IsBlockEvent() const { return isBlockEvent; }
    bool IsBlockEventForTutorial() const { return isTutorialBlockEvent; }
    bool IsEnableOSBackKey() const { return enableOSBackKey; }
    void EnableOSBackKey(bool enable) { enableOSBackKey = enable; }
    bool IsBlockUIOnAnimation() const { return blockUIOnAnimation; }
    void EnableBlockUIOnAnimation(bool enable) { blockUIOnAnimation = enable; }

    // ---- Tutorials
    bool IsTutorialRun() const { return isTutorialRun; }
    void SetTutorialRun(bool runs) { isTutorialRun = runs; }
    void EnableTutorialView(bool enable) { ShowBlocker(Layer::Tutorial, enable); }
    int GetNumberTutorialLayer() const { return static_cast<int>(tutorialLayer.size()); }
    const ViewObject& GetTutorialLayer(int index) const { return tutorialLayer.at(index); }

    // ---- Templates and views that are kept
    engine::TemplateRef LoadViewPrefab(const std::string& path);  // "bundle/NAME/ASSET" comes from a bundle
    void CacheAllViewPrefab();
    void ClearCacheViewPrefab() { cacheViewPrefab.clear(); }
    engine::Ref<View> GetCacheViewInstance(const std::string& path);  // takes it out
    engine::Ref<View> MakeView(const std::string& path, engine::SceneObject& parent);
    void PreloadView(const std::string& path, ViewParams parameters = {});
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
    void Tell(void (IViewStateListenser::*what)(View&), const engine::Ref<View>& view);
    engine::Ref<View> PushDialog(const engine::TypeInfo& kind, const std::string& textKey, Layer layer,
                                 const std::string& path, ViewParams parameters);
    engine::Routine<> KeepPreloaded(engine::Ref<View> view);

    engine::Ref<NodeData::ViewFlowData> FlowData;
    int CanvasScaleWidth = 1920, CanvasScaleHeight = 1080;

    std::vector<engine::Ref<ViewLayer>> viewLayers;
    std::vector<ViewObject> tutorialLayer;
    bool isBlockEvent = false, isActionBlockEvent = false, isTutorialBlockEvent = false;
    bool enableOSBackKey = true, blockUIOnAnimation = false, isTutorialRun = false;
    std::vector<IViewStateListenser*> viewStateListener;
    std::map<std::string, engine::TemplateRef> cacheViewPrefab;
    std::map<std::string, engine::Ref<View>> cacheViewInstance;
    engine::Ref<engine::SceneObject> cacheViewParent;
};

}  // namespace PimLibs::UI
