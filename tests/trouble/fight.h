#pragma once

#include <array>
#include <string>

#include "engine/core/describe.h"
#include "engine/core/random.h"

namespace Orvale::test {

// A fight as chance makes it up, out of what players really have.
struct Fight {
    DESCRIBED_NESTED_ENUM(Mode, int, Campaign = 0, Tower = 1, Hijack = 2, Raid = 3, Outbreak = 4)
    struct Gun {
        std::string name;
        int skin = 0;
    };

    Mode mode = Mode::Campaign;
    int number = 3;  // the mission, floor or level
    std::array<Gun, 2> guns;
    float lead = 1;               // his gun's power, as a multiple of what the battle asks for
    bool areSkillsOften = false;  // and cards
    bool hasKillCams = false;     // at every chance
    bool isHasty = false;         // he lets go of the bow before it is drawn
    float frame = 1 / 60.0f;      // seconds
    bool isJerky = false;         // and no two frames last as long
    float rests = 0;              // so many seconds of six, so that enemies come near and strike
    bool isImmortal = false;      // where he rests, or is far too weak
    float idea = 10;              // after about so many seconds he presses something
    // Seconds into the fight; 0 for never
    float fallsAt = 0, givesUpAt = 0;

    static Fight Draw(engine::RandomSource& chance, bool isInOutbreak);
    std::string Text() const;
};

}  // namespace Orvale::test
