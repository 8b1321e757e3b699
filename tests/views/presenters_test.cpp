#include "engine/ui/widgets.h"
#include "event_log.h"
#include "screens.h"
#include "ui/framework/presenters/progress_bar.h"
#include "ui/framework/view_flow_data.h"
#include "ui/framework/view_layer.h"

namespace {

using namespace PimLibs::UI;
using ViewPresenter::ProgressBar;

struct Presenters : testing::Test {
    engine::test::Game game;
    engine::Ref<ViewManager> views =
        game.FromJson(R"({"ViewManager": {"FlowData": "Prefab/Unused/Hints/Views"}})")->Get<ViewManager>();
    Orvale::test::EventLog log;

    Presenters() { game.Run(0.1f); }

    // A view with these children, which slides away in its out-animation.
    engine::Ref<View> Open(const std::string& children, ViewLayerType layer = ViewLayerType::Main) {
        const auto view =
            game.FromJson(
                    R"({"PimLibs::UI::View": {"ViewName": "Sample", "UIAnimationOut": "Out"}, "Canvas": {}, "children": [
            {"name": "Out", "AnimationControl": {}, "PositionAnimation": {"entities": [
              {"TransformObject": ".", "AnimationTemplate": "ToPos", "PositionOffset": [100, 0]}]}}, )" +
                    children + "]}")
                ->Get<View>();
        views->GetViewLayer(layer).PushView(*view);
        game.Run(0.1f);
        return view;
    }
    static std::string Button(const std::string& name, const std::string& more = "",
                              const std::string& kind = "ButtonPresenter") {
        return R"({"name": ")" + name + R"(", "size": 100, "Button": {}, ")" + kind + R"(": {)" + more +
               R"( "ButtonEventName": ")" + name + R"("}})";
    }
    std::string EventsOf(const std::string& commands) {
        game.Play(commands + "\nwait 3 frames");
        return log.Take();
    }
};

TEST_F(Presenters, TheBackKeyPressesTheButtonsOfTheHighestViewThatHasAny) {
    const std::string back = R"("OSBackKey": true,)";
    Open(Button("Low", back));
    Open(Button("A", back) + R"(, {"ChildView": {}, "children": [)" + Button("B", back) + "]}",
         ViewLayerType::Top);
    Open(Button("Plain"), ViewLayerType::Topmost);
    EXPECT_EQ(EventsOf("back"), "ButtonClicked A ButtonClicked B ");
    views->PopView(ViewLayerType::Top);
    game.Frame();
    EXPECT_EQ(EventsOf("back"), "ButtonClicked Low ");

    for (const auto& [set, locked] : {std::pair{&ViewManager::EnableOSBackKey, false},
                                      {&ViewManager::BlockEvent, true},
                                      {&ViewManager::BlockEventForTutorial, true}}) {
        (*views.*set)(locked);
        EXPECT_EQ(EventsOf("back"), "");
        (*views.*set)(!locked);
    }
}

TEST_F(Presenters, AClickWaitsForTheOutAnimationOrTheViewsEndAndComesOnce) {
    const std::string leave = Button("Leave", R"("PlayOutAnimation": true, "EventParams": ["x"],)");
    Open(leave);
    EXPECT_EQ(EventsOf("tap Leave\ntap Leave"), "");
    EXPECT_EQ(EventsOf("wait 1 seconds"), "ButtonClicked Leave(x) ");
    EXPECT_EQ(EventsOf("tap Leave"), "");
    views->PopView(ViewLayerType::Main);
    EXPECT_EQ(EventsOf("wait 1 seconds"), "ButtonClicked Leave(x) ");
}

TEST_F(Presenters, ButtonsDoWhatTheFlowHasUnderTheirName) {
    const std::string cases[][4] = {
        {"Greet", "ActionButton", "ButtonClicked Greet ViewGraph hello() ", ""},
        {"Nowhere", "ChangeViewButton", "ButtonClicked Nowhere ", ""},
        {"Onward", "ChangeViewButton", "ButtonClicked Onward ", "UI/Message/Message"}};
    for (const auto& [name, kind, events, shown] : cases) {
        Open(Button(name, "", kind));
        EXPECT_EQ(EventsOf("tap " + name), events);
        EXPECT_EQ(views->GetCurrentView(ViewLayerType::Main)->GetPath(), shown);
        views->PopView(ViewLayerType::Main);
    }
    Open(Button("Own", R"("ExternalEventButton": true,)"));
    EXPECT_EQ(EventsOf("tap Own"), "");
}

TEST_F(Presenters, AnEmbeddedTemplateJoinsTheViewAroundIt) {
    const auto view = Open(R"({"name": "Inner", "ChildView": {}, "children": [
        {"name": "Slot", "size": [700, 300], "BindView": {"viewPrefab": "Prefab/Unused/Hints/Screen"}}]})");
    const auto inner = view->GetChildView(0);
    ASSERT_EQ(inner->GetChildViewCount(), 1);
    EXPECT_EQ(inner->GetParentView(), view);
    EXPECT_EQ(view->Object().GetAllBelow<ViewPresenter::ViewPresenter>().back()->GetParentView(),
              inner->GetChildView(0));
}

TEST_F(Presenters, ADragIsPostedFromItsBeginningToItsEnd) {
    Open(R"({"name": "Pad", "anchor": "Fill", "DragEventTrigger": {}})");
    EXPECT_EQ(EventsOf("tap Pad"), "");
    const std::string events = EventsOf("drag 0.4 0.5 0.6 0.5 0.1");
    EXPECT_TRUE(events.starts_with("BeginDrag Pad Drag Pad Drag Pad") &&
                events.ends_with(" Drag Pad EndDrag Pad "))
        << events;
}

TEST_F(Presenters, ABarGlidesOrJumps) {
    const auto bar =
        Open(R"({"Image": {}, "ProgressBar": {"ImageProgressBar": "."}})")->Object().GetBelow<ProgressBar>();
    bar->SetSliderValue(1.5f, false);
    game.Run(0.25f);
    EXPECT_NEAR(bar->SliderValue, 0.64f, 0.03f);
    game.Run(2);
    EXPECT_EQ(bar->Get<engine::Image>()->Amount(), 1);
    bar->SetSliderValue(0.3f, true);
    EXPECT_EQ(bar->Get<engine::Image>()->Amount(), 0.3f);
}

}  // namespace
