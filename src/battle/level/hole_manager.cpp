#include "battle/level/hole_manager.h"

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(HoleManager)

namespace {

engine::Ref<DHole> RandomHole(const std::vector<engine::Ref<DHole>>& holes) {
    if (holes.empty()) return {};
    return holes[GameHub::instance()->random.Range(0, static_cast<int>(holes.size()))];
}

}  // namespace

void HoleManager::Init() {
    holesDown.clear();
    holesUp.clear();
    for (const auto& hole : Object().GetAllBelow<DHole>()) {
        if (hole->holeType == DHole::HoleType::Up) holesUp.push_back(hole);
        if (hole->holeType == DHole::HoleType::Down) holesDown.push_back(hole);
    }
}

engine::Ref<DHole> HoleManager::getHoleDown() const { return RandomHole(holesDown); }

engine::Ref<DHole> HoleManager::getHoleUp() const { return RandomHole(holesUp); }

}  // namespace Orvale
