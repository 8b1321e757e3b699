// Who walks upright stands on his feet: a clip takes the foot that stands back just as fast as the body goes.
#include <algorithm>
#include <array>

#include "engine/animation/clip_player.h"
#include "engine/data/resources.h"
#include "engine/scene/bones.h"
#include "engine/test/game.h"

namespace Orvale::test {
namespace {

using engine::Clip, engine::ClipPlayer, engine::FindBone, engine::Vec3;

constexpr float kUpright = 0.6f;    // metres from the ground to the pelvis
constexpr float kOnGround = 0.02f;  // a foot that is higher slides over nothing

class Walk {
public:
    Walk(engine::test::Game& game, const std::string& path)
        : figure(game.Spawn("Prefab/Street/Skeleton")), clip(engine::Assets::Load<Clip>(path)) {
        figure->Add<ClipPlayer>()->Add(clip);
        figure->Get<ClipPlayer>()->Play(clip->Name());
    }

    bool IsOnFeet() {
        PoseAt(0);
        return clip->Loops() && clip->ForwardSpeed() > 0 &&
               FindBone(*figure, "Pelvis")->Position().y > kUpright;
    }

    // Metres that the lowest corner of both soles slips, for each metre of the way.
    float Slide() {
        constexpr int kSteps = 120;
        float slide = 0;
        std::array<Vec3, 8> last = SolesAt(0);
        for (int step = 1; step <= kSteps; ++step) {
            const std::array<Vec3, 8> now = SolesAt(static_cast<float>(step) / kSteps);
            const auto lowest = std::ranges::min_element(last, {}, &Vec3::y);
            const Vec3 way = now[static_cast<std::size_t>(lowest - last.begin())] - *lowest;
            if (lowest->y < kOnGround) slide += std::hypot(way.x, way.z);
            last = now;
        }
        return slide / clip->Travel(1).z;
    }

private:
    void PoseAt(float progress) {
        figure->Get<ClipPlayer>()->Tracks().front()->time = progress * clip->Length();
        figure->Get<ClipPlayer>()->PoseNow();
    }
    std::array<Vec3, 8> SolesAt(float progress) {
        PoseAt(progress);
        std::array<Vec3, 8> soles;
        auto sole = soles.begin();
        for (const char* foot : {"FootL", "FootR"})
            for (const float side : {-0.07f, 0.07f})
                for (const float end : {-0.11f, 0.22f})
                    *sole++ = FindBone(*figure, foot)->ToWorld({side, -0.09f, end}) + clip->Travel(progress);
        return soles;
    }

    engine::Ref<engine::SceneObject> figure;
    engine::Ref<Clip> clip;
};

}  // namespace

TEST(Walks, TheFootThatStandsStaysWhereItIs) {
    engine::test::Game game;
    int walks = 0;
    for (const char* folder : {"Boss", "Brute", "Ripper", "Singer", "Upright", "Walker"})
        for (const std::string& path : engine::Resources::TextsBelow(std::string("Animation/") + folder)) {
            if (engine::Resources::Text(path)->find("\"travel\"") == std::string::npos) continue;
            Walk walk(game, path);
            if (!walk.IsOnFeet()) continue;
            ++walks;
            EXPECT_LT(walk.Slide(), 0.3f) << path << ": see tools/make_steps.py";
        }
    EXPECT_GE(walks, 14);
}

}  // namespace Orvale::test
