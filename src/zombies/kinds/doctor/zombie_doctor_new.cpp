#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/scene/template.h"
#include "loading/bundle_util.h"
#include "terms/effect_id.h"
#include "terms/equipment_type_new.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/gear/zombie_equipment_new.h"

namespace Orvale {

// When he is near enough he drinks from his flask, and becomes a far stronger enemy who never flinches.
class ZombieDoctorNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetLevelState();
        hPBarScaleMutilply = 1;
        EffectDrinking->SetActive(false);
        return hasStarted;
    }

    void ShowHPBar() override {
        ZombieNormalNew::ShowHPBar();
        if (zbLevel == kGrownLevel) ScaleHealthBar({hPBarScaleMutilply, 1, 1});
    }
    bool CanParasitic() override { return zbLevel == 1 && ZombieNormalNew::CanParasitic(); }
    void EquipmentNewDead(EquipmentTypeNew type) override {
        ZombieNormalNew::EquipmentNewDead(type);
        if (type == EquipmentTypeNew::R_LaboratoryContainer) EffectDrinking->SetActive(false);
    }

    void BeginEffectDrink() {
        EffectDrinking->SetActive(true);
        zombieEquipmentNew->BeginEffectDrink();
    }
    void EndEffectDrink() { zombieEquipmentNew->EndEffectDrink(); }

    void TransformPlayEffect() {
        if (const auto effect = EffectPoolManager::instance()->SpawnEff(effTransformPrefab)) {
            effect->SetPlace(Position(), Turn());
            effect->SetLocalScale(Object().Scale());
        }
    }

    void TransformDone() {
        constexpr EffectID kBursting{1146}, kRoar{1143};
        EffectDrinking->SetActive(false);
        zombieEquipmentNew->ForcedDropItem(EquipmentTypeNew::R_LaboratoryContainer);
        const float pitch = engine::Random::Range(-0.1f, 0.1f);
        Sound(kBursting, pitch);
        Sound(kRoar, pitch, 1, 0.75f);

        TakeGrownRow();
        if (IsOneOf(ShowHPType::Total, listHpShow, &PosShowHP::hpType)) {
            listHpShow.push_back({1, ShowHPType::Total});
        } else {
            listHpShow.clear();
            indexShowHPBar = 0;
        }
        SoundManager::instance()->RemoveLoopSoundZombie(*this);
        ClearBools({DAnimParam::InBlockStep, DAnimParam::IsDropEquipment, DAnimParam::IsBehit,
                    DAnimParam::IsBehitSkill});
        SetLevelState();
    }

private:
    static constexpr int kGrownRow = 36, kGrownLevel = 3;

    void OnCreate() override {
        effTransformPrefab = BundleUtil::LoadGameObjectFromBundle("Z_Doctor_New", "Eff_Transform");
        if (effTransformPrefab) EffectPoolManager::instance()->InitOneTime(effTransformPrefab, 5);
        ZombieNormalNew::OnCreate();
    }

    void TakeGrownRow() {
        const double before = zombieConfig->totalHP;
        zombieConfig = ConfigManager::instance()->configZombie()->GetZombieRecord(zombieID = kGrownRow);
        zbLevel = zombieConfig->level;
        hPBarScaleMutilply = static_cast<float>(zombieConfig->totalHP / before);
        SetApplyRootMotion(zombieConfig->applyRootMotion);
        Object().SetLocalScale(zombieConfig->scale);
        misspart = ZombiePart::None;
        numOfDeadPart = 0;
        RestoreParts();
        SetupZombieHP();
        ShowLevel();
        SetOriginalSpeed(zombieConfig->zombieSpeed);
        CalcularMoveSpeed(true);
    }

    // Grown, he keeps the flask's equipment state: its blow is his fist's.
    void SetLevelState() {
        if (zbLevel != kGrownLevel) return;
        LevelState = kGrownLevel;
        equipmentState = EquipmentState::R_LaboratoryContainer;
        UpdateLevelState(1);
        UpdateEquipmentState(1);
        LockFlinches();
    }

    ObjectRef EffectDrinking;
    engine::TemplateRef effTransformPrefab;
    float hPBarScaleMutilply = 1;
};
DESCRIBE(ZombieDoctorNew, EffectDrinking)

// A state of the doctor's with two moments.
class DoctorMoments : public ZombieStateBehaviour<ZombieDoctorNew> {
    DESCRIBED(engine::StateBehaviour)
protected:
    virtual void AtMoment(bool isFirst) = 0;
    void Enter() override { passed = 0; }

private:
    void Frame(float progress) final {
        if (!IsFading() && passed < normalizedTimes.size() && progress >= normalizedTimes[passed])
            AtMoment(passed++ == 0);
    }

    std::vector<float> normalizedTimes;
    std::size_t passed = 0;
};
DESCRIBE(DoctorMoments, normalizedTimes)

class OnDrink : public DoctorMoments {
    DESCRIBED(DoctorMoments)
    void Enter() override {
        DoctorMoments::Enter();
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->SetBool(DAnimParam::IsDropEquipment, false);
        zombie->Sound(EffectID::DocDrink, engine::Random::Range(-0.1f, 0.1f));
    }
    void AtMoment(bool isFirst) override { isFirst ? zombie->BeginEffectDrink() : zombie->EndEffectDrink(); }
    void Exit() override { zombie->EndEffectDrink(); }
};
DESCRIBE(OnDrink)

class OnTransform : public DoctorMoments {
    DESCRIBED(DoctorMoments)
    void AtMoment(bool isFirst) override {
        if (!zombie->isDead()) isFirst ? zombie->TransformPlayEffect() : zombie->TransformDone();
    }
    void Exit() override { zombie->SetBool(DAnimParam::InBlockStep, false); }
};
DESCRIBE(OnTransform)

}  // namespace Orvale
