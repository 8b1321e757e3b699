// Who has fallen lies still: he doesn't sit up again before the clip of his fall ends.
#include <gtest/gtest.h>

#include "engine/animation/clip.h"
#include "engine/animation/clip_player.h"
#include "engine/scene/bones.h"
#include "engine/test/game.h"

namespace Orvale::test {
namespace {

TEST(Falls, NobodyLiftsHisHeadAgain) {
    constexpr float kLies = 0.5f, kBounces = 0.2f;  // metres
    engine::test::Game game;
    for (const std::string name :
         {"Walker/KnockedBack", "Classic/FallForward", "Classic/CrawlDie", "Boss/Topple", "Result/FallOver",
          "Result/FallOnSide", "Result/FallOnBack", "Result/FallBack"}) {
        const auto figure = game.Spawn("Prefab/Street/Skeleton");
        const auto clip = engine::Assets::Load<engine::Clip>("Animation/" + name);
        const auto player = figure->GetOrAdd<engine::ClipPlayer>();
        engine::ClipPlayer::Track& track = player->Add(clip);
        player->Play(track.name);
        float lowest = kLies;
        // Sets the time by hand and poses at once, so the clip is sampled at 50 moments a second
        // without running any frames.
        for (track.time = 0; track.time < clip->Length(); track.time += 0.02f) {
            player->PoseNow();
            const float head = engine::FindBone(*figure, "Head")->Position().y;
            lowest = std::min(lowest, head);
            // Nothing is checked until the head first drops below 0.5, as lowest starts there. If
            // it has been down to 0.1, it must stay below 0.3 from then on, which allows a bounce
            // but no sitting up. A new lowest point passes by itself, as lowest already includes
            // it.
            if (lowest < kLies) EXPECT_LT(head, lowest + kBounces) << name << " at " << track.time;
        }
        figure->DestroyNow();
    }
}

}  // namespace
}  // namespace Orvale::test
