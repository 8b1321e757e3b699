#include "services/account/google_achievement_manager.h"

#include "engine/services/games_service.h"

namespace Orvale {

using engine::GamesService;

void GoogleAchievementManager::Unlock(AchievementName achievement) {
    GamesService::Current().Unlock(engine::ToText(achievement));
}

void GoogleAchievementManager::AddPoints(AchievementName achievement, int points) {
    GamesService::Current().AddPoints(engine::ToText(achievement), points);
}

void GoogleAchievementManager::ResetPoints(AchievementName achievement) {
    GamesService::Current().ResetPoints(engine::ToText(achievement));
}

}  // namespace Orvale
