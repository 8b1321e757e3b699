#include "liveops/gacha_box/elo_gacha_box_controller.h"

#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<bool> isCheatRate;
engine::PerRun<std::array<float, 5>> cheatRates;
}  // namespace

bool& ELOGachaBoxController::IsCheatRate() { return *isCheatRate; }
std::array<float, 5>& ELOGachaBoxController::CheatRateGachaBox() { return *cheatRates; }

}  // namespace Orvale
