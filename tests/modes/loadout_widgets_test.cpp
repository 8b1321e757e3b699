// The widgets of the loadout screen, which nothing opens.
#include <gmock/gmock.h>

#include "core/event_manager.h"
#include "engine/data/settings_store.h"
#include "engine/scene/tree_tools.h"
#include "tests/modes/modes_game.h"
#include "ui/game_director.h"
#include "unused/ui/screens/mission/battle_preparation_view.h"
#include "unused/ui/screens/mission/loadout/d_mini_loading_ctrl.h"
#include "unused/ui/screens/mission/loadout/overheat_ctrl.h"

namespace Orvale::test {
namespace {

using engine::SettingsStore;

// Make puts the widget it builds into object, and Part, Press and TextOf search below object. They
// therefore look at the widget made last, and a test that makes a second one can't reach the first
// through them.
class LoadoutWidgets : public testing::Test {
protected:
    template <class T>
    T& Make() {
        // Doubled braces stand for single ones in the format, so the result is a JSON object whose
        // one key is the type's described name.
        object = game.FromJson(engine::Format(R"({{"{0}": {{"greybox": true}}}})", T::DescribedType().name));
        game.Frame();
        return *object->Get<T>();
    }
    engine::SceneObject& Part(const char* name) const { return *engine::FindNearestBelow(*object, name); }
    void Press(const char* name) const { Part(name).Get<engine::Button>()->Click(); }
    std::string TextOf(const char* name) const { return Part(name).GetBelow<engine::Label>(true)->Text(); }

    ModesGame game;
    // Declared after game, so it is released first, while the game still exists.
    engine::Ref<engine::SceneObject> object;
};

TEST_F(LoadoutWidgets, OnlyANameOfTheRightLengthIsKept) {
    auto& field = Make<PlayerNameUICtrl>();
    field.Show();
    EXPECT_EQ(field.GetName(), "Player");
    // The rows share one field, so a kept name carries over. "Al" is too short and leaves
    // "Player"; "Émile" is taken and then outlasts both the empty text and the thirteen
    // characters.
    for (const auto& [typed, kept] :
         {std::pair("Al", "Player"), {"Émile", "Émile"}, {"", "Émile"}, {"Thirteen long", "Émile"}}) {
        field.input->SetText(typed);
        EXPECT_EQ(field.CheckName(), std::string(typed) == kept);
        EXPECT_EQ(game.Player().userData->playerName, kept);
    }
    // Here CheckName is not called: hiding the field is enough to keep what was typed.
    Press("editBtn");
    field.input->SetText("Robin");
    field.Hide();
    EXPECT_EQ(game.Player().userData->playerName, "Robin");
    // The second request comes after the hint was closed, and it must not bring the hint back.
    for (const bool shows : {true, false}) {
        field.ShowPlayerNameHint();
        EXPECT_EQ(Part("playerNameHint").IsActiveSelf(), shows);
        field.ClosePlayerNameHint();
    }
}

TEST_F(LoadoutWidgets, TheChallengeIsExplainedOnce) {
    auto& challenge = Make<BattlePrepareChallangeCtrl>();
    challenge.modeAvailable = true;
    challenge.ShowDeactiveText();
    EXPECT_EQ(SettingsStore::GetInt("new_chlg_deactive", 0), 0);
    // Hidden by hand, so that finding it active in the first round proves that the buttons brought
    // it.
    Part("HintP2Obj").SetActive(false);
    // Both rounds press the same buttons, but only the first may show the panel and its second
    // part.
    for (const bool isFirst : {true, false}) {
        challenge.CheckShowHint();
        EXPECT_EQ(Part("HintPanel").IsActiveSelf(), isFirst);
        Press("ShowHintBtn");
        Press("HintOkBtn");
        EXPECT_FALSE(Part("HintPanel").IsActiveSelf());
        EXPECT_EQ(Part("HintP2Obj").IsActiveSelf(), isFirst);
        Press("closeHintBtn");
    }
    // The same call left the setting at 0 before the hint was gone through; now it stores 1.
    challenge.ShowDeactiveText();
    EXPECT_EQ(SettingsStore::GetInt("new_chlg_deactive", 0), 1);

    Make<ChallengeModeCashChangeCtrl>().Show(1000, 2500);
    EXPECT_THAT(TextOf("lbCaption"), testing::EndsWith("from 1,000 to 2,500."));
    Press("backBtn");
    EXPECT_FALSE(object->IsActiveSelf());
}

TEST_F(LoadoutWidgets, AWarningLeadsIntoTheBattleOrTheShop) {
    // Counts the events that start a battle. It lives on the stack, so its handler has to be
    // removed before the test ends.
    struct Listener : engine::Component {
        void Hear(const BattlePreparationUIActionEvent&) { ++starts; }
        int starts = 0;
    } listener;
    GameDirector::Events().AddEventHandler<&Listener::Hear>(&listener);
    auto& warning = Make<EnterBattleWarningCtrl>();
    // The buttons mean different things in the two warnings: "noBtn" starts the battle after the
    // download warning, while "yesBtn" does so after the other one. The last row starts nothing,
    // and the shop is looked for after it.
    for (const auto& [isDownload, button, starts] : {std::tuple(true, "yesBtn", 0),
                                                     {true, "noBtn", 1},
                                                     {false, "backBtn", 0},
                                                     {false, "yesBtn", 1},
                                                     {false, "noBtn", 0}}) {
        isDownload ? warning.ShowWarningDownload() : warning.Show(10);
        Press(button);
        // The exchange also sets the count back to 0, so each row sees only its own starts.
        EXPECT_EQ(std::exchange(listener.starts, 0), starts) << isDownload << button;
        EXPECT_FALSE(object->IsActiveSelf());
    }
    GameDirector::Events().RemoveEventHandler<&Listener::Hear>(&listener);
    game.Run(1);
    EXPECT_TRUE(game.IsOpen<Screen_WeaponShopView>());
}

TEST_F(LoadoutWidgets, TheBarKeepsItsFirstTotalAndTheGaugePulsesWhenFull) {
    auto& bar = Make<DMiniLoadingCtrl>();
    // The second total is ignored: 50 of 200 gives 0.25, where 50 of 50 would fill the bar.
    bar.SetValueTotal(200), bar.SetValueTotal(50), bar.SetRunningValue(50), bar.RequestShowLoading();
    game.Frame();
    EXPECT_FLOAT_EQ(Part("foreground").Get<engine::Image>()->Amount(), 0.25f);

    auto& gauge = Make<OverheatCtrl>();
    for (const float heat : {0.5f, 1.0f}) {
        gauge.Init("Heat", {heat, 0, 0}, 0.5f);
        // This second Init, with nothing but zeros, must not replace the name or the amount of the
        // first.
        gauge.Init("Cold", {0, 0}, 0);
        game.Run(12);  // into the pulse's second round
        EXPECT_EQ(TextOf("_statName"), "Heat");
        EXPECT_FLOAT_EQ(Part("_base").Get<engine::Image>()->Amount(), heat);
        EXPECT_EQ(Part("_maxFx").IsActiveSelf(), heat == 1);
    }
    // The rest goes down in whole seconds: after 2.5 seconds two are gone from 5, which leaves
    // exactly 3.
    gauge._timeRemainCoolDown = 5;
    game.Run(2.5f);
    EXPECT_EQ(gauge._timeRemainCoolDown, 3);
}

}  // namespace
}  // namespace Orvale::test
