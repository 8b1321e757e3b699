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
    const double exact = (how.withGunDamage ? Gun().damage : damage) * factor;
    const double dealt = how.rounds ? std::nearbyint(exact) : std::trunc(exact);
    if (how.cap) {
        double& sum = how.cap->dealt[&enemy];
        if (sum >= how.cap->most) return false;
        sum += dealt;
    }
    const DamageType type = how.kind.value_or(kind);
    const Vec3 place = enemy.Position(), head = enemy.HeadPosition();
    const Vec3 way = (place - how.from.value_or(player->Position())).Flat().Normalized();
    const HealthLoss loss(enemy);  // remembers his health before the hit, for the damage number
    // A force of 1 hardly moves the body of an enemy who dies. `push` throws it below.
    if (how.flinches || how.kills)
        enemy.BeHit({.player = player,
                     .damage = dealt,
                     .beHitPart = how.part,
                     .pointHit = place,
                     .dir = way,
                     .damageType = type,
                     .isForcedDead = how.kills,
                     .forceBehitAnim = how.flinches});
    else if (!enemy.BeHitWithoutAnim(player, dealt, /*skillRagdollForce=*/1))
        return false;
    if (how.ammunition) how.ammunition->CheckDebuff(enemy);
    if (how.shows) loss.Show(dealt, type, head);
    if (enemy.isDead() && how.push > 0 && !enemy.IsBossType())
        enemy.ApplyRagdollByGunForceInSecond(way + Vec3::Up(), place, /*duration=*/1, how.push,
                                             /*reuseRagdoll=*/false);
    return true;
}

void SkillLaunch::Hit(const Targets::Zombies& enemies, float factor, const HitOptions& how) const {
    for (const auto& enemy : enemies) Hit(*enemy, factor, how);
}

// The player's double can disappear before the hold is over, so a hold of his skill belongs to the player
// himself.
bool SkillLaunch::Hold(ZombieBase& enemy, const Orvale::Hold& how) const {
    return Holds::Begin(enemy, how, player->isHologram ? player->hologramOwner : player);
}

// ---- Things and marks

// Takes a thing from the gun's pool, but doesn't start it yet.
Ref<SkillItem> SkillLaunch::Take(const TemplateRef& original, const SpawnPlace& place) {
    const auto spawned = Gun().PoolSpawn(original, place.start);
    const auto item = spawned ? spawned->Get<SkillItem>() : nullptr;
    if (!item) {  // a template without a SkillItem
        if (spawned) Gun().Despawn(*spawned);
        return nullptr;
    }
    item->SetEnabled(true);  // things that have faded come back from the pool switched off
    // The thing must not hide the player's target. GivesWay cuts a hole around the middle of the screen into
    // it, and `leavesFlakes` thins out what is close to the eye. Things that the gun itself fires only get
    // the hole.
    if (!spawned->Get<GivesWay>()) spawned->Add<GivesWay>()->leavesFlakes = !item.As<FiredItem>();
    spawned->SetTurn(place.turn);
    spawned->SetLocalScale(spawned->LocalScale() * place.scale);
    item->launch = shared_from_this();
    return item;
}

void SkillLaunch::SetOff(SkillItem& item) {
    item.launch = shared_from_this();
    item.Launched();
}

void SkillLaunch::Start(SkillItem& item) {
    item.isOut = true;
    item.StartRoutine(item.EndWithBattle());  // ends the thing at once if the battle is already over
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
    const auto found = std::ranges::find_if(marks, [&](const Ref<SkillMark>& mark) {
        return mark && mark->IsOut() && mark->Enemy().Get() == &enemy;
    });
    return found == marks.end() ? nullptr : *found;
}

void SkillLaunch::TakeMarksOff() {
    for (const auto& mark : std::exchange(marks, {}))
        if (mark) mark->End();
}

void SkillLaunch::EndMarks() {
    for (const auto& mark : std::exchange(marks, {}))
        if (mark && mark->IsOut()) mark->Expire();
}

}  // namespace Orvale
