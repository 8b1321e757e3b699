// What plays with an animator, and is on no enemy's template.
#include "engine/animation/animator.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "zombies/behaviours/animation_event_handler.h"

namespace {

using engine::Vec3;

TEST(AnimationEventHandler, TellsOfItsMomentOnceAVisit) {
    const engine::TemporaryFolder folder;
    engine::test::Game game;
    engine::WriteFile(folder.Path() + "/Test/Wave.json", R"({"length": 1, "loop": true})");
    engine::WriteFile(folder.Path() + "/Test/Figure.json", R"({"layers": {"Body": {"states": {
        "Idle": {},
        "Wave": {"clip": "Wave", "behaviours": {"AnimationEventHandler": {"normalizedTriggerTime": 0.5}}}}}}})");
    engine::Resources::SetRoot(folder.Path());
    const auto animator =
        game.FromJson(R"({"Animator": {"controller": "Test/Figure"}})")->Get<engine::Animator>();
    const auto relay = animator->Behaviour<Orvale::AnimationEventHandler>();
    std::string told;
    relay->Entered.Add([&] { told += '('; });
    relay->Triggered.Add([&] { told += '!'; });
    relay->Exit.Add([&] { told += ')'; });

    for (const float seconds : {3.0f, 0.3f, 0.7f}) {
        animator->Play("Wave");
        game.Run(seconds);
        animator->Play("Idle");
        game.Run(0.1f);
    }
    EXPECT_EQ(told, "(!)()(!)");
    engine::Resources::SetRoot("assets");
}

TEST(LegRotationDelay, LegsTrailAgainstTheFlight) {
    for (const float climb : {-5.0f, 5.0f}) {
        engine::test::Game game;
        const auto bird =
            game.FromJson(R"({"LegRotationDelay": {"leftLegDown": "Left"}, "children": [{"name": "Left"}]})");
        const auto leg = bird->Find("Left");
        for (int frame = 0; frame < 120; ++frame) {
            leg->SetLocalTurn({});  // as a clip would
            bird->SetPosition(bird->Position() + Vec3::Up() * (climb / 60));
            game.Frame();
        }
        const float angle = -2 * climb;
        EXPECT_LT(Angle(leg->LocalTurn(), engine::Rotation::Euler(0, 0.8f * angle, angle)), 0.5f);
    }
}

}  // namespace
