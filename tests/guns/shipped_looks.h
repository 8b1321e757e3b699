#pragma once

#include <ostream>
#include <string>
#include <vector>

#include "engine/data/files.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale::test {

struct GunLook {
    std::string gun;
    int skin = 0;
    std::string Name() const { return engine::Format("{0}_{1}", gun, skin); }
};

inline void PrintTo(const GunLook& look, std::ostream* out) { *out << look.Name(); }

// Every row of the skin table, the guns' own looks included.
inline std::vector<GunLook> ShippedLooks() {
    std::vector<GunLook> looks;
    const std::string table = engine::ReadFile("assets/Config/AllItem/ConfigWeaponSkin.txt").value_or("");
    for (const std::string& line : engine::Split(table, "\n", engine::EmptyParts::Drop))
        if (const auto cells = engine::Split(line, "\t"); engine::ParseInt(cells[1]))
            looks.push_back({cells[0], std::stoi(cells[1])});
    return looks;
}

inline std::vector<std::string> ShippedGuns() {
    std::vector<std::string> guns;
    for (const GunLook& look : ShippedLooks())
        if (look.skin == 0) guns.push_back(look.gun);
    return guns;
}

}  // namespace Orvale::test
