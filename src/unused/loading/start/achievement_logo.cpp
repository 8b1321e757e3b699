/*
 * Switches both badges on when the component is created, whatever the template had set.
 */
#include "unused/loading/start/achievement_logo.h"

namespace Orvale {

DESCRIBE(AchievementLogo, go_Achilogo_Editorchoice, go_Achilogo_100MDownloaded)

void AchievementLogo::OnCreate() {
    go_Achilogo_Editorchoice->SetActive(true);
    go_Achilogo_100MDownloaded->SetActive(true);
}

}  // namespace Orvale
