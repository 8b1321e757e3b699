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

// A screen, a popup or another part of the user interface. It is a component on the root object of a
// template. The view manager makes copies of this template and stacks them on its layers.
//
// This class doesn't override OnSceneStart and OnFrame. Each derived class must do so, and call StartView
// when its object starts and UpdateView in each frame.
//
// The "flow table" is the asset ViewFlowData. It says for each view to which views it leads, and which
// scripts it runs.
class View : public engine::Component, public IEventReceiver {
    DESCRIBED(engine::Component)
public:
    // AnimIn: the view opens. AnimIdle: the idle animation begins with the next update. None: the idle
    // animation has begun. AnimOut: the view closes. End: the animation for closing is over.
    enum class EAnimationState { AnimIn, AnimIdle, None, AnimOut, End };
    using Anim = engine::Ref<Animation::AnimationControl>;

    View();
    ~View() override;

    // ---- The steps of a view's life
    virtual void InitUI();      // called when the view is opened
    virtual void StartView();   // called when the view's object starts, or one frame after leaving the cache
    virtual void UpdateView();  // called in each frame
    // Called when GoBackHistory has closed the view above this one. PopView doesn't call this.
    virtual void OnActive();
    virtual void OnDeactive();  // the framework never calls this
    virtual void OnDispose();   // called when the view is closed
    void DisposeView();         // calls OnDispose for the nested views, and then for this view
    bool OnEvent(IEventSender*, UIEventType, std::string_view, const EventParams&) override { return false; }
    virtual IEventReceiver* GetEventReceiver() { return this; }  // gets the view's events; may be null

    // ---- The view's data
    virtual std::string GetViewName() const { return ViewName; }
    const std::string& GetPath() const { return viewPath; }
    virtual ViewLayerType GetLayerType() const { return layerType; }
    virtual UI::Controller* GetController() const { return Controller.get(); }
    virtual DataBindContext* GetDataBindContext() const { return dataBindContext.get(); }
    const ViewParams& GetData() const { return viewData; }
    // The parameter with this index. Raises an error if it has another type.
    template <class T>
    T GetData(int index) const {
        if (const T* value = std::any_cast<T>(&viewData.at(index))) return *value;
        FailCast(index, typeid(T));
    }

    // ---- Going to other views. The flow table says to which. These functions return false if the table
    // names no view, or if the view could not be opened.
    virtual bool GoBack();         // opens the view that the flow table names, whatever was open before
    virtual bool GoBackHistory();  // undoes the last step on this layer, without the flow table
    virtual bool GoNext() { return Result("next"); }
    // GoTop and GoBackground open another view beside this one: a top bar, or a background.
    virtual bool GoTop() { return BringCompanion("top", ViewLayerType::Top); }
    virtual bool GoBackground() { return BringCompanion("background", ViewLayerType::Background); }
    // Replaces this view by the one that the flow table has under `name`, such as "next".
    virtual bool Result(std::string_view name);
    virtual bool Action(std::string_view name);           // starts one of the view's scripts
    virtual std::vector<std::string> GetHistory() const;  // see ViewLayer::GetHistory
    virtual engine::Ref<View> GetCurrentView(ViewLayerType layer) const;
    virtual bool HasOSBackKeyButton() const;  // whether the device's back key presses a button of this view
    virtual void OnOSBackKey() {}             // called before the button for the back key acts

    // ---- Nested views: views on objects below this view's object
    void InitRelativeView();  // finds the nested views, and tells all controls to which view they belong
    virtual engine::Ref<View> GetParentView() const { return parent; }
    virtual int GetChildViewCount() const { return static_cast<int>(childrens.size()); }
    virtual engine::Ref<View> GetChildView(int index) const { return childrens.at(index); }

    // ---- Animations
    void UpdateAnimation();
    // Plays the animation. Touches are blocked until it ends, if the view manager's IsBlockUIOnAnimation or
    // IsTutorialRun is set.
    virtual void PlayAndBlockEvent(Animation::AnimationControl& animation);
    // Plays the animation for closing the view, and returns it. Absent if there is none. The view stays open.
    virtual Anim PlayOutAnimation();
    // The animation for opening or closing the view. Absent when neither is playing.
    virtual Anim GetAnimationWait() const { return currentInOutAnim; }
    virtual engine::RoutineHandle RunCoroutine(engine::Routine<> routine);  // the same as StartRoutine

    std::string ViewName;  // the name of the view's entry in the flow table
    std::string viewPath;  // the path of the view's template
    ViewParams viewData;   // the parameters with which the view was opened
    // A closed view is kept in a cache for CacheTime seconds, and is used again if it is opened in this time.
    // `cacheTimer` is the time that is left. If CacheTime is 0, the view is destroyed when it is closed.
    float CacheTime = 0, cacheTimer = 0;
    static constexpr float kKeptForEver = -1;  // a value of CacheTime and cacheTimer
    ViewLayerType layerType = ViewLayerType::None;

protected:
    std::unique_ptr<UI::Controller> Controller;  // null if the view has no logic of its own

private:
    [[noreturn]] static void FailCast(int index, const std::type_info& type);
    bool BringCompanion(std::string_view key, ViewLayerType layer);
    std::vector<engine::Ref<View>> NestedViews() const;
    void Adopt(engine::SceneObject& object);

    bool PlayInOut(Animation::AnimationControl& animation);
    void OnAnimationFinish(Animation::IAnimationControl& animation);
    void OnInOutFinish(Animation::IAnimationControl& animation);

    Anim UIAnimationIn, UIAnimationOut, UIAnimationIdle;
    engine::Subscription language;  // writes the texts anew when the language changes
    engine::Ref<View> parent;       // absent unless this view is nested
    std::vector<engine::Ref<View>> childrens;
    std::unique_ptr<DataBindContext> dataBindContext;
    Anim currentInOutAnim;
    std::vector<Anim> playingAnimations;
    EAnimationState currentAnimationState = EAnimationState::AnimIn;
};

// A nested view. Other views can't be opened in its place, so the functions for this return false.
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
