// What the keys press outside of a fight.
#include <gmock/gmock.h>

#include "core/is_one_of.h"
#include "debug/look/screen_samples.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/transition_manager.h"
#include "player/player_controller.h"
#include "terms/zombie_model.h"
#include "tests/support/ledger.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/onward_key.h"
#include "ui/screen_wrapper.h"

namespace Orvale::test {
namespace {

// A screen is left out if one of these words stands anywhere in its name.
bool IsForPlayers(const std::string& screen) {
    return std::ranges::none_of(std::array{"Unused", "Console", "Harness", "Gallery", "Debug"},
                                [&](const char* word) { return screen.find(word) != screen.npos; });
}

}  // namespace

// One with no text is as large as the screen, and beside it stands where a click leads.
TEST(OnwardKeys, PressEachButtonThatOnlyLeadsOn) {
    constexpr std::string_view kLeadOn[] = {"OK", "Continue", "Close", "Done", "Resume", "Play"};
    // These hand something out, or stand beside what a key seems to mean.
    constexpr std::string_view kOthers[] = {"btnOk", "TakeReward", "OnClickClose"};
    engine::test::Game game;
    // The labels are compared with English words, so the English texts must be loaded before the
    // templates are read.
    Look::LoadTextsOf("EN");
    for (const std::string& screen : Look::DrawnScreens()) {
        if (!IsForPlayers(screen)) continue;
        for (const auto& button :
             engine::Template::Named(screen)->Content().GetAllBelow<engine::Button>(true)) {
            const std::string text = button->Text(), name = button->Object().Name();
            // A label alone doesn't decide: a button that says "OK" but is named btnOk belongs to
            // the others and must have no key.
            const bool leadsOn = IsOneOf(text, kLeadOn) && !IsOneOf(name, kOthers);
            const bool hasKey = static_cast<bool>(button->Get<OnwardKey>());
            // A button with text must have a key exactly when it leads on. One without text may
            // have a key or not, as its label can't tell.
            EXPECT_TRUE(hasKey == leadsOn || (hasKey && text.empty()))
                << screen << ": " << button->Object().Path() << " says \"" << text << "\"";
        }
    }
}

// A question at the title stays open, as Enter answers none.
TEST(OnwardKeys, LeadFromTheTitleThroughABattleToTheMap) {
    RealGame game("mission11");
    const auto press = [&](const char* key) { game.Play(std::string("key ") + key + "\nwait 0.5 seconds"); };
    const auto pressUntil = [&](const char* key, const std::function<bool()>& isThere, const char* what) {
        // At most 60 presses, each followed by half a second, so a place that never comes fails
        // after about 30 seconds of game time. The place is tested before each press, so no key is
        // pressed once it is reached.
        for (int presses = 0; presses < 60 && !isThere(); ++presses) press(key);
        ASSERT_TRUE(isThere()) << what;
    };
    const auto isAsking = [] { return GuiManager::instance()->IsMessageBoxShowing(); };
    // The title may not exist yet when the wait begins, so it is tested for null on every check.
    const auto& title = TransitionManager::instance();
    game.RunUntil([&] { return title && title->BtnPlay->IsActive(); }, "the title");
    // Escape raises the question and takes it away again. Return in between must leave it open.
    press("Escape");
    press("Return");
    EXPECT_TRUE(isAsking());
    press("Escape");
    EXPECT_FALSE(isAsking());

    const auto isOnMap = [] {
        return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
               GuiManager::instance()->CheckOnWorldMap();
    };
    pressUntil("Space", isOnMap, "the map");
    game.Play("wait 1 seconds\ntap Mission 12\nwait 1 seconds\ntap btnStart");
    pressUntil(
        "Return", [] { return DSystem::instance()->isGameStarted; }, "the battle");
    // Once the battle runs, Return must not pause or end it. Escape pauses, and Space stands for
    // the button that resumes.
    press("Return");
    EXPECT_TRUE(DSystem::instance()->isGameStarted && !DSystem::instance()->isGamePaused);
    press("Escape");
    EXPECT_TRUE(DSystem::instance()->isGamePaused);
    press("Space");
    EXPECT_FALSE(DSystem::instance()->isGamePaused);
    // A hit this large ends the battle by the player's death, which leaves the screens after it
    // for Space to lead through.
    DSystem::instance()->player->BeHit(1e9, ZombieModel::None);
    pressUntil("Space", isOnMap, "the map after the battle");
}

TEST(OnwardKeys, AreLettersForWhoWrites) {
    RealGame game("mission11");
    game.GoToMap();
    game.Play("tap settingBtn\nwait 1 seconds\ntap AccountTab\ntap OnButtonChangeName\nwait 1 seconds");
    DMessageBox::instance()->ShowNotice("Notice", "Under way.");
    game.Run(1);
    // With the text field selected, the first Return belongs to the writing and the notice above
    // stays. The field has then let go, so the second Return closes the notice.
    engine::FindFirst<engine::TextField>()->Select();
    game.Play("key Return\nwait 0.1 seconds");
    EXPECT_TRUE(GuiManager::instance()->IsMessageBoxShowing());
    game.Play("key Return\nwait 1 seconds");
    EXPECT_FALSE(GuiManager::instance()->IsMessageBoxShowing());
}

TEST(OnwardKeys, LeaveWhatHandsSomethingOutToTheMouse) {
    RealGame game("mission11");
    game.GoToMap();
    for (const bool handsOut : {true, false}) {
        // The box hides through its own yesAction, so a box that is gone means the key has pressed
        // the button. With showItem set the key must leave it alone and the box stays.
        DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                       .yesAction = [] { DMessageBox::instance()->Hide(); },
                                       .showItem = handsOut});
        game.Play("wait 1 seconds\nkey Return\nwait 1 seconds");
        EXPECT_EQ(GuiManager::instance()->IsMessageBoxShowing(), handsOut);
    }
}

// Whatever can be opened from the map alone; the random presses of tests/trouble meet the rest.
TEST(Keys, TakeAndGiveNothingOnAnyScreen) {
    // Views whose names contain one of these parts are skipped, because they need more than the
    // map to open.
    constexpr const char* kNeedMore[] = {"ELO_",        "EST_",         "PauseGame",
                                         "UpdatePower", "PurchasePass", "QuestPassRewardInfo"};
    // There is plenty of both currencies, so that a purchase set off by a key would go through and
    // show in the ledger.
    RealGame game("modes", R"({"payMoney": "90000", "gameMoney": "9000000"})");
    game.GoToMap();
    Ledger ledger;
    for (const WrapperKind& kind : WrapperKind::All()) {
        const std::string name(kind.type().name);
        if ((kind.layer() != ViewLayerType::Main && kind.layer() != ViewLayerType::Topmost) ||
            std::ranges::any_of(kNeedMore, [&](const char* part) { return name.find(part) != name.npos; }))
            continue;
        for (const char* key : {"Space", "Return", "Escape"}) {
            // The last key may have left its screen open, or another on top of it, so up to nine
            // steps back clear the way for the next view.
            for (int step = 0; step < 9 && !GuiManager::instance()->CheckOnWorldMap(); ++step)
                game.Play("back\nwait 1 seconds");
            game.GoToMap();
            GUIManager::instance()->ShowView(kind.type());
            game.Run(1.5f);
            // The ledger begins only after the view has had time to open, so that what opening it
            // changes is not blamed on the key.
            ledger.Begin();
            game.Play(std::string("key ") + key + "\nwait 0.1 seconds");
            ledger.ExpectSame(engine::Format("{0} on {1}", key, name));
        }
    }
}

}  // namespace Orvale::test
