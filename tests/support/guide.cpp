#include "tests/support/guide.h"

#include "engine/data/files.h"
#include "engine/input/screen.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "meta/boosters/supply_box.h"
#include "meta/cards/screens/upgrade_card_view.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"

namespace Orvale::test {

void PlayTutorial(RealGame& game) {
    const std::string tour = *engine::ReadFile("tours/tutorial.txt");
    // A "#" makes comments of the lines that take screenshots.
    game.Play(engine::Replace(tour.substr(0, tour.find("# Battle 3")), "\nshot ", "\n# "));
    game.WaitForBattle();
}

std::string TapWherePointed(RealGame& game) {
    if (GuiManager::instance()->BlockRaycast->IsActive()) return {};  // the game takes no taps now
    if (QuickTutorial::IsGuideShown()) {
        game.Play("wait for imgIcon\ntap btnNextMessage");
        return "guide";
    }
    for (const auto& view : engine::FindAll<QZ2TutorialViewNew>()) {
        if (!view->IsShowing()) continue;
        game.Run(0.6f);  // seconds: the map may still scroll there, and a screen may still grow
        if (!view->IsShowing() || GuiManager::instance()->BlockRaycast->IsActive()) return {};
        const std::string name = view->currentNode->Name();
        const engine::Vec2 at = view->tutorialNodeUI->Colliders->AreaOnScreen().Centre();
        const engine::Vec2 screen = engine::Screen::Size();
        game.Play(engine::Format("tap {0} {1}", at.x / screen.x, at.y / screen.y));
        return name;
    }
    return {};
}

bool ClaimDailyGift(RealGame& game) {
    if (!DailyBonusManager::IsUnlocked() || !DailyBonusManager::instance()->HasBonus()) return false;
    game.Play("wait for btnClaimGift\ntap btnClaimGift\ntap btnGiftOk\nwait 1 seconds");
    return true;
}

std::vector<std::string> FollowGuide(RealGame& game, const std::function<void()>& fight) {
    constexpr int kPatience = 4 * 60;  // frames: a screen that stays open so long without a lesson is closed
    constexpr std::size_t kMostTaps = 100;
    std::vector<std::string> tapped;
    int idle = 0;
    game.Run(0.1f);
    game.RunUntil(
        [&] {
            if (const std::string name = TapWherePointed(game); !name.empty()) {
                tapped.push_back(name);
                if (tapped.size() > kMostTaps) throw engine::Error("the guide goes on pointing at " + name);
                idle = 0;
            }
            // The introduction of the raid starts a battle.
            if (DSystem::instance()->gameCurState == GameState::GAME_STATE_LOADING_SENCE) {
                game.WaitForBattle();
                if (fight)
                    fight();
                else
                    game.Play("wait 1 seconds\ntap pauseBtn\ntap GiveUp\ntap Yes");
                game.GoToMap();
            }
            const bool hasPopup =
                bool(PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost));
            const bool isHome = !hasPopup && GuiManager::instance()->CheckOnWorldMap();
            if (!isHome) ++idle;
            if (!isHome && idle > kPatience) {
                if (GUIManager::BlockBack())  // a box is open, and shows its cards one after the other
                    game.Play("tap 0.5 0.5");
                else if (SupplyBox::IsOpen())
                    SupplyBox::Instance->Hide();
                else if (engine::FindFirst<CardPresentation>())
                    game.Play("tap btnExit");
                else
                    game.Play("back");
                idle = kPatience / 2;  // the next screen is closed sooner
            }
            // A ticket is an introduction that runs or waits. SkipTutorial skips nothing: it asks whether the
            // introductions are switched off.
            return isHome && (QuickTutorial::SkipTutorial() || !QuickTutorial::Instance()->HasTickets());
        },
        "the end of the introductions", 300);
    return tapped;
}

}  // namespace Orvale::test
