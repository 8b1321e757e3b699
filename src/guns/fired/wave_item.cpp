#include "guns/fired/wave_item.h"

#include <cmath>

#include "battle/gameplay.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "engine/physics/collider.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/in_flight/shock_wave.h"
#include "terms/e_popup.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using namespace engine;

DESCRIBE(WaveItem)

void WaveItem::Pierce(Collider& other, ShockWave* wave) {
    const SceneObject* above = other.Object().Parent();  // has the component of a thing that enemies throw
    const Vec3 point = other.SurfaceSeenFrom(Position());
    const auto zombie = other.Object().GetAbove<ZombieBase>();
    if (zombie && sweptWay.IsFirst(zombie.Id()))
        PierceZombie(*zombie, wave);
    else if (const auto prop = other.Get<ControlDynamicObject>())
        prop->BeHit(point, GunType::Lightning);  // every type but ShotGun gives the same impact
    else if (const auto thrown = above ? above->Get<OBThrowByZombie>() : nullptr)
        thrown->Behit(point, shot.damage, shot.type, /*target=*/nullptr, shot.powerFirstBullet);
    else if (const auto window = other.Get<ObjWindow>())
        window->BrokenFrom(launch->player->Object());
    if (const auto hittable = other.Get<HittableObject>()) hittable->BeHit();
}

void WaveItem::PierceZombie(ZombieBase& zombie, ShockWave* wave) {
    GunController& gun = Gun();
    // A skin of the gun can make shots stronger against frozen enemies.
    const double damage = zombie.beingFrozen && gun.HasBoostDamageOnFreezedZombie()
                              ? std::trunc(shot.damage * gun.boostDamageOnFreezedZombie)
                              : shot.damage;
    if (wave) wave->damage = damage;
    gun.CheckIfLightOrFlameDamage(&zombie, damage);  // may start a skill of the gun's skin
    ZombiePart part = ZombiePart::None;
    Vec3 point = Position();
    // The Great Ripper and the Vine Ripper have their health in their eyes. The wave hits the eye or the
    // stone that is nearest to the player's aim. On all other enemies it hits no particular part.
    const auto* ripper = dynamic_cast<const ManyEyedRipper*>(&zombie);
    const auto aimed = ripper ? ripper->GetGunHitInfo(gun) : std::nullopt;
    if (aimed && aimed->part) {
        part = aimed->part->part;
        point = aimed->point;
    }
    // Only the direction of `dir` matters, and not its length.
    zombie.BeHitSkill({.player = launch->player,
                       .part = part,
                       .skill = AnimSkill::Fire,
                       .damage = damage,
                       .pointHit = point,
                       .dir = (zombie.Position() + Vec3::Up() - Position()) * 2,
                       .isRagdoll = true,
                       .shockWave = wave,
                       .freezeBySkin = shot.freezeBySkin,
                       .gunDmg = true,
                       .specialMissionType = Gameplay::instance()->specialMissionType,
                       .powerFirstBullet = shot.powerFirstBullet});
    // Marks the enemy, if the gun's skin has the skill Aristocrat.
    ZombieEffect::instance()->PlayAristocratEffectOnZombie(launch->player, /*detector=*/nullptr, &zombie,
                                                           /*removeRecord=*/true);
    const bool wasCounted = std::exchange(countHit, true);
    if (!wasCounted) gun.BulletHitZombie();  // counts hits for a skill of the gun's skin
    // With ePopup::None the popup is the one that belongs to the damage type.
    if (shot.type == DamageType::Trapper && launch->player->IsRelatingToMain())
        MainUIEvent::Current()->ShotPopupByDamageType(DamageType::Trapper, ePopup::None);
    gun.CheckIfSpecialSkill(&zombie, damage);  // starts further skills of the skin
}

}  // namespace Orvale
