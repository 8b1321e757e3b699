#include "effects/hits/surface_hits.h"

#include "engine/render/particle_system.h"

namespace Orvale {

DESCRIBE(Eff_BulletHitSand)
DESCRIBE(Eff_BulletHitGround_01, bulletHole, sflash, smoke, smoke1, smoke2, smoke3, smoke_v, spawn, spawn_b,
         spawn_b2)
void Eff_BulletHitGround_01::Emit() {
    Fire({{bulletHole, 1},
          {sflash, 2},
          {smoke, 3},
          {smoke1, 3},
          {smoke2, 3},
          {smoke3, 3},
          {smoke_v, 3},
          {spawn, 5},
          {spawn_b, 5},
          {spawn_b2, 5}});
}

DESCRIBE(Eff_BulletHitGround_02, bulletHole, smoke, smoke1, smoke2, spawn)
void Eff_BulletHitGround_02::Emit() {
    Fire({{bulletHole, 1}, {smoke, kPlayed}, {smoke1, kPlayed}, {smoke2, kPlayed}, {spawn, kPlayed}});
}

DESCRIBE(Eff_BulletHitWall, bulletHole, sflash, smoke, spawn, spawn_b)
void Eff_BulletHitWall::Emit() {
    Fire({{bulletHole, 1}, {sflash, 1}, {smoke, kPlayed}, {spawn, 5}, {spawn_b, 3}});
}

DESCRIBE(Eff_BulletHitWall_01, sflash, smoke, spawn, spawn_b)
void Eff_BulletHitWall_01::Emit() { Fire({{sflash, 1}, {smoke, 2}, {spawn, 5}, {spawn_b, 5}}); }

DESCRIBE(Eff_BulletHitWall_02, sflash, smoke, spawn, spawn_wall)
void Eff_BulletHitWall_02::Emit() { Fire({{sflash, 1}, {smoke, 2}, {spawn, 5}, {spawn_wall, 1}}); }

DESCRIBE(Eff_BulletHitWall_Far, bulletHole, sflash, smoke, spawm, spawm_b, spawm_c)
void Eff_BulletHitWall_Far::Emit() {
    Fire({{bulletHole, 1}, {sflash, 1}, {smoke, kPlayed}, {spawm, 5}, {spawm_b, 5}, {spawm_c, 7}});
}

DESCRIBE(Eff_BulletHitWall_Metal_Far, sflash, smoke, spawm, spawm_wall)
void Eff_BulletHitWall_Metal_Far::Emit() { Fire({{sflash, 1}, {smoke, 4}, {spawm, 7}, {spawm_wall, 1}}); }

DESCRIBE(Eff_BulletHitShield, sflash, smoke, spawm, spawm_b)
void Eff_BulletHitShield::Emit() { Fire({{sflash, 1}, {smoke, 1}, {spawm, 5}, {spawm_b, 5}}); }

// The particle systems of leaves, water and wood are always on, so FireDirectly is enough for them.
DESCRIBE(Eff_BulletHitLeaf, leaf, air, spark)
void Eff_BulletHitLeaf::Emit() { FireDirectly({{leaf, 5}, {air, 3}, {spark, 5}}); }

DESCRIBE(Eff_BulletHitWater, water, ring, spark)
void Eff_BulletHitWater::Emit() { FireDirectly({{water, 5}, {ring, 1}, {spark, 5}}); }

DESCRIBE(Eff_BulletHitWood, bulletHole, wood, air, spark)
void Eff_BulletHitWood::Emit() { FireDirectly({{bulletHole, 1}, {wood, 5}, {air, 3}, {spark, 5}}); }

DESCRIBE(Eff_WindowBroken, WindowBroken1, WindowBroken2, WindowBroken3, WindowBroken4, wb1, wb2, wb3, wb4)
void Eff_WindowBroken::Emit() {
    Fire({{WindowBroken1, wb1}, {WindowBroken2, wb2}, {WindowBroken3, wb3}, {WindowBroken4, wb4}});
}
void Eff_WindowBroken::Play() {
    Fire({{WindowBroken1, kPlayed},
          {WindowBroken2, kPlayed},
          {WindowBroken3, kPlayed},
          {WindowBroken4, kPlayed}});
}

DESCRIBE(Eff_LaserHit, stretch, glow, lighting, core)
void Eff_LaserHit::Emit() { Fire({{stretch, 6}, {glow, 4}, {lighting, 2}}); }
void Eff_LaserHit::Emit2() { Fire({{glow, 4}, {lighting, 2}}); }

}  // namespace Orvale
