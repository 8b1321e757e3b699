// As tests/guns/shown_numbers_test.cpp, for what a skin's skill, a drone and the double do beside the gun.
#include <gtest/gtest.h>

#include <iostream>

#include "battle/gameplay.h"
#include "debug/cheats/fast_play.h"
#include "engine/text/format.h"
#include "skills/companions/hologram_skill.h"
#include "tests/support/shown_numbers.h"

namespace {

using namespace Orvale;

// Skin 0 makes the test call the double; the other skins are tried without that call.
struct Helper {
    const char* gun;
    int skin;
    int drone = 0;
};
void PrintTo(const Helper& helper, std::ostream* out) { *out << helper.gun << "_" << helper.skin; }

class SkillNumbers : public testing::TestWithParam<Helper> {};

TEST_P(SkillNumbers, ShowWhatIsLost) {
    const auto& [gun, skin, drone] = GetParam();
    test::NumberTrial game({1, 323}, gun, [&] {
        FastPlay::SetIsCheatSkill(true);
        test::GunBattle::Equip(0, gun, skin);
        test::GunBattle::Equip(1, "M1911", 22);  // who has it sends his double
        DSystem::instance()->userData->equippedDrone = drone;
    });
    for (const int row : {1, 323}) {
        // Called anew for each row, so that he is there for both enemies.
        if (skin == 0) engine::FindAll<HologramSkill>().at(0)->Activate();
        const auto sums = game.ShootAt(row, ZombiePart::BodyUpper, 9, 6);
        // Flushed with endl, so the figures are out even if something later ends the run.
        std::cout << gun << "_" << skin << " " << row << " " << sums.shown << "/" << sums.lost << std::endl;
        // What the numbers on the screen add up to is compared with the health lost; Agree decides
        // how close is enough.
        EXPECT_TRUE(sums.Agree()) << sums.shown << " for " << sums.lost;
    }
}

INSTANTIATE_TEST_SUITE_P(Some, SkillNumbers,
                         testing::Values(Helper{"AK47", 0}, Helper{"AK47", 0, 1}, Helper{"AK47", 41},
                                         Helper{"Magnum", 12}, Helper{"MP5", 41}, Helper{"XM1014", 11},
                                         Helper{"XM1014", 12}, Helper{"M3S90", 42}, Helper{"P90", 80},
                                         Helper{"M249", 40}, Helper{"M4A1", 41}, Helper{"MGL", 22},
                                         Helper{"MGL", 11}, Helper{"MP5", 11}),
                         [](const auto& info) {
                             // The drone belongs to the name: AK47 with skin 0 comes twice, and
                             // only AK47_0_0 and AK47_0_1 tell the two apart. The test library
                             // refuses equal names.
                             const Helper& helper = info.param;
                             return engine::Format("{0}_{1}_{2}", helper.gun, helper.skin, helper.drone);
                         });

}  // namespace
