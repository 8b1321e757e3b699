#pragma once

#include "engine/test/game.h"
#include "game/d_system.h"
#include "ui/framework/view_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"

namespace Orvale::test {

// The managers of the screens, without the game's start and its overlays.
struct Screens : testing::Test {
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    engine::Ref<PimLibs::UI::ViewManager> views = game.Add<PimLibs::UI::ViewManager>();
    engine::Ref<GUIManager> gui = game.Spawn<GUIManager>("Prefab/System/GameDirector");

    Screens() {
        game.Spawn("Prefab/System/GuiManager");
        game.Run(0.1f);
    }
};

}  // namespace Orvale::test
