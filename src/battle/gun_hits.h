#pragma once

#include <span>
#include <vector>

#include "battle/bullet_hit.h"
#include "battle/fast_collider.h"
#include "engine/physics/physics.h"
#include "zombies/zombie_base.h"

// Finds what a shot hits, in two steps:
// 1. GetZombieColForGun asks the physics which colliders lie on the shot's line.
// 2. GetZombiePartColForGun goes through them in order, and asks each enemy which of his parts the shot hits.
// Gear that covers an enemy, walls and the ground stop the shot.
namespace Orvale::DUtil {

using FastColliders = std::vector<engine::Ref<FastCollider>>;
using PhysicsHits = std::vector<engine::RaycastHit>;

// An arm or a wing that reaches far out of its enemy's box has a trigger of its own. For such a trigger the
// result is the collider of the whole enemy, for everything else it is `touched` itself.
engine::Ref<engine::Collider> WholeOf(engine::Collider& touched);
// Whether shots and looks go through a part of the scene.
bool IsPenetrable(const engine::SceneObject& thing);

// ---- Step 1: the colliders along a line, sorted by distance. A thick shot also hits what its edge touches.
// `mask` counts only for thin shots, with a radius below 0.2 metres.
bool GetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius, PhysicsHits& hits);
bool GetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius, engine::LayerMask mask,
                        PhysicsHits& hits);
// Finds only enemies and their gear, and does not sort them. With a radius of 0 the line goes on beyond
// `lineEnd`. Nothing calls this or the other functions named "Simulate…" yet.
bool SimulateGetZombieColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, float radius,
                                std::vector<engine::Vec3>& points,
                                std::vector<engine::Ref<engine::Collider>>& colliders);

// ---- Step 2: what the shot hits of these colliders. `bulletHits` is emptied first. The shot ends after
// `penetrateLimit` hits, but hits on penetrable things are not counted. With `isArmorPiercing`, the shot also
// goes through what enemies wear and carry. GetZombiePartColForGun ignores `isWallPiercing`.
bool GetZombiePartColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, PhysicsHits& hits, float radius,
                            int penetrateLimit, bool isArmorPiercing, std::vector<BulletHit>& bulletHits,
                            bool isWallPiercing = false);
// Both steps in one.
std::vector<BulletHit> HitsAlong(engine::Vec3 from, engine::Vec3 to, float radius, int penetrateLimit,
                                 bool isArmorPiercing);
// Step 2 for the atomic strike: no gear stops it, and with `isArmorPiercing` it reaches two metres behind a
// wall. With `isWallPiercing`, walls have no effect.
bool GetZombiePartColForGun2(engine::Vec3 lineStart, engine::Vec3 lineEnd, const PhysicsHits& hits,
                             float radius, int penetrateLimit, bool isArmorPiercing,
                             std::vector<BulletHit>& bulletHits, bool isWallPiercing = false);

void AddBulletHit(const BulletHit& hit, std::vector<BulletHit>& bulletHits);   // adds the hit at the end
void AddBulletHit1(const BulletHit& hit, std::vector<BulletHit>& bulletHits);  // keeps the hits sorted
// Adds a hit on a round thing, such as a barrel, whose axis is the forward axis of `root`.
// Despite its name, this function uses no fast collider. Nothing calls it yet.
void HandleColliderWithFastCollider(engine::Vec3 hitPoint, float distance, engine::SceneObject& root,
                                    std::vector<BulletHit>& bulletHits, engine::Vec3 lineStart,
                                    engine::Vec3 lineEnd);
engine::Vec3 NearestPointOnLine(engine::Vec3 linePoint, engine::Vec3 direction, engine::Vec3 point);

// ---- Shots that are tested against fast colliders only. Absent colliders are skipped.
// This function adds its hits to what the lists already hold. The result is true if `colliders` isn't empty
// afterwards, even if this shot has hit nothing.
bool GetColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                  float radius, std::vector<engine::Vec3>& points, FastColliders& colliders);
// These functions empty the lists first.
bool SimulateGetColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                          float radius, std::vector<engine::Vec3>& points, FastColliders& colliders);
bool SimulateGetZombiePartColForGun(engine::Vec3 lineStart, engine::Vec3 lineEnd,
                                    std::span<const engine::Ref<engine::Collider>> zombieColliders,
                                    float radius, std::vector<engine::Vec3>& points,
                                    FastColliders& colliders);
// Each pellet hits a random collider inside the cone, and no two pellets hit the same one.
bool GetColForShotGun(engine::Vec3 lineStart, engine::Vec3 lineEnd, const FastColliders& fastColliders,
                      float radius, std::vector<engine::Vec3>& points, FastColliders& colliders,
                      float coneAngle, int pelletCount);
// These functions give only the hit that is nearest to `currentPosition`. The first is for shots without a
// thickness.
bool GetFirstCollider(engine::Vec3 currentPosition, engine::Vec3 lineStart, engine::Vec3 lineEnd,
                      const FastColliders& fastColliders, engine::Vec3& point,
                      engine::Ref<FastCollider>& collider);
bool GetFirstColForSkill(engine::Vec3 currentPosition, engine::Vec3 lineStart, engine::Vec3 lineEnd,
                         const FastColliders& fastColliders, float radius, engine::Vec3& point,
                         engine::Ref<FastCollider>& collider);

// ---- Parts and obstacles
// The head is preferred: it counts as `headTolerance` metres nearer than it is.
engine::Ref<ZombiePartDetectOnHit> GetNearestZombiePartToHitPoint(const ZombieBase& zombie,
                                                                  engine::Vec3 hitPoint, float headTolerance);
// Whether more than `minimumCount` colliders lie between two points. Only up to ten are counted.
bool IsBlockDir(engine::Vec3 from, engine::Vec3 to, engine::LayerMask mask, int minimumCount);
// Whether something that stops walkers lies within `distance` metres.
bool WallBlockDir(engine::Vec3 origin, engine::Vec3 direction, float distance);

}  // namespace Orvale::DUtil
