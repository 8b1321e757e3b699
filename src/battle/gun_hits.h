#pragma once

#include <span>
#include <vector>

#include "battle/bullet_hit.h"
#include "battle/fast_collider.h"
#include "engine/physics/physics.h"
#include "zombies/zombie_base.h"

// How a shot finds what it hits. First the physics tells what stands along its line; then the hits are walked
// in order: gear in front of an enemy, walls and the ground end the way, and each enemy says which of its
// parts the line meets.
namespace Orvale::DUtil {

using FastColliders = std::vector<engine::Ref<FastCollider>>;
using PhysicsHits = std::vector<engine::RaycastHit>;

// An arm or a wing that reaches far out of its owner's box has a trigger of its own, which stands for that
// box. All else is itself.
engine::Ref<engine::Collider> WholeOf(engine::Collider& touched);
bool IsPenetrable(const engine::SceneObject& thing);  // of a place: shots and looks go through it

// ---- Along a line, sorted by distance. A thick shot also hits what it only touches.
bool GetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius, PhysicsHits& hits);
bool GetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius, engine::LayerMask mask,
                        PhysicsHits& hits);
// Enemies and their gear alone, unsorted; a thin line has no end.
bool SimulateGetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                std::vector<engine::Vec3>& points,
                                std::vector<engine::Ref<engine::Collider>>& colliders);

// ---- What the shot does with them. `bulletHits` holds this shot's alone afterwards.
bool GetZombiePartColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, PhysicsHits& hits, float radius,
                            int penetrateLimit, bool isArmorPiercing, std::vector<BulletHit>& bulletHits,
                            bool isWallPiercing = false);
// Both steps in one.
std::vector<BulletHit> HitsAlong(engine::Vec3 from, engine::Vec3 to, float radius, int penetrateLimit,
                                 bool isArmorPiercing);
// The atomic strike's way: no gear stops it, and with armour piercing it reaches 2 m behind a wall.
bool GetZombiePartColForGun2(engine::Vec3 lineStart, engine::Vec3 lineEnd, const PhysicsHits& hits,
                             float radius, int penetrateLimit, bool isArmorPiercing,
                             std::vector<BulletHit>& bulletHits, bool isWallPiercing = false);

void AddBulletHit(const BulletHit& hit, std::vector<BulletHit>& bulletHits);
void AddBulletHit1(const BulletHit& hit, std::vector<BulletHit>& bulletHits);  // by distance
// The hit of something round that lies along `root`'s forward axis.
void HandleColliderWithFastCollider(engine::Vec3 hitPoint, float distance, engine::SceneObject& root,
                                    std::vector<BulletHit>& bulletHits, engine::Vec3 lineStart,
                                    engine::Vec3 lineEnd);
engine::Vec3 NearestPointOnLine(engine::Vec3 linePoint, engine::Vec3 direction, engine::Vec3 point);

// ---- Against fast colliders alone; absent ones are passed over
// Adds to what the lists hold.
bool GetColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                  float radius, std::vector<engine::Vec3>& points, FastColliders& colliders);
// These fill the lists afresh.
bool SimulateGetColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                          float radius, std::vector<engine::Vec3>& points, FastColliders& colliders);
bool SimulateGetZombiePartColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                    std::span<const engine::Ref<engine::Collider>> zombieColliders,
                                    float radius, std::vector<engine::Vec3>& points,
                                    FastColliders& colliders);
// Each pellet picks one of the colliders inside the cone, none twice.
bool GetColForShotGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                      float radius, std::vector<engine::Vec3>& points, FastColliders& colliders,
                      float coneAngle, int pelletCount);
// The hit nearest to a position.
bool GetFirstCollider(engine::Vec3 currentPosition, engine::Vec3 lineStart, engine::Vec3 lineEnd,
                      const FastColliders& fastColliders, engine::Vec3& point,
                      engine::Ref<FastCollider>& collider);
bool GetFirstColForSkill(engine::Vec3 currentPosition, engine::Vec3 lineStart, engine::Vec3 lineEnd,
                         const FastColliders& fastColliders, float radius, engine::Vec3& point,
                         engine::Ref<FastCollider>& collider);

// ---- Parts and obstacles
// The head wins while it is at most `headTolerance` farther than another part.
engine::Ref<ZombiePartDetectOnHit> GetNearestZombiePartToHitPoint(const ZombieBase& zombie,
                                                                  engine::Vec3 hitPoint, float headTolerance);
// More than `minimumCount` things stand between two points. Ten are counted at most.
bool IsBlockDir(engine::Vec3 from, engine::Vec3 to, engine::LayerMask mask, int minimumCount);
bool WallBlockDir(engine::Vec3 origin, engine::Vec3 direction, float distance);

}  // namespace Orvale::DUtil
