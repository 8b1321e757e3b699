// The back key closes what was opened last, and nothing beneath it.
#include <gtest/gtest.h>

#include <set>

#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "tests/support/real_game.h"
#include "ui/base_view.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/view.h"

namespace Orvale::test {
namespace {

using engine::Button, engine::Ref;

// Null when nothing lies on the topmost layer, or when what lies there is no BaseView.
Ref<BaseView> NewestPopup() {
    return PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost).As<BaseView>();
}

// Tells the buttons that the test must not press, by words in their path. Case doesn't matter, and
// since the whole path is searched, a word in the name of a parent counts too.
bool IsForgood(const std::string& name) {
    return std::ranges::any_of(
        std::array{"delete", "signout", "download", "accept", "start"},
        [&](const char* word) { return engine::ToLower(name).find(word) != std::string::npos; });
}

}  // namespace

class BackKey : public testing::TestWithParam<const engine::TypeInfo*> {};

// Each button of a screen, in turn; those in a list once.
TEST_P(BackKey, ClosesEachPopupAndLeavesTheScreenBeneath) {
    RealGame game("modes", R"({"payMoney": "90000", "gameMoney": "9000000"})");
    const engine::TypeInfo& screen = *GetParam();
    std::set<std::string> pressed;
    // Brings the game back to the screen from wherever a button has led: back up to nine times
    // until the map shows, then the screen is opened anew and given time to appear.
    const auto arrive = [&] {
        for (int step = 0; step < 9 && !GuiManager::instance()->CheckOnWorldMap(); ++step)
            game.Play("back\nwait 1 seconds");
        game.GoToMap();
        GUIManager::instance()->ShowView(screen);
        game.Run(1.2f);
    };
    // Finds the next button not pressed yet, or null when none is left, which ends the loop below.
    // The type name loses its last four letters, so Screen_ShopBankView looks for Screen_ShopBank
    // in the path. The insert has to stay last in the condition: it marks the name as pressed,
    // which may happen only once all else fits.
    const auto next = [&] {
        for (const Ref<Button>& button : engine::FindAll<Button>()) {
            const std::string path = button->Object().Path();
            if (path.find(screen.name.substr(0, screen.name.size() - 4)) != path.npos &&
                button->IsInteractable() && !IsForgood(path) &&
                pressed.insert(button->Object().Name()).second)
                return button;
        }
        return Ref<Button>();
    };
    game.GoToMap();
    // Set before the first click, so that a purchase begun by one of the buttons ends as
    // cancelled.
    game.Play("set Store.outcome Cancelled");
    arrive();
    int popups = 0;
    while (const Ref<Button> button = next()) {
        // Copied before the click, which may take the button away together with its screen.
        const std::string name = button->Object().Name();
        button->Click();
        game.Run(0.8f);
        // A popup that has a warning for the back key is left out, since back doesn't simply close
        // it. It is cleared away by arrive further down.
        if (const auto popup = NewestPopup();
            popup && !(popup->DView() && !popup->DView()->GetBackWarning().empty())) {
            const std::string what(popup->DynamicType().name);
            ++popups;
            game.Play("back\nwait 1 seconds");
            EXPECT_FALSE(NewestPopup()) << what << " of " << name << " stays";
            EXPECT_TRUE(GUIManager::instance()->IsLastestView(screen)) << "with " << what << " of " << name;
        }
        // Whatever else the click has opened or left would hide the screen from the next button,
        // so the way starts over.
        if (NewestPopup() || GuiManager::instance()->IsMessageBoxShowing() ||
            !GUIManager::instance()->IsLastestView(screen))
            arrive();
    }
    // Put into the test's report, where a screen whose buttons opened no popup shows up as 0
    // although the test passes.
    RecordProperty("popups", popups);
}

INSTANTIATE_TEST_SUITE_P(
    Over, BackKey,
    testing::Values(&Screen_SettingOutGameView::DescribedType(), &Screen_ShopBankView::DescribedType(),
                    &Screen_DailyQuestView::DescribedType(), &Screen_CardInfoView::DescribedType(),
                    &Screen_WeaponShopView::DescribedType(), &Screen_TowerInfoView::DescribedType(),
                    &Screen_RaidBossView::DescribedType(), &Screen_QuestPassView::DescribedType()),
    [](const auto& screen) { return std::string(screen.param->name); });

TEST(BackKeyInBattle, OpensAndClosesThePause) {
    RealGame game("mission11");
    game.StartBattle(12);
    // The third press shows that the pause can be opened again after it was closed.
    for (const bool isOpen : {true, false, true}) {
        game.Play("back\nwait 0.8 seconds");
        EXPECT_EQ(static_cast<bool>(Popup_PauseGameView::Live()), isOpen);
    }
}

}  // namespace Orvale::test
