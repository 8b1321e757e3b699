#include "skills/frame/skill_launch.h"

#include <algorithm>
#include <cmath>

#include "engine/render/free_middle.h"
#include "guns/fired/fired_item.h"
#include "guns/gun_controller.h"
#include "guns/special_bullet.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/body/health_loss.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

GunController& SkillLaunch::Gun() const { return *player->gun; }

bool SkillLaunch::Hit(ZombieBase& enemy, float factor, const HitOptions& how) const {
    if (!player || enemy.isDead()) return false;
    const double exact = (how.ofGunNow ? Gun().damage : damage) * factor;
    const double dealt = how.rounds ? std::nearbyint(exact) : std::trunc(exact);
    if (how.cap) {
        double& sum = how.cap->dealt[&enemy];
        if (sum >= how.cap->most) return false;
        sum += dealt;
    }
    const DamageType type = how.kind.value_or(kind);
    const Vec3 place = enemy.Position(), head = enemy.HeadPosition();
    const Vec3 way = (place - how.from.value_or(player->Position())).Flat().Normalized();
    const HealthLoss loss(enemy);
    if (how.flinches || how.kills)
        enemy.BeHit({.player = player,
                     .damage = dealt,
                     .beHitPart = how.part,
                     .pointHit = place,
                     .dir = way,
                     .damageType = type,
                     .isForcedDead = how.kills,
                     .forceBehitAnim = how.flinches});
    else if (!enemy.BeHitWithoutAnim(player, dealt, 1))
        return false;
    if (how.ammunition) how.ammunition->CheckDebuff(enemy);
    if (how.shows) loss.Show(dealt, type, head);
    if (enemy.isDead() && how.push > 0 && !enemy.IsBossType())
        enemy.ApplyRagdollByGunForceInSecond(way + Vec3::Up(), place, 1, how.push, false);
    return true;
}

void SkillLaunch::Hit(const Targets::Zombies& enemies, float factor, const HitOptions& how) const {
    for (const auto& enemy : enemies) Hit(*enemy, factor, how);
}

bool SkillLaunch::Hold(ZombieBase& enemy, const Orvale::Hold& how) const {
    return Holds::Begin(enemy, how, player->isHologram ? player->hologramOwner : player);
}

// ---- Things and marks

Ref<SkillItem> SkillLaunch::Take(const TemplateRef& original, const Stand& stand) {
    const auto spawned = Gun().PoolSpawn(original, stand.start);
    const auto item = spawned ? spawned->Get<SkillItem>() : nullptr;
    if (!item) {
        if (spawned) Gun().Despawn(*spawned);
        return nullptr;
    }
    item->SetEnabled(true);  // the last one may have faded
    if (!spawned->Get<GivesWay>()) spawned->Add<GivesWay>()->leavesFlakes = !item.As<FiredItem>();
    spawned->SetTurn(stand.turn);
    spawned->SetLocalScale(spawned->LocalScale() * stand.scale);
    item->launch = shared_from_this();
    return item;
}

void SkillLaunch::Renew(SkillItem& item) {
    item.launch = shared_from_this();
    item.Launched();
}

void SkillLaunch::Start(SkillItem& item) {
    item.isOut = true;
    item.StartRoutine(item.EndWithBattle());
    if (item.isOut) item.StartRoutine(item.Run());
}

Ref<SkillMark> SkillLaunch::Mark(ZombieBase& enemy, const TemplateRef& original, MarkEnds then,
                                 float seconds) {
    return MarkOn(enemy) ? nullptr : AddMark(enemy, original, std::move(then), seconds);
}

Ref<SkillMark> SkillLaunch::AddMark(ZombieBase& enemy, const TemplateRef& original, MarkEnds then,
                                    float seconds) {
    std::erase_if(marks, [](const Ref<SkillMark>& mark) { return !mark || !mark->IsOut(); });
    if (enemy.isDead()) return nullptr;
    const auto mark = Spawn<SkillMark>(original, enemy.Position(), ZombieHandle(&enemy), then, seconds);
    if (mark) marks.push_back(mark);
    return mark;
}

Ref<SkillMark> SkillLaunch::MarkOn(const ZombieBase& enemy) const {
    const auto mark = std::ranges::find_if(marks, [&](const Ref<SkillMark>& mark) {
        return mark && mark->IsOut() && mark->Enemy().Get() == &enemy;
    });
    return mark == marks.end() ? nullptr : *mark;
}

void SkillLaunch::TakeMarksOff() {
    for (const auto& mark : std::exchange(marks, {}))
        if (mark) mark->End();
}

void SkillLaunch::EndMarks() {
    for (const auto& mark : std::exchange(marks, {}))
        if (mark && mark->IsOut()) mark->EndTime();
}

}  // namespace Orvale
