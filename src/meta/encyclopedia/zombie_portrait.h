#pragma once

#include <string>

namespace engine {
class ModelView;
}

namespace Orvale {

struct BattleConfig;
struct ZombieRecord;

// Shows an enemy of the table ConfigZombie on a screen. It uses the same template, clothes and gear as a
// battle, so a new enemy needs no picture. If there is a template Prefab/Portrait/NAME, it is shown instead.
struct ZombiePortrait {
    // Returns false as long as the enemy's bundles are not downloaded; the caller then tries again later.
    // With `battle`, a many-eyed Ripper has only the eyes that he has in this battle.
    static bool Show(engine::ModelView& view, const ZombieRecord& zombie,
                     const BattleConfig* battle = nullptr);
    static void Fetch(const ZombieRecord& zombie);  // downloads the bundles that Show needs
    static std::string NameOf(const ZombieRecord& zombie);
};

}  // namespace Orvale
