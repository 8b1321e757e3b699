/*
 * Checks the view framework from the layers that hold views down to the small helpers for text and
 * files. Most tests run on the shared Screens fixture, whose view manager pushes, changes and pops
 * views by template path and keeps a history for each layer. Others build objects from JSON, put
 * values or models into a data context and read what the widgets then show. Time moves only
 * through the game's Frame and Run, so cache times, delays and deferred destruction are stepped
 * explicitly.
 */
#include "engine/ui/canvas.h"
#include "engine/ui/text_widget.h"
#include "screens.h"
#include "ui/framework/binding/binders.h"
#include "ui/framework/dialogs.h"
#include "ui/framework/localization/tab_tokenizer.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_flow_data.h"
#include "ui/framework/view_layer.h"
#include "ui/screens/wrappers/popups.h"
#include "unused/ui/assets/file_handler.h"
#include "unused/ui/framework/animation/animation_behavior.h"

namespace {

using namespace PimLibs::UI;
using Framework = Orvale::test::Screens;
using Paths = std::vector<std::string>;
constexpr auto kLayer = ViewLayerType::Main;
const std::string kFirst = Orvale::Popup_SweepView::TemplatePath(),
                  kSecond = Orvale::Popup_RatingView::TemplatePath();

TEST_F(Framework, GoingBackUndoesAPushAChangeAndAPop) {
    const auto top = [&] { return views->GetCurrentView(kLayer)->GetPath(); };
    views->PushView(kFirst, kLayer);
    EXPECT_EQ(views->PushView(kSecond, kLayer)->Get<engine::Canvas>()->Order(), 110);
    // The history lists the newest view first.
    EXPECT_EQ(views->GetHistory(kLayer), (Paths{kSecond, kFirst}));
    views->GoBackHistory(kLayer);
    EXPECT_EQ(top(), kFirst);

    views->ChangeView(kSecond, kLayer);
    views->GoBackHistory(kLayer);
    EXPECT_EQ(top(), kFirst);

    views->PopView(kLayer);
    // The pop has left the layer empty, so going back has to open the first view again.
    views->GoBackHistory(kLayer);
    // A template that can't be found must leave both the layer and its history as they were, which
    // the two checks below confirm.
    EXPECT_FALSE(views->ChangeView("UI/None", kLayer));
    EXPECT_EQ(views->GetViewCount(kLayer), 1);
    EXPECT_EQ(views->GetHistory(kLayer), Paths{kFirst});
}

TEST_F(Framework, KeepsDisposedViewsForTheirTimeAndPreloadedOnesForEver) {
    const auto view = views->PushView(kFirst, kLayer);
    view->CacheTime = 2;
    game.Frame();
    views->PopView(kLayer);
    game.Run(1);
    // Only one of the two seconds of CacheTime has passed, so the same instance returns instead of
    // a new one.
    EXPECT_EQ(views->PushView(kFirst, kLayer), view);
    game.Run(0.05f);
    EXPECT_TRUE(view->IsActive());
    views->PopView(kLayer);
    views->PreloadView(kSecond);
    game.Run(3);
    // Three seconds exceed the CacheTime of 2, and the handle turns false once its view is
    // destroyed. The preloaded view has waited just as long without being shown and must still be
    // there.
    EXPECT_FALSE(view);
    EXPECT_TRUE(views->GetCacheViewInstance(kSecond));
}

TEST_F(Framework, BlockersTakeAllTouchesOnlyWhileTheyAreUp) {
    const auto isBlocked = [&] {
        // A blocker's change is looked at one frame later. The first check proves that nothing
        // else lies at this corner, so a hit can only come from a blocker.
        game.Frame();
        return static_cast<bool>(engine::Canvas::WidgetAt({5, 5}));
    };
    EXPECT_FALSE(isBlocked());
    for (const auto block : {&ViewManager::BlockEvent, &ViewManager::BlockEventForTutorial,
                             &ViewManager::BlockEventForTutorialAnimation}) {
        (*views.*block)(true);
        EXPECT_TRUE(isBlocked());
        (*views.*block)(false);
        EXPECT_FALSE(isBlocked());
    }
}

TEST_F(Framework, AQuestionShowsItsTextAndTellsItsAnswer) {
    const auto question = views->PushQuestion("Sure?", ViewLayerType::Top, "UI/Question/Question");
    EXPECT_EQ(question->Object().GetBelow<DataBind::BindText>()->Get<engine::Label>()->Text(), "Sure?");
    int yes = 0;
    question->OnYes.Add([&] { ++yes; });
    game.Run(0.5f);
    game.Play("tap Yes");
    EXPECT_EQ(yes, 1);
    // The expected error is announced before the call that logs it. The template at kFirst is no
    // Message, so nothing may be left on the layer; the count of 0 also shows that the answered
    // question has closed.
    game.ExpectError("must inherit Message");
    EXPECT_FALSE(views->PushMessage("", ViewLayerType::Top, kFirst));
    EXPECT_EQ(views->GetViewCount(ViewLayerType::Top), 0);
}

TEST_F(Framework, BindersShowTheirValuesAndLeaveOtherLabelsAlone) {
    // Covers the forms of a placeholder: N0 turns 1200 into 1,200, single braces are plain text,
    // and a key without a value shows its own name. The inner ChildView is a border: the outer
    // context must not fill labels below it.
    const auto view = game.FromJson(R"({"ChildView": {}, "Canvas": {}, "children": [
        {"name": "Gold", "Label": {"text": "{{gold:N0}} {x} {{none}}"}}, {"name": "Plain", "Label": {"text": "a"}},
        {"name": "Empty", "BindVisible": {"key": "gold", "inverseVisible": true}},
        {"name": "Inner", "ChildView": {}, "children": [{"name": "Gold", "Label": {"text": "{{gold}}"}}]}]})")
                          ->Get<View>();
    view->InitRelativeView();
    view->Find<engine::Label>("Plain")->SetText("b");
    view->GetDataBindContext()->Set("gold", 1200);
    EXPECT_EQ(view->Find<engine::Label>("Gold")->Text(), "1,200 {x} none");
    // This label has no placeholder, so a change in the context must not bring back the text of
    // its template.
    EXPECT_EQ(view->Find<engine::Label>("Plain")->Text(), "b");
    EXPECT_EQ(view->Find<engine::Label>("Inner/Gold")->Text(), "{{gold}}");
    // 1200 counts as visible, and inverseVisible turns that round.
    EXPECT_FALSE(view->Find("Empty")->IsActive());
    EXPECT_EQ(view->GetChildView(0)->GetParentView(), view);
}

TEST_F(Framework, AListOfTheSameModelsKeepsItsItems) {
    struct Item : Model {
        Properties GetProperties() const override { return {{"Count", 1}}; }
    };
    const auto owner = game.FromJson(
        R"({"children": [{"name": "List", "BindList": {"key": "all", "itemKey": "item", "itemTemplate": "Prefab/UI/HintArrow"}}]})");
    DataBindContext context(*owner);
    ModelList models{std::make_shared<Item>()};
    context.Set("all", models);
    // Taken as a copy, so that it still names the first object after the longer list has given the
    // model another one.
    const ViewObject item = *models[0]->GetReferenceObject();
    context.Set("all", models);
    EXPECT_EQ(FindModelByGameObject(models, item), models[0]);
    models.push_back(std::make_shared<Item>());
    context.Set("all", models);
    // The old item is checked only after a frame, when its destruction has been carried out.
    game.Frame();
    EXPECT_FALSE(item.Object);
    EXPECT_EQ(owner->Find("List")->ChildCount(), 2);
}

TEST_F(Framework, AnAnimationThatIsPlayedAgainStillEndsAtRest) {
    const auto object =
        game.FromJson(R"({"AnimationControl": {}, "PositionAnimation": {"animationDelay": 1, "entities": [
        {"TransformObject": "A", "PositionOffset": [100, 0]}, {"TransformObject": "B", "PositionOffset": [100, 0]}]},
        "children": [{"name": "A"}, {"name": "B"}]})");
    const auto control = object->Get<Animation::AnimationControl>();
    // With the time scale at 0 the animation must still move, so it can't depend on scaled time.
    engine::Time::SetScale(0);
    control->Play();
    game.Run(0.1f);
    // The replay comes while A is on its way. If its position at that moment were taken as its
    // place of rest, A would end away from 0.
    control->Play();
    game.Run(0.5f);
    EXPECT_EQ(object->Find("A")->LocalPosition().x, 0);
    // The delay of 1 second lies between one object and the next: after 0.5 seconds A has arrived
    // while B still waits at its offset, and after 1.5 seconds B is home too.
    EXPECT_EQ(object->Find("B")->LocalPosition().x, 100);
    game.Run(1);
    EXPECT_EQ(object->Find("B")->LocalPosition().x, 0);
    EXPECT_TRUE(control->IsFinish());
}

TEST(EasingFunction, AllGoFromTheStartToTheEnd) {
    using Animation::EasingFunction;
    for (int i = 0; i < 32; ++i) {
        const auto ease = EasingFunction::GetEasingFunction(EasingFunction::Ease{i});
        // The small tolerance admits curves that only come close to their ends.
        EXPECT_NEAR(ease(2, 4, 0), 2, 0.003f) << i;
        EXPECT_NEAR(ease(2, 4, 1), 4, 0.003f) << i;
    }
    EXPECT_FALSE(EasingFunction::GetEasingFunction(EasingFunction::Ease{32}));
}

TEST(TabTokenizer, ReadsPlainEmptyAndQuotedCells) {
    // The cells cover a tab and a doubled quote inside quotes, a line end of two characters, and a
    // quote that is still open when the text ends. Line ends separate cells but yield none
    // themselves.
    PimLibs::TabTokenizer cells("a\t\t\"b\t\"\"c\"\r\nd\t\"open");
    Paths read;
    while (const auto cell = cells.Next()) read.push_back(*cell);
    EXPECT_EQ(read, (Paths{"a", "", "b\t\"c", "d", "open"}));
}

TEST(FileHandler, GivesBackWhatItSaved) {
    engine::test::Game game;
    using Orvale::FileHandler;
    using Pair = PimLibs::UI::NodeData::KeyValueData;
    EXPECT_TRUE(FileHandler::Load<Pair>("pairs").empty());
    FileHandler::Save<Pair>({{"a", "1"}, {"b", ""}}, "pairs");
    EXPECT_THROW(FileHandler::Save<Pair>({{"a\tb", ""}}, "pairs"), engine::Error);
    // The refused save must not have touched the earlier one: its second pair is still there,
    // although its value is empty.
    EXPECT_EQ(FileHandler::Load<Pair>("pairs").at(1).Key, "b");
}

}  // namespace
