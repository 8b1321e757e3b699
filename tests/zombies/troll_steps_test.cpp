#include <algorithm>

#include "engine/animation/clip_player.h"
#include "engine/test/game.h"
#include "unused/zombies/troll_run_step_effect.h"

namespace {

TEST(TrollSteps, AreHeardInTheClip) {
    engine::test::Game game;
    const auto troll = game.Add<engine::ClipPlayer>()->Object().Add<Orvale::TrollRunStepEffect>();
    troll->setEventNow();  // without such a clip nothing happens
    const auto run = engine::Assets::Make<engine::Clip>();
    const auto player = troll->Get<engine::ClipPlayer>();
    player->Add(run, "Run");
    troll->setEventNow();
    troll->setEventNow();
    ASSERT_EQ(run->Events().size(), 2u);
    EXPECT_EQ(run->Events()[0].at, 0.5f);
    player->Play("Run");
    game.Run(0.6f);  // both steps; the sound itself has no file yet
}

}  // namespace
