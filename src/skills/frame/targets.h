#pragma once

#include <set>
#include <vector>

#include "skills/frame/zombie_handle.h"
#include "terms/zombie_part.h"

namespace Orvale {

class PlayerController;

// Whom skills and cards reach, and where.
//
//     launch->Hit(Targets::InDisc(Position(), 3), 2);
namespace Targets {

using engine::Vec3;
using Zombies = std::vector<engine::Ref<ZombieBase>>;

// ---- Who. Only the living, who can be reached now, in the order in which they came.
bool IsAffectable(ZombieBase* zombie);
Zombies Spawned();  // in any state
Zombies All();
Zombies InBall(Vec3 centre, float radius);
Zombies InDisc(Vec3 centre, float radius);                // at any height; a large one with any part of him
Zombies InColumn(Vec3 foot, float radius, float height);  // from a little below the foot
Zombies OnLine(Vec3 from, Vec3 to, float radius);
Zombies InCone(Vec3 tip, Vec3 forward, float length, float angle);  // degrees to each side
Zombies Visible(PlayerController& player);  // not behind a wall, the nearest to him first
// The first whom a thing so thick touches on its way, anywhere on him.
engine::Ref<ZombieBase> FirstOnWay(Vec3 from, Vec3 to, float radius);
engine::Ref<ZombieBase> NearestInView(PlayerController& player);
engine::Ref<ZombieBase> BossOrNearest(const Zombies& among, Vec3 from);
bool CanHold(ZombieBase& zombie);                // no boss, and nobody who is immune
bool CanLift(ZombieBase& zombie);                // nor who floats already, climbs, jumps or gets up
bool IsTooBusyToFlee(const ZombieBase& zombie);  // in a blow or throw that his kind can't break off

// ---- Where on him. His own place when he has no such part.
engine::SceneObject& PartOf(ZombieBase& zombie, ZombiePart part);
Vec3 AimPoint(ZombieBase& zombie, ZombiePart part = ZombiePart::BodyUpper);

// ---- Where in the world. Rings and fans are in core/util/geometry.h.
Vec3 GroundBelow(Vec3 point);                 // the street below it
Vec3 GroundPoint(Vec3 point);                 // where somebody at that place could stand
Vec3 CeilingPoint(Vec3 point, float height);  // so high above it, or below the ceiling there

}  // namespace Targets

// Whom the things of a skill have taken already, so that each goes for another one.
class Claims {
public:
    // Takes who is free and the nearest to being `away` metres off; absent when nobody is free.
    engine::Ref<ZombieBase> NextFree(const Targets::Zombies& among, engine::Vec3 from, float away = 0);
    // Then a boss, then anybody by lot, or the first; absent when there is nobody.
    engine::Ref<ZombieBase> Next(const Targets::Zombies& among, engine::Vec3 from, float away = 0);
    engine::Ref<ZombieBase> NextOrFirst(const Targets::Zombies& among, engine::Vec3 from);
    void Take(ZombieBase& zombie) { taken.insert(&zombie); }
    void Clear() { taken.clear(); }
    void Release(ZombieBase& zombie) { taken.erase(&zombie); }

private:
    std::set<ZombieHandle> taken;
};

// Who comes into a place. Ask it in every frame with those who are there.
class Contacts {
public:
    enum class Again { Yes, No };  // who has left may be new again

    explicit Contacts(Again again = Again::No) : again(again) {}
    Targets::Zombies New(const Targets::Zombies& there);

private:
    std::set<ZombieHandle> known;
    Again again;
};

// The place of somebody, also after his death: where he was last.
class LastPlace {
public:
    explicit LastPlace(engine::Vec3 place = {}) : place(place) {}  // nobody's
    explicit LastPlace(ZombieHandle zombie) : zombie(std::move(zombie)) { Get(); }
    engine::Vec3 Get();

private:
    ZombieHandle zombie;
    engine::Vec3 place;
};

}  // namespace Orvale
