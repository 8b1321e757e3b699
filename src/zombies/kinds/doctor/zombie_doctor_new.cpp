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

// When the doctor is near enough to the player, he drinks from his flask and grows. From then on he has the
// values of another row of the table of enemies (kGrownRow), and never flinches. If the player shoots the
// flask out of his hand before, he can't drink.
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
    // Parasites can settle only on a doctor of level 1.
    bool CanParasitic() override { return zbLevel == 1 && ZombieNormalNew::CanParasitic(); }
    // Called when he loses something that he carries. `R_LaboratoryContainer` is the flask.
    void EquipmentNewDead(EquipmentTypeNew type) override {
        ZombieNormalNew::EquipmentNewDead(type);
        if (type == EquipmentTypeNew::R_LaboratoryContainer) EffectDrinking->SetActive(false);
    }

    void BeginEffectDrink() {
        EffectDrinking->SetActive(true);
        zombieEquipmentNew->BeginEffectDrink();
    }
    void EndEffectDrink() { zombieEquipmentNew->EndEffectDrink(); }

    // ---- He grows in two steps: a cloud hides him, and in the cloud he changes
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
        Sound(kRoar, pitch, /*volume=*/1, /*delay=*/0.75f);

        TakeGrownRow();
        // `listHpShow` has the values that wait to be shown on his health bars. If his whole health is among
        // them, it is shown as full afterwards. Otherwise nothing needs to be shown any more.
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
    static constexpr int kGrownRow = 36;   // the row of the table of enemies whose values he takes
    static constexpr int kGrownLevel = 3;  // the level in this row

    void OnCreate() override {
        constexpr int kCopies = 5;  // made before they are needed
        effTransformPrefab = BundleUtil::LoadGameObjectFromBundle("Z_Doctor_New", "Eff_Transform");
        if (effTransformPrefab) EffectPoolManager::instance()->InitOneTime(effTransformPrefab, kCopies);
        ZombieNormalNew::OnCreate();
    }

    void TakeGrownRow() {
        const double healthBefore = zombieConfig->totalHP;
        zombieID = kGrownRow;
        zombieConfig = ConfigManager::instance()->configZombie()->GetZombieRecord(zombieID);
        zbLevel = zombieConfig->level;
        hPBarScaleMutilply = static_cast<float>(zombieConfig->totalHP / healthBefore);
        SetApplyRootMotion(zombieConfig->applyRootMotion);
        Object().SetLocalScale(zombieConfig->scale);
        misspart = ZombiePart::None;  // parts that were shot off grow again
        numOfDeadPart = 0;
        RestoreParts();
        SetupZombieHP();
        ShowLevel();
        SetOriginalSpeed(zombieConfig->zombieSpeed);
        CalcularMoveSpeed(/*randomAnim=*/true);  // chooses one of the clips for his new speed
    }

    // Sets the animator to the clips of the grown doctor. He has thrown the flask away, but strikes with his
    // fist as he did with the flask. So he keeps the equipment state of the flask.
    void SetLevelState() {
        if (zbLevel != kGrownLevel) return;
        LevelState = kGrownLevel;
        equipmentState = EquipmentState::R_LaboratoryContainer;
        UpdateLevelState(/*blend=*/1);
        UpdateEquipmentState(/*blend=*/1);
        LockFlinches();
    }

    ObjectRef EffectDrinking;                // shows while he drinks
    engine::TemplateRef effTransformPrefab;  // the cloud in which he grows
    float hPBarScaleMutilply = 1;            // the width of his health bar; it grows with his health
};
DESCRIBE(ZombieDoctorNew, EffectDrinking)

// The base class for two states of the doctor's animator. In each of them something happens at two moments of
// the clip.
class DoctorMoments : public ZombieStateBehaviour<ZombieDoctorNew> {
    DESCRIBED(engine::StateBehaviour)
protected:
    virtual void AtMoment(bool isFirst) = 0;
    void Enter() override { passed = 0; }

private:
    void Frame(float progress) final {
        if (IsFading() || passed >= normalizedTimes.size() || progress < normalizedTimes[passed]) return;
        const bool isFirst = passed == 0;
        ++passed;
        AtMoment(isFirst);
    }

    std::vector<float> normalizedTimes;  // the two moments, as parts of the clip
    std::size_t passed = 0;              // how many of these moments have come
};
DESCRIBE(DoctorMoments, normalizedTimes)

class OnDrink : public DoctorMoments {
    DESCRIBED(DoctorMoments)
    void Enter() override {
        DoctorMoments::Enter();
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->SetBool(DAnimParam::IsDropEquipment, false);
        zombie->Sound(EffectID::DocDrink, /*addPitch=*/engine::Random::Range(-0.1f, 0.1f));
    }
    void AtMoment(bool isFirst) override {
        if (isFirst)
            zombie->BeginEffectDrink();
        else
            zombie->EndEffectDrink();
    }
    void Exit() override { zombie->EndEffectDrink(); }
};
DESCRIBE(OnDrink)

class OnTransform : public DoctorMoments {
    DESCRIBED(DoctorMoments)
    void AtMoment(bool isFirst) override {
        if (zombie->isDead()) return;
        if (isFirst)
            zombie->TransformPlayEffect();
        else
            zombie->TransformDone();
    }
    void Exit() override { zombie->SetBool(DAnimParam::InBlockStep, false); }
};
DESCRIBE(OnTransform)

}  // namespace Orvale
