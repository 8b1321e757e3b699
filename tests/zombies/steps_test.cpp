// Who walks upright stands on his feet: they go back just as fast as his body goes on.
#include <algorithm>
#include <array>

#include "engine/animation/clip_player.h"
#include "engine/data/resources.h"
#include "engine/scene/bones.h"
#include "tests/support/arena.h"

namespace Orvale::test {
namespace {

using engine::Clip, engine::ClipPlayer, engine::FindBone, engine::SceneObject, engine::Vec3;

// How far the lowest corner of both soles slips over the ground.
class Soles {
public:
    // `gone`: how far he would be, where he walks on the spot.
    void Look(SceneObject& figure, Vec3 gone = {}) {
        constexpr float kOnGround = 0.02f;  // a foot that is higher slides over nothing
        const Corners last = std::exchange(corners, CornersOf(figure, gone));
        const auto lowest = std::ranges::min_element(last, {}, &Vec3::y);
        const Vec3 way = corners[static_cast<std::size_t>(lowest - last.begin())] - *lowest;
        if (isBegun && lowest->y < figure.Position().y + kOnGround) slide += way.Flat().Length();
        isBegun = true;
    }

    float slide = 0;

private:
    using Corners = std::array<Vec3, 8>;

    static Corners CornersOf(SceneObject& figure, Vec3 gone) {
        Corners all;
        auto corner = all.begin();
        for (const char* foot : {"FootL", "FootR"})
            for (const float side : {-0.07f, 0.07f})
                for (const float end : {-0.11f, 0.22f})
                    *corner++ = FindBone(figure, foot)->ToWorld({side, -0.09f, end}) + gone;
        return all;
    }

    Corners corners;
    bool isBegun = false;
};

class Walks : public testing::TestWithParam<int> {};

TEST_F(Walks, TheFootThatStandsStaysWhereItIs) {
    constexpr int kSteps = 120;
    engine::test::Game game;
    int walks = 0;
    for (const char* folder : {"Boss", "Brute", "Ripper", "Singer", "Upright", "Walker"})
        for (const std::string& path : engine::Resources::TextsBelow(std::string("Animation/") + folder)) {
            if (engine::Resources::Text(path)->find("\"travel\"") == std::string::npos) continue;
            const auto clip = engine::Assets::Load<Clip>(path);
            const auto figure = game.Spawn("Prefab/Street/Skeleton");
            const auto player = figure->Add<ClipPlayer>();
            ClipPlayer::Track& track = player->Add(clip);
            player->Play(track.name);
            Soles soles;
            for (int step = 0; step <= kSteps; ++step) {
                const float progress = static_cast<float>(step) / kSteps;
                track.time = progress * clip->Length();
                player->PoseNow();
                soles.Look(*figure, clip->Travel(progress));
            }
            const bool crawls = FindBone(*figure, "Pelvis")->Position().y < 0.6f;
            if (!clip->Loops() || crawls) continue;
            ++walks;
            EXPECT_LT(soles.slide / clip->Travel(1).z, 0.3f) << path << ": see tools/make_steps.py";
        }
    EXPECT_GE(walks, 14);
}

// In a battle, also of those whom a skill slows or spurs on.
TEST_P(Walks, KeepPaceWithTheBody) {
    const int row = GetParam();
    Arena game({row});
    for (const float pace : {1.0f, 0.5f, 1.5f}) {
        const auto enemy = game.Enter(row, 16);
        game.Run(1);
        enemy->SetAnimationSpeed(pace);
        game.Run(1);
        Soles soles;
        const Vec3 from = enemy->Position();
        const auto hasGone = [&] {
            soles.Look(enemy->Object());
            return Distance(from, enemy->Position()) > 3;
        };
        game.RunUntil(hasGone, "three metres", 10);
        EXPECT_LT(soles.slide / 3, pace < 1 ? 0.45f : 0.35f) << "at the pace " << pace;
        enemy->DeadImmediately();
        game.WaitUntilGone(*enemy);
    }
}

constexpr int kRunner = 1, kSecretary = 5, kWorker = 4, kPolice = 9, kNurse = 176, kEliteSpitter = 224;
INSTANTIATE_TEST_SUITE_P(Rows, Walks,
                         testing::Values(kRunner, kSecretary, kWorker, kPolice, kNurse, kEliteSpitter),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Orvale::test
