#include "services/account/google_achievement_manager.h"

#include "engine/data/settings_store.h"
#include "engine/services/games_service.h"

namespace Orvale {

using engine::GamesService;

void GoogleAchievementManager::Unlock(AchievementName achievement) {
    GamesService::Current().Unlock(engine::ToText(achievement));
}

void GoogleAchievementManager::AddPoints(AchievementName achievement, int points) {
    GamesService::Current().AddPoints(engine::ToText(achievement), points);
}

void GoogleAchievementManager::AddDistinct(AchievementName achievement, const std::string& item) {
    const std::string key = "achievement_" + std::string(engine::ToText(achievement)) + "_" + item;
    if (engine::SettingsStore::Has(key)) return;
    engine::SettingsStore::SetInt(key, 1);
    AddPoints(achievement, 1);
}

void GoogleAchievementManager::ResetPoints(AchievementName achievement) {
    GamesService::Current().ResetPoints(engine::ToText(achievement));
}

}  // namespace Orvale
