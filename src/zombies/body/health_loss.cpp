#include "zombies/body/health_loss.h"

#include <utility>

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "terms/damage_type.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {
engine::PerRun<const HealthLoss*> innermostLoss;
}  // namespace

HealthLoss::HealthLoss(ZombieBase& enemy)
    : enemy(enemy), before(enemy.CurTotalHP()), outer(std::exchange(*innermostLoss, this)) {}

HealthLoss::~HealthLoss() { *innermostLoss = outer; }

double HealthLoss::Of(double dealt) const {
    const double lost = before - enemy.CurTotalHP() - alreadyShown;
    return enemy.IsRaidBoss_QZ2() || (lost > 0 && enemy.isDead()) ? dealt : lost;
}

void HealthLoss::Show(double dealt, DamageType type, engine::Vec3 place, bool isMain) const {
    Show(enemy, Of(dealt), type, place, isMain);
}

// ShowDamage raises the numbers of headshots by half. So they are lowered before, and read `lost`.
void HealthLoss::Show(ZombieBase& enemy, double lost, DamageType type, engine::Vec3 place, bool isMain) {
    for (const HealthLoss* hit = *innermostLoss; hit; hit = hit->outer)
        if (&hit->enemy == &enemy) hit->alreadyShown += lost;
    const bool isRaised = IsOneOf(type, {DamageType::Headshot, DamageType::CritHeadshot});
    GuiManager::instance()->ShowDamage(isRaised ? lost / ZombieBase::HeadShotModifer : lost, type, place,
                                       false, false, &enemy, isMain);
}

}  // namespace Orvale
