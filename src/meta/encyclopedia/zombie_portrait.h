#pragma once

#include <string>

namespace engine {
class ModelView;
}

namespace Orvale {

struct BattleConfig;
struct ZombieRecord;

// The picture of a row of ConfigZombie, made from what battles send: its template, in the clothes of its
// level and with its gear. A new enemy needs nothing for it; Prefab/Portrait/NAME takes its place where there
// is one.
struct ZombiePortrait {
    // As it comes to a battle, where one is given. False until its bundles have come.
    static bool Show(engine::ModelView& view, const ZombieRecord& zombie,
                     const BattleConfig* battle = nullptr);
    static void Fetch(const ZombieRecord& zombie);          // those of them that are not cached
    static std::string NameOf(const ZombieRecord& zombie);  // text 62000 + 10 x its kind + its level
};

}  // namespace Orvale
