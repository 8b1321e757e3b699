#pragma once

#include <set>
#include <vector>

#include "skills/frame/zombie_handle.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;

// Finds the enemies whom a skill or a card reaches, and places on them and around them.
//
//     launch->Hit(Targets::InDisc(Position(), 3), 2);  // everybody within 3 metres takes twice the damage
namespace Targets {

using engine::Vec3;
using Zombies = std::vector<engine::Ref<ZombieBase>>;

// ---- Which enemies. All of these functions except Spawned give only enemies who are alive and can be hurt
// now. Lists have the order in which the enemies appeared, if no other order is named.
bool IsAffectable(ZombieBase* zombie);  // alive, and can be hurt now; false for a null pointer
Zombies Spawned();                      // everybody on the field, also who is appearing or dying
Zombies All();                          // everybody for whom IsAffectable is true

// An enemy is in a ball if his feet are in it. For the other shapes, his feet, head or body is enough.
// Lengths are in metres.
Zombies InBall(Vec3 centre, float radius);
Zombies InDisc(Vec3 centre, float radius);                          // at any height above or below the disc
Zombies InColumn(Vec3 foot, float radius, float height);            // begins a little below `foot`
Zombies OnLine(Vec3 from, Vec3 to, float radius);                   // at most `radius` from the line
Zombies InCone(Vec3 tip, Vec3 forward, float length, float angle);  // `angle` degrees to each side

// Everybody whom no wall hides from the player, wherever he looks. The nearest comes first.
Zombies Visible(PlayerController& player);
// The first enemy whom a ball of this radius touches on its way, on any part of his body.
engine::Ref<ZombieBase> FirstOnWay(Vec3 from, Vec3 to, float radius);

// ---- One enemy out of several. The result is absent if there is nobody.
engine::Ref<ZombieBase> Nearest(const Zombies& among, Vec3 from);
// The nearest enemy in front of the camera, even behind a wall. If nobody is there, the nearest of all.
engine::Ref<ZombieBase> NearestInView(PlayerController& player);
engine::Ref<ZombieBase> BossOrNearest(const Zombies& among, Vec3 from);  // the nearest boss comes first

// ---- What can be done to an enemy
// Whether a skill can stun, freeze or slow the enemy. False for bosses and immune enemies.
bool CanHold(ZombieBase& zombie);
// Whether a skill can throw the enemy into the air. False if CanHold is false, and while he floats,
// climbs, jumps or gets up.
bool CanLift(ZombieBase& zombie);
// Whether the enemy strikes or throws at this moment, and is of a kind that can't break this off.
bool IsTooBusyToFlee(const ZombieBase& zombie);

// ---- A part of an enemy. If he lacks the part, PartOf gives his own object, and AimPoint the place of his
// feet.
engine::SceneObject& PartOf(ZombieBase& zombie, ZombiePart part);
Vec3 AimPoint(ZombieBase& zombie, ZombiePart part = ZombiePart::BodyUpper);

// ---- Places in the world. For rings and fans of places see core/util/geometry.h.
Vec3 GroundBelow(Vec3 point);    // on the ground straight below; things that stand on the ground are ignored
Vec3 StandingPoint(Vec3 point);  // where somebody who is at the point could stand
// `height` metres above the point, or just below a ceiling. A ceiling lower than 3 metres is ignored.
Vec3 CeilingPoint(Vec3 point, float height);

}  // namespace Targets

// Remembers which enemies the things of a skill have chosen, so that each thing chooses another enemy.
class Claims {
public:
    // Chooses the free enemy whose distance from `from` is closest to `away` metres. No value if nobody is
    // free.
    engine::Ref<ZombieBase> NextFree(const Targets::Zombies& among, engine::Vec3 from, float away = 0);
    // If nobody is free, NextOrRandom and NextOrFirst choose a boss again. Without a boss, NextOrRandom
    // chooses a random enemy and NextOrFirst the first of the list. No value if the list is empty.
    engine::Ref<ZombieBase> NextOrRandom(const Targets::Zombies& among, engine::Vec3 from, float away = 0);
    engine::Ref<ZombieBase> NextOrFirst(const Targets::Zombies& among, engine::Vec3 from);
    void Take(ZombieBase& zombie) { taken.insert(&zombie); }    // nobody chooses this enemy any more
    void Clear() { taken.clear(); }                             // all enemies are free again
    void Release(ZombieBase& zombie) { taken.erase(&zombie); }  // this enemy is free again

private:
    std::set<ZombieHandle> taken;
};

// Tells which enemies have just come into a place.
class Contacts {
public:
    enum class Again { Yes, No };  // whether an enemy who leaves and comes back counts as new

    explicit Contacts(Again again = Again::No) : again(again) {}
    // Call this in every frame with everybody who is in the place. The result is who was not there before.
    Targets::Zombies New(const Targets::Zombies& there);

private:
    std::set<ZombieHandle> known;
    Again again;
};

// Knows where an enemy is, and after his death, where he was last.
class LastPlace {
public:
    // Without an enemy, Get always gives `place`.
    explicit LastPlace(engine::Vec3 place = {}) : place(place) {}
    explicit LastPlace(ZombieHandle zombie) : zombie(std::move(zombie)) { Refresh(); }
    engine::Vec3 Get() {
        Refresh();
        return place;
    }
    // Notes where the enemy is now. Get does this, too. Call Refresh in each frame without a Get, or the
    // place of his death is missed.
    void Refresh();

private:
    ZombieHandle zombie;
    engine::Vec3 place;
};

}  // namespace Orvale
