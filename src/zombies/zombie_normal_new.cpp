#include "zombies/zombie_normal_new.h"

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "core/material_helper.h"
#include "effects/effect_pool_manager.h"
#include "effects/health_bar.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/controller.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/input/screen.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/ragdoll.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/shadow_controller.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/cuts/detached_part.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/d_anim_param.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

DESCRIBE(ZombieNormalNew, animator, NewAgent, CheckAgent, Agent, Pelvis, rays, seeDetects, ModelsByLevel,
         ColorsByLevel, BipColliders, BipRigidbodies, headJoint, clips)

ZombieNormalNew::ZombieNormalNew() = default;
ZombieNormalNew::~ZombieNormalNew() = default;

bool ZombieNormalNew::UsesSharedAnimator(ZombieModel zombieModel) {
    using enum ZombieModel;
    return IsOneOf(zombieModel, {Homeless, Police, NormalMale, NormalFemale, Hazmat, Beggar, Worker, ChefNew,
                                 TransitPoliceNew, ArmyNew, SecretaryNew, Doctor, Nurse_New});
}

std::string ZombieNormalNew::GetRuntimeAnimatorName(ZombieModel zombieModel) {
    switch (zombieModel) {
        using enum ZombieModel;
        case NormalFemale:
        case SecretaryNew:
        case Nurse_New:
            return "Z_Animator_Normal_Female.overrideController";
        case NormalMale:
        case Beggar:
            return "Z_Animator_Normal_Male.overrideController";
        case ChefNew:
            return "Z_Animator_Normal_Chef.overrideController";
        case Police:
            return "Z_Animator_Police.overrideController";
        case Doctor:
            return "Z_Animator_Doctor.overrideController";
        default:
            return "Z_Animator_Normal.controller";
    }
}

// ---- A life

void ZombieNormalNew::PrepareTemplate() {
    for (const std::string_view bone :
         {"Bip001", "Bip001 Pelvis", "Bip001 Spine", "Bip001 Head", "Bip001 Footsteps"})
        if (!ZombieBone::Find(Object(), bone))
            engine::log::Error(engine::Format("--> zombie: {0} has no bone \"{1}\"", Name(),
                                              ZombieBone::NameInSkeleton(bone)));
    FindUsualParts();
    RefreshFastColliders();
    const auto collect = [this]<class T>(std::vector<Ref<T>>& list) {
        if (!list.empty()) return;
        for (const Ref<T>& entry : Object().GetAllBelow<T>(/*withInactive=*/true)) {
            const bool isOnBone = entry->Object().Layer() == engine::Index(DLayer::Bip);
            if (isOnBone && &entry->Object() != &Object()) list.push_back(entry);
        }
    };
    collect(BipColliders);
    collect(BipRigidbodies);
    if (!headJoint && headCollider) headJoint = headCollider->Get<engine::Joint>();
    LoadSounds();
}

// Parts that the template doesn't name are where the template Prefab/Zombie/Upright has them.
void ZombieNormalNew::FindUsualParts() {
    const auto fill = []<class T>(Ref<T>& field, const ObjectRef& object) {
        if (!field && object) field = object->Get<T>();
    };
    fill(animator, Object());
    fill(NewAgent, Object());
    fill(mainMesh, Object());
    fill(CheckAgent, Find("CheckAgent"));
    fill(headCollider, ZombieBone::Find(Object(), BonePartName::Head));
    if (!Pelvis) Pelvis = ZombieBone::Find(Object(), BonePartName::Pelvis);
}

void ZombieNormalNew::OnCreate() {
    FindUsualParts();
    ZombieBase::OnCreate();
    boxCollider = Get<engine::BoxCollider>();
    rigidbody = Get<engine::RigidBody>();
    ragdoll = Get<engine::Ragdoll>();
    zombieEquipmentNew = Get<ZombieEquipmentNew>();
    for (const auto& agent : {NewAgent, CheckAgent})
        if (agent) agent->SetEnabled(false);
    EnableShadow(false);
}

void ZombieNormalNew::InitBody(int zombieid, double biasHealth, ZombieEgg* egg, int wave) {
    ZombieBase::Init(zombieid, biasHealth, egg, wave);
    // The sound manager finds these sounds by the names of the bundle and the file.
    for (const auto& clip : clips) {
        const std::string fileName = clip->Path().substr(clip->Path().rfind('/') + 1);
        SoundManager::instance()->SetFreeAudioClip(zombieConfig->bundleName + "|" + fileName, clip);
    }
    SetRagdollEnable(false);
    EnableShadow(false);
    animator->SetEnabled(false);  // the enemy may wait for minutes until his wave comes
}

void ZombieNormalNew::Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) {
    InitBody(zombieid, biasHealth, egg, wave);
    const auto& pool = ZombiePoolManager::Instance();
    if (pool && UsesSharedAnimator(ZOMBIE_TYPE())) {
        const auto shared = pool->DicAnimators.find(GetRuntimeAnimatorName(ZOMBIE_TYPE()));
        const bool isLoaded = shared != pool->DicAnimators.end() && shared->second;
        if (isLoaded && shared->second != animator->GetController()) animator->SetController(shared->second);
    }
    minAnimSpeed = 0;
    // The deaths in which the body falls as a ragdoll.
    myRagdollState =
        RagdollState::DeadByShortGun | RagdollState::DeadSpecialState | RagdollState::DeadBySkill;
    curDistanceToTarget = kFarAway;
    InitAgent();
    ShowLevel();
}

bool ZombieNormalNew::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                  float zombieRotate) {
    // Each Despawn sets `_needRebindAnimator`, because the next enemy who uses the object has to start with a
    // new animator.
    const bool wasUsedBefore = std::exchange(_needRebindAnimator, false);
    if (wasUsedBefore) {
        // BaseInit counts waves from 0, and `zombie_WaveInBattle` counts them from 1.
        BaseInit(zombieID, biashealth, /*egg=*/nullptr, zombie_WaveInBattle - 1);
        minAnimSpeed = 0;
        animator->BeginAnew();
    }
    NewAgent->SetEnabled(false);
    BeginLife(zombieID, appType, pos, index, zombieRotate);
    Object().SetPlace(pos, engine::Rotation::Euler(0, zombieRotate, 0));
    Object().SetLocalScale(zombieConfig->scale);
    LossyRadius = GetRadius();
    initZombieState = InitState::INIT_END;
    isStartedAction = true;
    isDespawned = false;

    RestoreBody();
    StartAnimator(appType);
    StartWalker();
    StartGear();
    if (IsRaging()) SetSlowMotion(kSpeedInRage);  // the player rages, which slows all enemies
    return true;
}

void ZombieNormalNew::RestoreBody() {
    SetRagdollEnable(false);
    ApplySlowMotion(/*slowmotion=*/false);
    if (ragdoll) ragdoll->Recover();
    myRagdollEff.reset();
    hasFallen = false;
    frameStartCheckWaitingRevive.reset();
    counterCheckWaitingRevive.reset();
    ListIsReviving.clear();

    misspart = ZombiePart::None;
    ResetHP();
    RestoreParts();
    SetBoxCollierDefault();
    rigidbody->SetKinematic(true);
    _beHitPart.clear();
    listHpShow.clear();
    indexShowHPBar = 0;

    ShowHeadPumpkin(/*value=*/true, /*setHasPumpkin=*/true);  // if an event gives pumpkins to enemies
    SetNormalTex();
    SetColor(engine::Colour::White());
    ShowLevel();
    SetDissolve(1);  // the whole body shows again
    EnableShadow(true);
}

void ZombieNormalNew::RestoreParts() {
    for (const auto& dismemberment : dismemberments) {
        dismemberment->OnStartAction();
        dismemberment->ExplodePartCallback = [this](Vec3 point) {
            if (LastShotPlayer)
                ZombieEffect::instance()->PlayEffectPartExplodeBlood(LastShotPlayer, point,
                                                                     /*facing=*/{}, /*scale=*/{});
        };
        dismemberment->DismemberPartCallback = [this](DetachedPart& piece) {
            if (LastShotPlayer) LastShotPlayer->gun->OnPartCutOff(piece);
        };
    }
    RemoveHoleCap();
    for (const PartRef& detector : listParts) {
        detector->Object().SetActive(true);
        detector->EnableDetect();
    }
    bodyState = BodyState::Full;
    SetFloat(DAnimParam::BodyState, 0);
    boxCollider->SetEnabled(true);
}

void ZombieNormalNew::StartAnimator(AppearanceType appType) {
    animator->SetEnabled(true);
    animator->SetSpeed(1);
    IsSpecicalState = _isAppear = false;
    SetTrigger(DAnimParam::Appear);
    SetAppearanceType(appType);
    if (appType == AppearanceType::Broken_Ceiling)
        SetInteger(DAnimParam::BrokenCeilingType, engine::Random::Range(0, 2));  // chooses one of two clips
}

void ZombieNormalNew::StartWalker() {
    wasWalking = false;
    curDistanceToTarget = kFarAway;
    FindAndGoToTarget();
    DesPosition = ShuffledDestination();
    NewAgent->SetStoppingDistance(0);
    constexpr float kTolerance = 0.1f;  // metres
    const auto ground =
        engine::Navigation::Nearest(Position(), kTolerance, {NewAgent->Type(), NewAgent->Areas()});
    SetBool(DAnimParam::IsOnNavMesh, ground.has_value());
    SetApplyRootMotion(zombieConfig->applyRootMotion);
    desRot = Turn();
    velocityDesRot = {};
    ResetCheckPositionAvailable();
}

void ZombieNormalNew::StartGear() {
    LevelState = zbLevel;
    if (zombieEquipmentNew) {
        zombieEquipmentNew->Init(*this);
        CheckOverrideEquipmentState(zombieEquipmentNew->GetOverrideEquipmentState());
    }
    UpdateLevelState(/*blend=*/1);  // at once
    CalcularMoveSpeed(/*randomAnim=*/true);
}

void ZombieNormalNew::SetAppearanceType(AppearanceType type) {
    ZombieBase::SetAppearanceType(type);
    SetInteger(DAnimParam::AppearType, engine::Index(type));
}

void ZombieNormalNew::OnFrame() {
    ZombieBase::OnFrame();
    if (!IsActing()) return;
    UpdateRotation();
    UpdateAddWaitingRevive();
}

void ZombieNormalNew::OnLateFrame() {
    ZombieBase::OnLateFrame();
    if (IsActing()) UpdateIsTargetReached();
}

void ZombieNormalNew::OnDestroy() {
    if (CheckAgent) CheckAgent->Object().Destroy();  // a searching agent is no child of the enemy
    if (zombieEquipmentNew) zombieEquipmentNew->ForcedDestroy();
}

// ---- The look

// A kind has the models of its levels in a list. Enemies of higher levels begin again with the first model.
void ZombieNormalNew::ShowLevel() {
    if (!ModelsByLevel.empty()) {
        const auto level = static_cast<std::size_t>(std::max(zbLevel - 1, 0));
        const auto& model = ModelsByLevel[level % ModelsByLevel.size()];
        if (mainMesh->Shown() != model) mainMesh->SetModel(model);
    }
    SetColorCloth();
}

void ZombieNormalNew::ScaleHealthBar(Vec3 times) {
    if (const auto bar = EffectPoolManager::instance()->GetHPBarByGo(*GetHpObject())) bar->SetSize(times);
}

void ZombieNormalNew::SetColorCloth() {
    if (HasClothColour()) SetColorCloth(ColorsByLevel[static_cast<std::size_t>(zbLevel - 1)]);
}

void ZombieNormalNew::SetColorCloth(engine::Colour colour) {
    if (!HasClothColour()) return;
    for (const auto& mesh : replaceSkinMesh) {
        engine::Material& material = mesh->OwnMaterial();
        if (IsCloth(material)) MaterialHelper::SetColor(material, MaterialPropertyEnum::ColorCloth, colour);
    }
}

void ZombieNormalNew::EnableShadow(bool on) {
    if (shadowController) shadowController->EnableShadow(on);
}

void ZombieNormalNew::ForedUpdateShadow(bool on) {
    if (shadowController) shadowController->ForedUpdateShadow(on);
}

ZombieBase::ObjectRef ZombieNormalNew::GetBoneTransform(std::string_view boneName) const {
    const ObjectRef bone = ZombieBase::GetBoneTransform(boneName);
    return bone ? bone : &Object();
}

// At least one point of the enemy must be on the screen, and at least one must not be hidden by a wall. This
// need not be the same point.
bool ZombieNormalNew::IsSaw() {
    const engine::Camera& camera = *GameHub::instance()->player->mainCamera;
    const engine::Vec2 screen = engine::Screen::Size();
    const auto isInView = [&](const ObjectRef& point) {
        const Vec3 at = camera.ToScreen(point->Position());
        return at.z > 0 && at.x >= 0 && at.x <= screen.x && at.y >= 0 && at.y <= screen.y;
    };
    const auto isClear = [&](const ObjectRef& point) {
        return !IsBlocked(camera.Position(), point->Position(), DDefine::WallLayerMask);
    };
    return std::ranges::any_of(seeDetects, isInView) && std::ranges::any_of(seeDetects, isClear);
}

// ---- The animator

// The kind with two heads overrides these functions, because each of its heads has an animator of its own.
void ZombieNormalNew::SetBool(engine::NameHash id, bool value) { animator->SetBool(id, value); }
void ZombieNormalNew::SetFloat(engine::NameHash id, float value) { animator->SetFloat(id, value); }
void ZombieNormalNew::SetInteger(engine::NameHash id, int value) { animator->SetInt(id, value); }
void ZombieNormalNew::SetTrigger(engine::NameHash id) { animator->SetTrigger(id); }
void ZombieNormalNew::ResetTrigger(engine::NameHash id) { animator->ResetTrigger(id); }
bool ZombieNormalNew::GetBool(engine::NameHash id) const { return animator->GetBool(id); }
bool ZombieNormalNew::InBlockStep() const { return GetBool(DAnimParam::InBlockStep); }

void ZombieNormalNew::ClearBools(std::initializer_list<engine::NameHash> ids) {
    for (const engine::NameHash id : ids) SetBool(id, false);
}

bool ZombieNormalNew::HasLayer(int layer) const {
    return layer < std::ssize(animator->GetController()->Graph().layers);
}

void ZombieNormalNew::SetLayerWeight(int layer, float weight) {
    if (HasLayer(layer)) animator->SetLayerWeight(layer, weight);
}

float ZombieNormalNew::GetLayerWeightVal(int layer) const {
    return HasLayer(layer) ? animator->LayerWeight(layer) : 0;
}

// ---- The box around the enemy (sizes in metres)

void ZombieNormalNew::SetBoxCollierDefault() {
    RestoreBoxCollierCenter();
    boxCollider->SetSize({1, 2, 1});
}

void ZombieNormalNew::SetBoxCollierLostLeg() {
    boxCollider->SetCentre({0, 0.5f, 0});
    boxCollider->SetSize({1, 1, 3});
}

// Moves the box to the pelvis, but not while the enemy is thrown into the air. If he is thrown as he climbs
// out of the ground, his pelvis is still below it, and a box down there would let him fall through the
// ground.
void ZombieNormalNew::UpdateBoxCollierCenter() {
    if (!isThrowUp) boxCollider->SetCentre(Object().ToLocal(Pelvis->Position()));
}
void ZombieNormalNew::RestoreBoxCollierCenter() { boxCollider->SetCentre({0, 1, 0}); }

void ZombieNormalNew::UpdateBoxCollider() {
    UpdateBoxCollierCenter();
    _isAppear = true;
}

void ZombieNormalNew::EndUpdateBoxCollider() {
    RestoreBoxCollierCenter();
    _isAppear = false;
}

}  // namespace Orvale
