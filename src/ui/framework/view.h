#pragma once

#include <memory>

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "ui/framework/controller.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI {

namespace Animation {
class AnimationControl;
class IAnimationControl;
}  // namespace Animation

// The root of a template that the view manager stacks on its layers. It has no hooks of its own: what derives
// from it calls StartView when it starts and UpdateView in each frame.
class View : public engine::Component, public IEventReceiver {
    DESCRIBED(engine::Component)
public:
    enum class EAnimationState { AnimIn, AnimIdle, None, AnimOut, End };
    using Anim = engine::Ref<Animation::AnimationControl>;

    View();
    ~View() override;

    // ---- Its life
    virtual void InitUI();
    virtual void StartView();
    virtual void UpdateView();
    virtual void OnActive();  // going back has made it current again
    virtual void OnDeactive();
    virtual void OnDispose();
    void DisposeView();  // with the views within it
    bool OnEvent(IEventSender*, UIEventType, std::string_view, const EventParams&) override { return false; }
    virtual IEventReceiver* GetEventReceiver() { return this; }

    // ---- What it is
    virtual std::string GetViewName() const { return ViewName; }
    const std::string& GetPath() const { return viewPath; }
    virtual ViewLayerType GetLayerType() const { return layerType; }
    virtual UI::Controller* GetController() const { return Controller.get(); }
    virtual DataBindContext* GetDataBindContext() const { return dataBindContext.get(); }
    const ViewParams& GetData() const { return viewData; }
    template <class T>
    T GetData(int index) const {
        if (const T* value = std::any_cast<T>(&viewData.at(index))) return *value;
        FailCast(index, typeid(T));
    }

    // ---- Where it leads, as the flow table says. False when nothing came of it.
    virtual bool GoBack();
    virtual bool GoBackHistory();
    virtual bool GoNext() { return Result("next"); }
    virtual bool GoTop() { return BringCompanion("top", ViewLayerType::Top); }
    virtual bool GoBackground() { return BringCompanion("background", ViewLayerType::Background); }
    virtual bool Result(std::string_view name);
    virtual bool Action(std::string_view name);
    virtual std::vector<std::string> GetHistory() const;
    virtual engine::Ref<View> GetCurrentView(ViewLayerType layer) const;
    virtual bool HasOSBackKeyButton() const;
    virtual void OnOSBackKey() {}

    // ---- The views within it
    void InitRelativeView();
    virtual engine::Ref<View> GetParentView() const { return parent; }
    virtual int GetChildViewCount() const { return static_cast<int>(childrens.size()); }
    virtual engine::Ref<View> GetChildView(int index) const { return childrens.at(index); }

    // ---- Animations
    void UpdateAnimation();
    virtual void PlayAndBlockEvent(Animation::AnimationControl& animation);
    virtual Anim PlayOutAnimation();  // absent when none plays
    virtual Anim GetAnimationWait() const { return currentInOutAnim; }
    virtual engine::RoutineHandle RunCoroutine(engine::Routine<> routine);

    std::string ViewName;  // of its entry in the flow table
    std::string viewPath;
    ViewParams viewData;
    // Seconds for which it is kept after its disposal, to be used again, and what is left of them.
    float CacheTime = 0, cacheTimer = 0;
    static constexpr float kKeptForEver = -1;  // for either of them
    ViewLayerType layerType = ViewLayerType::None;

protected:
    std::unique_ptr<UI::Controller> Controller;

private:
    [[noreturn]] static void FailCast(int index, const std::type_info& type);
    bool BringCompanion(std::string_view key, ViewLayerType layer);
    std::vector<engine::Ref<View>> NestedViews() const;
    void Adopt(engine::SceneObject& object);
    bool PlayInOut(Animation::AnimationControl& animation);
    void OnAnimationFinish(Animation::IAnimationControl& animation);
    void OnInOutFinish(Animation::IAnimationControl& animation);

    Anim UIAnimationIn, UIAnimationOut, UIAnimationIdle;
    engine::Subscription language;
    engine::Ref<View> parent;
    std::vector<engine::Ref<View>> childrens;
    std::unique_ptr<DataBindContext> dataBindContext;
    Anim currentInOutAnim;
    std::vector<Anim> playingAnimations;
    EAnimationState currentAnimationState = EAnimationState::AnimIn;
};

// A view within another. It leads nowhere.
class ChildView : public View {
    DESCRIBED(View)
public:
    void InitUI() override;
    bool GoBack() override { return false; }
    bool GoBackHistory() override { return false; }
    bool GoNext() override { return false; }
    bool GoTop() override { return false; }
    bool GoBackground() override { return false; }
};

}  // namespace PimLibs::UI
