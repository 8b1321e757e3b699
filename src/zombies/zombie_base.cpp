#include "zombies/zombie_base.h"

#include <typeinfo>

#include "battle/boss_traits.h"
#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/game_hub.h"
#include "terms/effect_id.h"
#include "terms/model_status.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/eyes.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/body/zombie_sound_palette.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/protector.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

// The functions at the end are described because animation clips call them by name.
DESCRIBE(ZombieBase, zombieModel, minAnimSpeed, maxAnimSpeed, headTop, headPart, bodyPart, pelvis,
         SpecialPart, headCollider, mainMesh, lstMesh, maxMeshRandom, customTextures, customNormalMap,
         isInitPumpkin, isUsedMatFromCDN, hideShadow, size, zombieEquipment, zombieSbApEffControl, Eyes,
         SoundCtrl, HeadHP_Proportion, BodyPartHP_Proportion, DeadDone, DeadImmediately, AttackDone,
         ThrowDone, PowHitDone, ChangeStateDone, UnlockBeHit)

ZombieBase::ZombieBase() : weakpoints(std::make_shared<WeakPoints>()) {}
ZombieBase::~ZombieBase() = default;

bool ZombieBase::IsInAction() {
    return GameHub::instance()->gameCurState == GameState::GAME_STATE_ACTION_PHRASE;
}
bool ZombieBase::IsInBattle() {
    return IsInAction() || GameHub::instance()->gameCurState == GameState::GAME_STATE_IGM;  // paused
}

engine::Ref<ZombieBase>& ZombieBase::zbHighlightForTutor() {
    static engine::PerRun<engine::Ref<ZombieBase>> zombie;
    return *zombie;
}

bool& ZombieBase::highlightingForNewTutor() {
    static engine::PerRun<bool> highlighting;
    return *highlighting;
}

int& ZombieBase::zombieFullHealthCounter() {
    static engine::PerRun<int> counter;
    return *counter;
}

// ---- Properties of its kind

// The number of a text with the name of the kind. Players see other names, from EnemyNames.txt.
int ZombieBase::GetStringNameId(int model) {
    switch (ZombieModel{model}) {
        using enum ZombieModel;
        case CrawlCeiling:
            return 1015;
        case Rocky:
            return 1018;
        case Dog:
        case Deer:
        case Snail:
        case Worm:
            return 1016;
        case Machinist:
            return 1017;
        case Desmodus:
            return 5320;
        case Crocodile:
            return 1020;
        case Police:
            return 5319;
        case Boomer:
            return 172;
        case Toad:
            return 5337;
        case Scientist:
            return 5321;
        default:
            return 1013;
    }
}

bool ZombieBase::IsBoss() {
    _isBossType = BossTraits::Of(ZOMBIE_TYPE()).IsBoss();
    return _isBossType;
}

bool ZombieBase::CCImmune() { return BossTraits::Of(ZOMBIE_TYPE()).isUnstoppable; }

bool ZombieBase::IsRaidBoss_QZ2() {
    return IsBoss() && GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2;
}
bool ZombieBase::IsRaidbossBossWalk() const {
    return IsOneOf(ZOMBIE_TYPE(), {ZombieModel::RockyRaidboss, ZombieModel::ChiefRaidboss});
}
bool ZombieBase::IsFarmMode() const {
    return traits->isVehicle && GameHub::instance()->missiontype() == MissionType::FarmMode;
}

bool ZombieBase::IsFlyingZb() const { return traits->flies; }
bool ZombieBase::IsOnAir() const { return traits->isAloft; }
bool ZombieBase::CanEffectByFlame() const { return traits->burns; }
bool ZombieBase::CanEffectByRoot() const { return traits->isRootable; }
bool ZombieBase::isGreenBloodZombie() const { return traits->hasGreenBlood; }

// ---- Its bones

ZombieBase::ObjectRef ZombieBase::ZombieStick() const {
    if (!_zombieStick) _zombieStick = ZombieBone::Find(Object(), BonePartName::HeadTop);
    if (_zombieStick) return _zombieStick;
    const PartRef& highest = headPart ? headPart : bodyPart;
    _zombieStick = highest ? highest->Object() : Object();
    return _zombieStick;
}

ZombieBase::ObjectRef ZombieBase::GetBoneTransform(std::string_view boneName) const {
    return ZombieBone::Find(Object(), boneName);
}
std::string ZombieBase::GetLeftHandPath() const {
    return "Bip001 L Hand/Bip001 L Finger1/Bip001 L Finger11/Bip001 L Finger12";
}
std::string ZombieBase::GetRightHandPath() const {
    return "Bip001 R Hand/Bip001 R Finger1/Bip001 R Finger11/Bip001 R Finger12";
}
engine::Ref<engine::RigidBody> ZombieBase::bipRig() const {
    return bipTransform ? bipTransform->Get<engine::RigidBody>() : nullptr;
}

// ---- Health

// The director of the battle hears of the loss only down to 0, so that the damage beyond it doesn't count.
void ZombieBase::SetCurTotalHP(double value) {
    if (_curTotalHP >= 0) oldCurTotalHp = _curTotalHP;
    _curTotalHP = value;
    if (value < oldCurTotalHp && canLogDamage)
        Gameplay::instance()->ZombieBeHit(*this, oldCurTotalHp - std::max(value, 0.0));
    if (const auto hud = MainUIEvent::Current(); hud && IsBossType() && IsInitialized())
        hud->UpdateBossHeathBar(*this, /*isStart=*/false);
}

std::array<ZombieBase::Limb, 4> ZombieBase::Limbs() {
    using enum ZombiePart;
    return {{{LeftArmUpper, LeftArmBelow, curLArmHP, oldCurLArmHp, curLArmMidHP, curLArmBelowHP},
             {RightArmUpper, RightArmBelow, curRArmHP, oldCurRArmHp, curRArmMidHP, curRArmBelowHP},
             {LeftLegUpper, LeftLegBelow, curLLegHP, oldCurLLegHp, curLLegMidHP, curLLegBelowHP},
             {RightLegUpper, RightLegBelow, curRLegHP, oldCurRLegHp, curRLegMidHP, curRLegBelowHP}}};
}

std::optional<ZombieBase::Limb> ZombieBase::LimbOf(ZombiePart piece) {
    for (const Limb& limb : Limbs())
        if (piece == limb.upper || piece == limb.lower) return limb;
    return {};
}

// OnFrame shows the bars of this list one after the other.
void ZombieBase::UpdateListHpShow() {
    const auto share = static_cast<float>(_curTotalHP / totalHP);
    if (share > 0)
        listHpShow.push_back({share, ShowHPType::Total});
    else
        AddFinalBehit();
}

// However many hits report the death, the empty bar is shown only once.
void ZombieBase::AddFinalBehit() {
    const PosShowHP empty;
    if (!IsOneOf(empty, listHpShow)) listHpShow.push_back(empty);
}

// ---- The state manager of a classic enemy

ZombieState ZombieBase::GetCurrentState() const {
    return stateManager ? stateManager->currentState : ZombieState::Idle;
}

// Returns false if the enemy has no state manager of this type yet.
bool ZombieBase::ReuseStateManager(const std::type_info& type) {
    ZombieStateManager* manager = stateManager.get();
    if (!manager || typeid(*manager) != type) return false;
    manager->ReuseHandler(*this);
    return true;
}

void ZombieBase::TakeStateManager(std::shared_ptr<ZombieStateManager> manager) {
    if (stateManager) stateManager->Deactive();
    stateManager = std::move(manager);
    stateManager->SetHandler(*this);
}

}  // namespace Orvale
