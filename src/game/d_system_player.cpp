#include <cmath>

#include "config/config_manager.h"
#include "config/tables/battles/config_money_head_shot.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
// Players who began with one of the first versions of the game still get a fixed bonus for each headshot.
constexpr int kLastVersionWithFlatBonus = 7, kFlatHeadShotBonus = 10;
}  // namespace

int DSystem::level() const { return userData->level; }

void DSystem::SetLevel(int level) {
    userData->level = level;
    // The cash for each headshot. The names say gold, and GetGoldAtCombo takes a level instead of a combo.
    const int bonus = ConfigManager::instance()->configMoneyHeadShot()->GetGoldAtCombo(level);
    headShotPlusGold = static_cast<short>(
        userData->newUserVersion <= kLastVersionWithFlatBonus ? kFlatHeadShotBonus : bonus);
    const bool isStillStarting = gameCurState < GameState::GAME_STATE_LOADING_MAP ||
                                 gameCurState == GameState::GAME_STATE_DOWNLOAD_CDN;
    if (isStillStarting) return;
    AddArmor();
    AutoUnlockInventory();
    LevelChange();
}

int DSystem::levelQuestMission() const { return userData->levelQuestMission; }

void DSystem::SetLevelQuestMission(int level) {
    userData->levelQuestMission = level;
    SetLevel(level);
}

float DSystem::GetSensitivity() const { return userData->sensitivity; }
void DSystem::SetDataSensitivity(float sensitivity) { userData->sensitivity = sensitivity; }
float DSystem::GetValueSliderSen() const {
    return (GetSensitivity() - minSensitivity) / (maxSensitivity - minSensitivity);
}
// Takes a slider's value from 0 to 1. SetDataSensitivity takes the sensitivity itself.
void DSystem::SetSensitivity(float slider) {
    SetDataSensitivity(engine::LerpUnclamped(minSensitivity, maxSensitivity, slider));
}

void DSystem::SetZombieQuality(ZombieQuality quality) {
    _zombieQuality = quality;
    OnZombieQualityChanged();
    SwitchState(GameState::GAME_STATE_LOADING_MAP);
}

std::string DSystem::ParseMinute(float seconds) { return engine::ToText(engine::ToInt(seconds / 60), "D2"); }
std::string DSystem::ParseSecond(float seconds) {
    return engine::ToText(engine::ToInt(std::fmod(seconds, 60.0f)), "D2");
}

}  // namespace Orvale
