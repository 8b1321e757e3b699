// What tells a player where to shoot, or what comes, is seen most plainly while he looks at it.
// ORVALE_SIGHT_PICTURES=FOLDER keeps pictures of what he saw.
#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>
#include <map>

#include "debug/cheats/cheat_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/render/particle_system.h"
#include "engine/render/sprite.h"
#include "engine/text/format.h"
#include "tests/support/gun_battle.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/body/zombie_weakness_indicator.h"

namespace {

using namespace Orvale;
using engine::Pixels, engine::Vec2, engine::Vec3;

constexpr Vec2 kSignScreen{1280, 720};

// Gives the name under which a drawable is tallied, or an empty string when it is no sign. A
// particle system counts only while it has played something and particles of it are alive, and it
// is told by how its path ends. One that matches no ending returns here and doesn't come to the
// tests below. A sprite is told by the component above it, anything else by its object's name.
std::string SignOf(const engine::Drawable& drawable) {
    const auto particles = dynamic_cast<const engine::ParticleSystem*>(&drawable);
    if (particles) {
        if (!particles->Played() || particles->LivingCount() == 0) return "";
        const std::string path(particles->Played()->Path());
        for (const char* name : {"Weakpoint/Glow", "Weakpoint/Open", "EyeCharge", "AroundEye", "EyeOpens", "Gathering"})
            if (path.ends_with(name)) return name;
        return "";
    }
    if (dynamic_cast<const engine::Sprite*>(&drawable)) {
        if (drawable.Object().GetAbove<WeakpointUI>()) return "Cracks";
        if (drawable.Object().GetAbove<ZombieWeaknessIndicator>()) return "Surgeon";
    }
    if (drawable.Object().Name() == "DrillGlow") return "SightLine";
    return "";
}

// 1 for a sign that hangs on no OBThrowByZombie, 0 for one that does, so a thrown thing is looked
// at only when there is nothing better.
int Rank(const engine::Drawable& sign) { return !sign.Object().GetAbove<OBThrowByZombie>(); }

// Pixels are summed over all looks, also those that don't count as seen, so the printed average
// includes the poor ones.
struct SignTally {
    int looks = 0, seen = 0;
    double pixels = 0;
};

class SignsInSight : public testing::TestWithParam<int> {};

// Plays one mission, keeps the aim on a sign, and measures how many pixels change when that sign
// is hidden. The result is the printed tally; the numbers themselves are not held to a limit.
TEST_P(SignsInSight, StayWhereHeLooks) {
    test::GunBattle game{"mission11"};
    game.Equip(0, "AK47");
    // Set to anything, even to nothing, this turns the shooting on, for only the pointer is
    // tested.
    const bool shoots = std::getenv("SIGN_SHOOT");
    if (shoots) game.PlayAsPerson("AK47");
    game.StartBattle(GetParam());
    CheatManager::instance()->SetIsImmortal(true);
    engine::Screen::SetSize(kSignScreen);
    const char* const folder = std::getenv("ORVALE_SIGHT_PICTURES");
    const char* const most = std::getenv("SIGN_SECONDS");
    const float seconds = most ? std::stof(most) : 90;
    std::map<std::string, SignTally> tally;
    std::vector<Pixels> pictures;
    std::map<std::string, int> kept;

    const auto boss = [] { return DSystem::instance()->boss(); };
    game.Run(2);
    float time = 0, aimed = 0;
    // Only compared with, not read through, since the drawable may be gone a frame later.
    engine::Drawable* last = nullptr;
    for (int frame = 0; time < seconds; ++frame, time += 1 / 30.0f) {
        if (const auto b = boss(); b && b->isStartedAction && !b->isDead()) {
            // Takes the boss through three stages. With 90 seconds he has full health up to 30, 55
            // % up to 60 and 20 % after that. It is set anew each frame, so damage doesn't add up
            // and carry him out of his stage.
            const double health = time < seconds / 3 ? 1.0 : time < seconds * 2 / 3 ? 0.55 : 0.2;
            b->SetCurTotalHP(b->totalHP * health);
            // Others would stand in the way and bring signs of their own. Those of the boss's own
            // type are left alive.
            for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                if (!enemy->IsBoss() && !enemy->isDead() && enemy->zombieConfig->zombieType != b->zombieConfig->zombieType) enemy->DeadImmediately();
        }
        engine::Drawable* found = nullptr;
        // The higher rank wins. Among equals the one from the last frame is kept, so the aim
        // doesn't jump between them; without it the first in the list stays.
        for (engine::Drawable* drawable : engine::Drawable::All())
            if (!SignOf(*drawable).empty() && (!found || Rank(*drawable) > Rank(*found) || (drawable == last && Rank(*drawable) == Rank(*found)))) found = drawable;
        // Time spent on the same sign without a break. A change of sign starts it again at 0.
        aimed = found && found == last ? aimed + 1 / 30.0f : 0;
        last = found;
        if (found) game.AimAt(found->Position());
        else if (const auto b = boss(); b && shoots && b->bodyPart) game.AimAt(b->bodyPart->Position());
        // Held for 50 frames of 60 and let go for 10, which is a third of a second in every two.
        if (shoots) game.PullTrigger(frame % 60 < 50);
        engine::FrameLoop::Step(1 / 30.0f);
        // A look is taken on each tenth frame, so at most three in a second, and only once the aim
        // has rested on the sign for about 0.2 seconds.
        if (!found || aimed < 0.2f || frame % 10) continue;
        // All signs near the aimed one are measured in the same look, grouped by name. The alpha
        // is kept beside each part to be put back.
        std::map<std::string, std::vector<std::pair<engine::Drawable*, float>>> signs;
        for (engine::Drawable* drawable : engine::Drawable::All())
            if (const std::string name = SignOf(*drawable); !name.empty() &&
                Distance(drawable->Position(), found->Position()) < 0.8f)
                signs[name].emplace_back(drawable, drawable->keyedColour.a);
        // No frame is stepped between this picture and the ones below, so they differ only by what
        // is hidden.
        const Pixels with = engine::Display::TakeScreenshot();
        for (const auto& [name, parts] : signs) {
            // All parts of one name are hidden together, or the ones left over would cover up the
            // change.
            for (const auto& [d, a] : parts) d->keyedColour.a = 0;
            const Pixels without = engine::Display::TakeScreenshot();
            for (const auto& [d, a] : parts) d->keyedColour.a = a;
            int shown = 0;
            for (std::size_t i = 0; i < with.data.size(); ++i) {
                int change = 0;
                // Compares three channels of 8 bits and takes the largest difference; the top 8
                // bits are left out. 0x102030 against 0x100030 differs by 32, which is over 25, so
                // that pixel counts.
                for (const int shift : {0, 8, 16})
                    change = std::max(change, std::abs(static_cast<int>(with.data[i] >> shift & 255) - static_cast<int>(without.data[i] >> shift & 255)));
                shown += change > 25;
            }
            SignTally& own = tally[name];
            ++own.looks, own.seen += shown > 60, own.pixels += shown;
        }
        const std::string main = SignOf(*found);
        // Keeps the first, seventh, thirteenth look and so on for each name.
        if (folder && kept[main]++ % 6 == 0) pictures.push_back(with);
    }
    // An entry exists only after a look, so there is no division by 0. The share is a whole
    // number: 2 of 3 prints as 66.
    for (const auto& [name, own] : tally)
        std::cout << engine::Format("SIGN {0} {1}: seen in {2} % of {3}, {4} pixels\n", GetParam(), name,
                                    100 * own.seen / own.looks, own.looks, static_cast<int>(own.pixels / own.looks));
    if (!folder || pictures.empty()) return;
    constexpr int kTile = 300, kMost = 6;
    const int count = std::min<int>(kMost, static_cast<int>(pictures.size()));
    Pixels sheet{kTile * kMost, kTile, std::vector<std::uint32_t>(kTile * kMost * kTile)};
    for (int i = 0; i < count; ++i) {
        // Spreads the choice over the whole battle. Of 20 pictures the six tiles show 0, 3, 6, 10,
        // 13 and 16.
        const Pixels& one = pictures[pictures.size() * static_cast<std::size_t>(i) / static_cast<std::size_t>(count)];
        // Cuts out the middle, where he aimed. From 1280 by 720 that is 300 by 300 starting at
        // 490, 210.
        for (int y = 0; y < kTile; ++y)
            for (int x = 0; x < kTile; ++x)
                sheet.data[static_cast<std::size_t>(y * sheet.width + i * kTile + x)] =
                    one.data[static_cast<std::size_t>((one.height / 2 - kTile / 2 + y) * one.width + one.width / 2 - kTile / 2 + x)];
    }
    engine::WritePng(engine::Format("{0}/{1}.png", folder, GetParam()), sheet);
}

INSTANTIATE_TEST_SUITE_P(, SignsInSight,
                         testing::Values(15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 78, 80, 37, 58));

}  // namespace
