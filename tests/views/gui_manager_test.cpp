/*
 * Checks how screens and popups are opened, covered, closed and rendered, together with the
 * services around them: action queries, widget pools, the older host and the localized strings.
 * The wrappers sit on the layers of the view manager, and the GUI manager decides which of them is
 * active and what Back does. Probe classes count renders and builds, so that tests needn't rely on
 * the content of real screens. Animations and timers advance only when a test runs frames.
 */
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "meta/profile/change_name_view.h"
#include "screens.h"
#include "ui/actions/gui_action_event.h"
#include "ui/assets/asset_manager.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_layer.h"
#include "ui/gui_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/wrappers/overlays.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"
#include "ui/view.h"

namespace Orvale {

// Stands in for the content of a wrapper. It counts its renders, and a test can set the warning
// that Back is to receive.
struct ProbeScreen : View {
    DESCRIBED(View)
    void Render(UIState*) override { ++renders; }
    std::string GetBackWarning() const override { return warning; }
    int renders = 0;
    std::string warning;
};
DESCRIBE(ProbeScreen)

struct ProbeController : GuiController {
    DESCRIBED(GuiController)
    engine::Ref<engine::SceneObject> Init() override {
        ++made;
        // The object has to exist before the base Init runs, and the base's result is what gets
        // returned.
        guiObject = engine::SceneObject::Create("Probe");
        return GuiController::Init();
    }
    int made = 0;
};
DESCRIBE(ProbeController)

namespace {

using test::Screens;
using Layer = ViewLayerType;

// A wrapper around a probe, whatever its real template has become.
template <class Wrapper>
engine::Ref<ProbeScreen> PushProbe(Screens& test, std::string_view more = "{}") {
    // Doubled braces are literal ones for Format; {0} becomes the wrapper's type name and {1} its
    // extra settings. The probe hangs below the wrapper and grows from half its size, which gives
    // the hide test an animation to wait for.
    const auto object = test.game.FromJson(engine::Format(R"({{"{0}": {1}, "Canvas": {{}}, "children": [
        {{"name": "Screen", "ProbeScreen": {{}}, "TweenAnimation": {{"fromScale": 0.5}}}}]}})",
                                                          Wrapper::DescribedType().name, more));
    // Goes straight to the wrapper's own layer, past the GUI manager, so no template is loaded.
    test.views->GetViewLayer(Wrapper::LayerType()).PushView(*object->template Get<Wrapper>());
    test.game.Frame();
    return object->template GetBelow<ProbeScreen>();
}

TEST(Query, ReadsWhatItWroteAndRefusesTheRest) {
    // Of two equal keys the first counts. A double bar stands for an equal sign, which would
    // otherwise split key and value. Enum values are read whatever their case, but keys are not:
    // "A" doesn't find "a".
    const std::string query =
        Query::Create(UIAction::Loading, {"a=1", "a=2", "f=0.5", "sum=x||y", "on=True", "kind=back"});
    EXPECT_EQ(Query::Create(UIAction::CloseLast), "CloseLast?");
    EXPECT_EQ(Query::GetInt("a", query), 1);
    EXPECT_EQ(Query::GetFloat("f", query), 0.5f);
    EXPECT_EQ(Query::GetStringWithEqualSign("sum", query), "x=y");
    EXPECT_TRUE(Query::GetBool("on", query));
    EXPECT_EQ(Query::GetEnum<UIAction>("kind", query), UIAction::Back);
    EXPECT_THROW(Query::GetString("A", query), engine::Error);
    EXPECT_THROW(Query::GetInt("f", query), engine::Error);
    EXPECT_THROW(GUIActionEvent("Nothing?"), engine::Error);
}

TEST_F(Screens, EveryWrapperHasATemplateWithItselfOnTop) {
    // Without this an empty registry would pass the loop below unnoticed.
    EXPECT_GT(WrapperKind::All().size(), 80u);
    for (const WrapperKind& kind : WrapperKind::All()) {
        const auto original = engine::Template::Named(WrapperKind::TemplatePath(kind.type()));
        EXPECT_TRUE(original && original->Content().Get(kind.type())) << kind.type().name;
    }
}

TEST_F(Screens, AScreenHidesTheOneBelowAndGivesItBack) {
    const auto map = PushProbe<Screen_WorldMapView>(*this);
    // A bare template takes the place of the real one, so that the screen can open without its
    // content.
    engine::Resources::Mount(WrapperKind::TemplatePath(Screen_EventRankView::DescribedType()) + ".json",
                             R"({"Canvas": {}, "Screen_EventRankView": {}})");
    gui->ShowView<Screen_EventRankView>({7});
    game.Frame();
    EXPECT_FALSE(map->IsActive());
    PushProbe<Screen_RaidPassView>(*this);
    gui->ShowView<Screen_EventRankView>();  // comes up again, with its old parameters
    // Three and not four: the screen that was already open has moved to the top instead of being
    // made twice.
    EXPECT_EQ(views->GetViewCount(Layer::Main), 3);
    EXPECT_EQ(Screen_EventRankView::Live()->GetData<int>(0), 7);
    EXPECT_FALSE(Screen_RaidPassView::Live()->IsActive());

    gui->BackHandle(Layer::Main);
    EXPECT_TRUE(gui->IsCurrentView<Screen_RaidPassView>());
    for (int i = 0; i < 3; ++i) gui->BackHandle(Layer::Main);  // more often than there are screens
    // Four steps back on three screens leave the last one standing.
    EXPECT_TRUE(gui->IsCurrentView<Screen_WorldMapView>());
    EXPECT_TRUE(map->IsActive());
}

TEST_F(Screens, OnlyTheNewestPopupShowsAndMostHoldTheScreenBelow) {
    const auto screen = PushProbe<Screen_MailBoxView>(*this);
    gui->ShowView<Popup_SweepView>();
    gui->ShowView<Popup_RatingView>();
    game.Frame();
    EXPECT_FALSE(Popup_SweepView::Live()->IsActive());
    gui->ShowView<Popup_SweepView>();
    EXPECT_TRUE(gui->IsCurrentView<Popup_SweepView>());
    // Popups lie above the screen, so Back on its layer has no effect for now.
    gui->BackHandle(Layer::Main);
    EXPECT_TRUE(screen->IsActive());

    const int renders = screen->renders;
    gui->BackHandle(Layer::Topmost);
    EXPECT_TRUE(gui->IsCurrentView<Popup_RatingView>());
    // Closing the upper popup reveals the one below and renders the screen exactly once.
    EXPECT_EQ(screen->renders, renders + 1);
    gui->ShowView<Popup_ChangeNameView>();
    // This popup is one of those that don't hold the screen below: Back on the main layer closes
    // the screen under it.
    gui->BackHandle(Layer::Main);
    EXPECT_EQ(views->GetViewCount(Layer::Main), 0);
}

TEST_F(Screens, BackNeverReopensWhatWasPopped) {
    gui->ShowView<Popup_SweepView>();
    gui->ShowView<Popup_RatingView>();
    views->PopView(Layer::Topmost);
    // Closes the remaining popup. The history still knows the popped one, but Back must not fetch
    // it from there as GoBackHistory would.
    gui->BackHandle(Layer::Topmost);
    EXPECT_EQ(views->GetViewCount(Layer::Topmost), 0);
}

TEST_F(Screens, ANameIsOfLettersThatOthersCanRead) {
    // Four letters are enough and three are not; sixteen are too many. Spaces, underscores and
    // letters of other alphabets pass, while hyphens, dashes and emoji don't.
    for (const auto& [name, isValid] : {std::pair("Max_7", true),
                                        {"Zoë Müller", true},
                                        {"Иван", true},
                                        {"Max", false},
                                        {"SixteenLettersXX", false},
                                        {"Max-Otto", false},
                                        {"Max – Otto", false},
                                        {"Max 😀 Otto", false}})
        EXPECT_EQ(ChangeNameView::IsValidName(name), isValid) << name;
}

TEST_F(Screens, ABackWarningRefusesOrAsksFirst) {
    const auto popup = PushProbe<Popup_SweepView>(*this);
    // This value refuses without a question. Other text is put to the player, and only Yes closes
    // the popup.
    popup->warning = GUIManager::CAN_NOT_BACK;
    gui->BackHandle(Layer::Topmost);
    popup->warning = "Leave?";
    gui->BackHandle(Layer::Topmost);
    DMessageBox::instance()->NoAction.Raise();
    EXPECT_TRUE(popup->IsActive());
    gui->BackHandle(Layer::Topmost);
    DMessageBox::instance()->YesAction.Raise();
    EXPECT_EQ(views->GetViewCount(Layer::Topmost), 0);
}

TEST_F(Screens, AHideWaitsForItsAnimationAndEndsWithANewShow) {
    const auto screen = PushProbe<Screen_MailBoxView>(*this, R"({"animations": ["Screen"]})");
    const auto wrapper = Screen_MailBoxView::Live();
    wrapper->Hide();
    game.Run(0.1f);
    EXPECT_TRUE(wrapper->IsActive() && wrapper->Find("LockView"));
    // Showing the wrapper during its hide must call the hide off. Otherwise the animation's end
    // would still switch the screen off, or leave it locked or shrunken.
    gui->ShowView<Screen_MailBoxView>();
    game.Run(1);
    EXPECT_TRUE(screen->IsActive() && !wrapper->Find("LockView"));
    EXPECT_EQ(screen->Object().LocalScale(), engine::Vec3::One());
    wrapper->Hide();
    game.Run(0.3f);
    EXPECT_FALSE(wrapper->IsActive());
}

TEST_F(Screens, EachActionIsFollowedByOneRenderUnlessItFails) {
    const auto screen = PushProbe<Screen_MailBoxView>(*this);
    // The push may have rendered already, so counting starts here.
    screen->renders = 0;
    GameDirector::Events().HandleEvent(
        GUIActionEvent(UIAction::Loading, {"percent=250", "message=a", "caption=b"}));
    // 250 percent is cut to 100.
    EXPECT_EQ(GUIManager::UIState()->LoadingData.ProgressValue, 100);
    game.ExpectError("Parram not found");
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::ChangeEquipment));
    // One render for two actions: the failed one adds none and opens nothing.
    EXPECT_EQ(screen->renders, 1);
    EXPECT_EQ(views->GetViewCount(Layer::Topmost), 0);
}

TEST_F(Screens, PoolsUseWidgetsAgainAndKnowTheirKeys) {
    AssetManager& pools = *GameDirector::Instance()->AssetManager();
    pools.LoadPoolObjs({game.Add<UIObjectToPool>("Row")});
    const auto first = pools.GetPoolObject("Row"), second = pools.GetPoolObject("Row");
    EXPECT_NE(first, second);
    // The timer is still running when the widget is returned early and handed out again. It
    // belongs to the earlier use and must not take the widget from its new owner.
    second->StartSelfDespawnAfter(1);
    second->SelfDespawn();
    EXPECT_EQ(pools.GetPoolObject("Row"), second);
    game.Run(2);
    EXPECT_TRUE(second->IsActive());
    game.ExpectError("no pool template \"Unknown\"");
    EXPECT_FALSE(pools.GetPoolObject("Unknown"));
}

TEST_F(Screens, TheHostMakesAScreenOnceAndDropsItWhenTheMapLoads) {
    const auto controller = game.Add<ProbeController>();
    GuiManager& host = *GuiManager::instance();
    // Toggling a controller that was never shown builds nothing.
    host.Toggle(controller);
    EXPECT_EQ(controller->made, 0);
    host.Show(controller);
    host.Toggle(controller);
    // Hidden means shrunk to almost nothing. The object survives, so the next toggle needs no
    // second Init.
    EXPECT_LT(controller->guiObject->LocalScale().x, 0.01f);
    host.Toggle(controller);
    EXPECT_EQ(controller->made, 1);
    system->curSceneID = SceneID::Map;
    LoadingManager::LoadingSceneStart().Raise();
    // Loading the map destroys the object, and so the next Show has to build it again.
    EXPECT_FALSE(controller->guiObject);
    host.Show(controller);
    EXPECT_EQ(controller->made, 2);
}

TEST_F(Screens, AnUnreadableBundleOfTextsEndsTheLoadWithTheOldOnes) {
    ResourceStringController& texts = *ResourceStringController::Instance();
    texts.LoadBundleData();
    const std::string english = texts.GetLocalizedString(27001);
    const engine::TemporaryFolder nothing;
    // An empty folder as root makes the file of texts unreadable. The root is static, so it is set
    // back before the folder goes.
    engine::Resources::SetRoot(nothing.Path());
    game.ExpectError("ResourceString.qzobj can't be read");
    texts.SetLanguage(Language::German);
    texts.LoadBundleData();
    engine::Resources::SetRoot("");
    // The load has to count as ended even though it failed; whoever waits for Loaded would
    // otherwise wait for ever.
    EXPECT_TRUE(texts.Loaded);
    EXPECT_EQ(texts.GetLocalizedString(27001), english);
}

TEST_F(Screens, ALanguageWithoutTextsKeepsTheLastOnes) {
    ResourceStringController& texts = *ResourceStringController::Instance();
    texts.LoadBundleData();
    const std::string english = texts.GetLocalizedString(27001);
    texts.SetLanguage(Language::German);
    texts.LoadBundleData();
    const std::string german = texts.GetLocalizedString("27001", "");
    EXPECT_NE(german, english);
    // A language that doesn't exist: the German texts stay in use, yet the choice itself is stored
    // as 99.
    texts.SetLanguage(Language{99});
    texts.LoadBundleData();
    EXPECT_TRUE(texts.Loaded);
    EXPECT_EQ(texts.GetLocalizedString(27001), german);
    EXPECT_EQ(texts.GetLocalizedString("no id", ""), "no id");
    EXPECT_EQ(engine::SettingsStore::GetInt("langUse2"), 99);
}

}  // namespace
}  // namespace Orvale
