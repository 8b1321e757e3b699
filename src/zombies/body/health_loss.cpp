#include "zombies/body/health_loss.h"

#include <utility>

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "terms/damage_type.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {
// The HealthLoss that was made last and still exists. Its member `outer` leads to the one before.
engine::PerRun<const HealthLoss*> innermostLoss;
}  // namespace

HealthLoss::HealthLoss(ZombieBase& enemy)
    : enemy(enemy), before(enemy.CurTotalHP()), outer(std::exchange(*innermostLoss, this)) {}

HealthLoss::~HealthLoss() { *innermostLoss = outer; }

double HealthLoss::Of(double dealt) const {
    const double lost = before - enemy.CurTotalHP() - alreadyShown;
    const bool hasKilled = lost > 0 && enemy.isDead();
    return enemy.IsRaidBoss_QZ2() || hasKilled ? dealt : lost;
}

void HealthLoss::Show(double dealt, DamageType type, engine::Vec3 place, bool isMain) const {
    Show(enemy, Of(dealt), type, place, isMain);
}

void HealthLoss::Show(ZombieBase& enemy, double lost, DamageType type, engine::Vec3 place, bool isMain) {
    // All hits on this enemy that are still being measured leave this number out.
    for (const HealthLoss* hit = *innermostLoss; hit; hit = hit->outer)
        if (&hit->enemy == &enemy) hit->alreadyShown += lost;
    // ShowDamage multiplies the numbers of headshots by HeadShotModifer. The division makes up for this, so
    // that players read exactly `lost`.
    const bool isHeadshot = IsOneOf(type, {DamageType::Headshot, DamageType::CritHeadshot});
    const double number = isHeadshot ? lost / ZombieBase::HeadShotModifer : lost;
    GuiManager::instance()->ShowDamage(number, type, place, /*toxic=*/false, /*recover=*/false, &enemy,
                                       isMain);
}

}  // namespace Orvale
