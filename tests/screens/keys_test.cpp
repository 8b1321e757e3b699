// What the keys press outside of a fight.
#include <gmock/gmock.h>

#include <iostream>

#include "debug/look/screen_samples.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/ledger.h"
#include "tests/support/real_game.h"
#include "tests/support/todays_part.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/onward_key.h"
#include "ui/screen_wrapper.h"

namespace Orvale::test {
namespace {

using engine::Button, engine::Ref;

constexpr const char* kKeys[] = {"Space", "Return", "Escape"};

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
    Look::LoadTextsOf("EN");
    for (const std::string& screen : Look::DrawnScreens()) {
        if (!IsForPlayers(screen)) continue;
        for (const auto& button : engine::Template::Named(screen)->Content().GetAllBelow<Button>(true)) {
            const std::string text = button->Text(), name = button->Object().Name();
            const bool leadsOn = std::ranges::count(kLeadOn, text) && !std::ranges::count(kOthers, name);
            const bool hasKey = static_cast<bool>(button->Get<OnwardKey>());
            EXPECT_TRUE(hasKey == leadsOn || (hasKey && text.empty()))
                << screen << ": " << button->Object().Path() << " says \"" << text << "\"";
        }
    }
}

class ScreensUnderKeys : public testing::TestWithParam<const engine::TypeInfo*> {};

TEST_P(ScreensUnderKeys, LoseAndClaimNothing) {
    RealGame game("modes", R"({"payMoney": "90000", "gameMoney": "9000000"})");
    game.GoToMap();
    std::string row(GetParam()->name);
    for (const std::string key : kKeys) {
        for (int step = 0; step < 9 && !GuiManager::instance()->CheckOnWorldMap(); ++step)
            game.Play("back\nwait 1 seconds");
        game.GoToMap();
        GUIManager::instance()->ShowView(*GetParam());
        game.Run(1.5f);
        std::string pressed;
        const int token = Button::AnyClicked().Add(
            [&](Button& button) { pressed += " " + button.Object().Name() + "(" + button.Text() + ")"; });
        Ledger ledger;
        ledger.Begin();
        game.Play("key " + key);
        game.Run(0.1f);
        Button::AnyClicked().Remove(token);
        ledger.ExpectSame(row + " under " + key);
        row += " | " + pressed;
    }
    std::cout << "ROW " << row << "\n";
}

std::vector<const engine::TypeInfo*> ScreensOfPlayers() {
    std::vector<const engine::TypeInfo*> types;
    for (const WrapperKind& kind : WrapperKind::All())
        if (kind.layer() == ViewLayerType::Main || kind.layer() == ViewLayerType::Topmost)
            types.push_back(&kind.type());
    std::ranges::sort(types, {}, &engine::TypeInfo::name);
    return types;
}
INSTANTIATE_TEST_SUITE_P(All, ScreensUnderKeys, testing::ValuesIn(ScreensOfPlayers()),
                         [](const auto& screen) { return std::string(screen.param->name); });

}  // namespace Orvale::test
