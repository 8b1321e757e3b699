#include "zombies/body/ragdoll_stand_up_helper.h"

#include "engine/animation/animator.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"
#include "engine/physics/ragdoll.h"
#include "engine/physics/rigid_body.h"
#include "game/helpers/d_define.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(RagdollStandUpHelper, TimeTransform)

namespace {

// The place where the enemy can stand: the nearest place on the navigation mesh if it is less than kNearMesh
// away, else the ground or the object below him.
Vec3 GroundUnder(Vec3 spine, const engine::NavigationAgent& agent) {
    constexpr float kNearMesh = 1, kDeepest = 5;  // metres
    if (const auto onMesh = engine::Navigation::Nearest(spine, kNearMesh, {agent.Type(), agent.Areas()}))
        return *onMesh;
    const auto hit = engine::Physics::Raycast(spine, -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
    return hit ? hit->point : spine;
}

}  // namespace

RagdollStandUpHelper& RagdollStandUpHelper::Of(ZombieNormalNew& zombie) {
    const auto existing = zombie.Get<RagdollStandUpHelper>();
    return existing ? *existing : *zombie.Object().Add<RagdollStandUpHelper>();
}

void RagdollStandUpHelper::Play(ZombieNormalNew& zombie) {
    const engine::SceneObject& spine = *zombie.GetBoneTransform("Bip001 Spine");
    const bool isOnItsBack = spine.Forward().y >= 0;
    const Vec3 toHead = spine.Up().Flat().Normalized();
    const Vec3 ground = GroundUnder(spine.Position(), *zombie.NewAgent);
    // A body on its back gets up towards its feet, and a body on its face towards its head.
    if (toHead != Vec3{}) zombie.desRot = Rotation::Look(isOnItsBack ? -toHead : toHead);

    // Recover moves the bones back, and SetPlace moves them with the enemy's object. So the places of the
    // limbs are saved before, and set again afterwards. Parents come first, because they take their children
    // along.
    struct Lying {
        engine::SceneObject* bone;
        Vec3 position;
        Rotation turn;
    };
    std::vector<Lying> limbs;
    for (const auto& body : zombie.BipRigidbodies)
        limbs.push_back({&body->Object(), body->Position(), body->Turn()});
    zombie.SetRagdollEnable(false);
    Get<engine::Ragdoll>()->Recover();
    Object().SetPlace(ground, zombie.desRot);
    for (const auto& [bone, position, turn] : limbs) bone->SetPlace(position, turn);

    blend.emplace(*zombie.Pelvis);
    Begin(TimeTransform);
    zombie.animator->SetEnabled(true);
    zombie.SetFloat(DAnimParam::StandUpFace, isOnItsBack ? 0 : 1);  // chooses the clip of getting up
    zombie.animator->Play(DAnimParam::Revive);
}

void RagdollStandUpHelper::Follow(ZombieNormalNew& zombie, Vec3 from, const Rotation& turn) {
    constexpr float kSeconds = 0.25f;
    blend.emplace(*zombie.Pelvis);  // the present place is the goal of the blend, so it is read first
    zombie.Pelvis->SetPlace(from, turn);
    Begin(kSeconds);
}

// Begins the blend.
void RagdollStandUpHelper::Begin(float seconds) {
    blend->ragdollToMecanimBlendTime = seconds;
    blend->Setup();
    SetEnabled(true);
}

void RagdollStandUpHelper::OnLateFrame() {
    if (blend) blend->LateUpdate();
    if (!blend || !blend->IsPlaying()) SetEnabled(false);
}

}  // namespace Orvale
