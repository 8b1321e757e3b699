// What a player must see, measured on pictures: the enemy before his background, and the head that he shoots
// at.
#include <algorithm>
#include <cstdlib>

#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "tests/places/place_battle.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Camera, engine::Vec3;

// The size is fixed because the tests compare counts of pixels, which grow with the picture.
constexpr engine::Vec2 kScreen{640, 360};

// Takes one byte out of a pixel: 0x00C08040 with a shift of 8 gives 0x80, or 128.
int Part(std::uint32_t pixel, int shift) { return static_cast<int>(pixel >> shift & 255); }

// Calls `look` with the places in the picture of all pixels around a point of the world.
void Around(Vec3 point, float metres, const auto& look) {
    // Screen heights grow upwards while the picture's rows grow downwards, so y is flipped below:
    // a height of 300 is row 60.
    const Vec3 centre = Camera::Main()->ToScreen(point);
    const Vec3 edge = Camera::Main()->ToScreen(point + Vec3::Up() * metres);
    // The radius in pixels comes from projecting a second point `metres` higher, so it shrinks
    // with distance. It is at least 1, and the loops are cut off at the picture's edges.
    const int radius = std::max(1, static_cast<int>(edge.y - centre.y));
    const int x = static_cast<int>(centre.x), y = static_cast<int>(kScreen.y - centre.y);
    for (int row = std::max(0, y - radius); row < std::min(static_cast<int>(kScreen.y), y + radius); ++row)
        for (int column = std::max(0, x - radius); column < std::min(static_cast<int>(kScreen.x), x + radius);
             ++column)
            look(static_cast<std::size_t>(row) * static_cast<std::size_t>(kScreen.x) +
                 static_cast<std::size_t>(column));
}

class Sight : public testing::TestWithParam<Place> {
protected:
    Sight() {
        game.Send(1, 0);
        game.Begin();
        engine::Screen::SetSize(kScreen);
        enemy = game.FirstEnemy();
        game.Run(0.5f);
    }

    // Flattening the view's direction keeps the distance the same when the player looks up or
    // down. His position is at eye level, so the standing height is taken off to put the enemy's
    // feet on the ground.
    void Stand(float metres) {
        const Vec3 ahead = game.Player().Object().Forward().Flat().Normalized() * metres;
        game.Hold(*enemy,
                  game.Player().Position() - Vec3::Up() * PlayerController::PlayerStandHeight + ahead);
        game.Run(0.2f);
    }

    // Pixels of the head that have the green of its skin.
    int SeenOfHead() const {
        const engine::Pixels picture = engine::Display::TakeScreenshot();
        int seen = 0;
        Around(enemy->HeadPosition(), 0.16f, [&](std::size_t i) {
            const std::uint32_t pixel = picture.data[i];
            // Adds 1 if green outweighs both other bytes. With 100, 120 and 90 from the lowest
            // byte up, 120 * 9 / 8 = 135 beats 100, and 120 beats 90 * 5 / 4 = 112, so the pixel
            // counts.
            seen += Part(pixel, 8) * 9 / 8 > Part(pixel, 0) && Part(pixel, 8) > Part(pixel, 16) * 5 / 4;
        });
        return seen;
    }

    PlaceBattle game{GetParam()};
    engine::Ref<ZombieBase> enemy;
};

TEST_P(Sight, AnEnemyAtTwentyMetresStandsOutFromWhatIsBehindHim) {
    Stand(20);
    const engine::Pixels with = engine::Display::TakeScreenshot();
    enemy->Object().SetActive(false);
    const engine::Pixels without = engine::Display::TakeScreenshot();
    int changed = 0, difference = 0;
    Around(enemy->Position() + Vec3::Up(), 1, [&](std::size_t i) {
        // A pixel's difference is that of its most changed colour. Changes of 3 or less are
        // ignored, so slight flicker of the scene is not taken for the enemy.
        int most = 0;
        for (const int shift : {0, 8, 16})
            most = std::max(most, std::abs(Part(with.data[i], shift) - Part(without.data[i], shift)));
        if (most > 3) ++changed, difference += most;
    });
    RecordProperty("pixels", changed);
    RecordProperty("difference", changed ? difference / changed : 0);
    EXPECT_GT(changed, 100);
    // The mean difference must exceed 50: 200 changed pixels need a sum above 10000. Multiplying
    // instead of dividing keeps the check valid when nothing changed.
    EXPECT_GT(difference, 50 * changed) << difference / std::max(changed, 1);
}

TEST_P(Sight, TheHeadIsSeenWhileAGunFiresAtIt) {
    // Enough health to outlive the burst, since the head has to be there in all pictures.
    enemy->SetCurTotalHP(1e9);
    Stand(8);
    game.AimAt(enemy->HeadPosition());
    game.Frame();
    const int whole = SeenOfHead();
    // The count without fire is the measure for the rest, so too small a head ends the test here.
    ASSERT_GT(whole, 20);
    game.PullTrigger(true);
    int seen = 0;
    constexpr int kPictures = 12;
    for (int i = 0; i < kPictures; ++i) {
        game.Run(0.05f);
        seen += SeenOfHead();
    }
    game.PullTrigger(false);
    // On average two fifths of the head must stay visible: with 50 pixels before the burst, the
    // twelve pictures together need more than 240.
    EXPECT_GT(seen, whole * kPictures * 2 / 5) << whole;  // wounds are red
}

INSTANTIATE_TEST_SUITE_P(All, Sight, testing::Values(kCity, kJungle, kManor, kHarbour, kRailRoad));

}  // namespace
