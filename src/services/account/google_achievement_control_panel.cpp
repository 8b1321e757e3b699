#include "services/account/google_achievement_control_panel.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_google_achievement.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "services/account/google_achievement_manager.h"

namespace Orvale {

DESCRIBE(GoogleAchievementControlPanel, authenticated, achievements, RefreshUI, Close)

using Achievements = GoogleAchievementManager;

namespace {

engine::PerRun<engine::Ref<GoogleAchievementControlPanel>> achievementPanel;

// What the panel shows for one achievement. The "pending" values count towards its next step; the manager's
// header explains them.
std::string LinesOf(const ConfigGoogleAchievementRecord& row) {
    const std::vector<std::string> names = Achievements::GetPendingStrings(row.ID);
    std::string text = engine::Format(
        "<b>{0} | ID: {1}</b>\nType: {2} | Trigger: {3}\nUnlocked: {4} | Percent: {5:0.##}% | Steps: {6}\n"
        "Pending Int: {7} | Pending Str Count: {8}",
        row.AchievementName, row.ID, row.AchievementType, row.TriggerValue,
        Achievements::GetCachedUnlocked(row.ID), Achievements::GetCachedPercent(row.ID),
        Achievements::GetCachedSteps(row.ID), Achievements::GetPendingPoints(row.ID), names.size());
    if (!names.empty()) text += "\nPending Str: " + engine::Join(names, ", ");
    return text;
}

}  // namespace

void GoogleAchievementControlPanel::Show() {
    if (!*achievementPanel) {
        const auto object = engine::Template::Named("UI/Console/Achievements")->Clone();
        object->Persist();  // the panel stays open when another scene loads
        achievementPanel = object->Get<GoogleAchievementControlPanel>();
    }
    (*achievementPanel)->Object().SetActive(true);
    (*achievementPanel)->RefreshUI();
}

void GoogleAchievementControlPanel::Hide() {
    if (*achievementPanel) (*achievementPanel)->Object().SetActive(false);
}

void GoogleAchievementControlPanel::RefreshUI() {
    authenticated->SetText("Authenticated: {0}", Achievements::IsAuthenticated());
    achievements.Show(ConfigManager::instance()->configGoogleAchievement()->records,
                      [](engine::Label& label, const auto& row) { label.SetText(LinesOf(*row)); });
}

}  // namespace Orvale
