#pragma once

#include "engine/animation/curve.h"
#include "skills/frame/skill_launch.h"
#include "terms/e_popup.h"

namespace Orvale {

class GunController;
class PlayerController;
class SkillManager;
class ZombieBase;
struct ZombieBehitEvent;

// A skill that a hit of the player's gun can trigger. Most skills derive from SkillFamily.
//
// There are two kinds of objects of this class. The object in the skill's template is never in the battle: it
// only creates skills. SkillManager asks it to do so when the skill is triggered. The live skill that it
// creates is a copy, which stays until the battle ends.
class BaseSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Which skill this is. The enumeration DamageType has a value for each skill, which is also the kind of
    // its damage.
    virtual Orvale::DamageType DamageType() const = 0;
    // The name that the HUD shows. With None, the HUD chooses the name by the DamageType.
    virtual ePopup PopupType() const = 0;

    // ---- SkillManager calls these for the object in the template
    // Gives the live skill, or nothing if the skill can't start now. In that case it has no cooldown, and the
    // next hit may trigger it.
    virtual engine::Ref<BaseSkill> CreateSkill(SkillManager& manager, const ZombieBehitEvent& hit) = 0;
    virtual void LoadPrefabExtends() {}  // loads what else the skill needs, before it is triggered
    // How many numbers a skin lists for this skill after its chance, damage and cooldown.
    virtual int GetOtherValueCount() const { return 0; }

    // ---- These are called for live skills
    // Starts the skill and shows its name on the HUD. The first Init also stores the enemy and the damage in
    // `launch`.
    virtual void Init(ZombieBase* target, PlayerController* player, double damage);
    virtual void Init(PlayerController* player);
    // Starts one of the skills Prism and BrutalBeast. Their numbers have columns of their own in the table of
    // skins, and SkillManager keeps them.
    virtual void InitFromSkin(SkillManager&, PlayerController* owner, double gunDamage) {
        Init(/*target=*/nullptr, owner, gunDamage);
    }
    virtual void Despawn();                        // ends the skill and removes its object
    virtual bool OnPlayerDead() { return false; }  // true if the skill has saved the player from his death
    // Whether the skill repeats itself until the battle ends, without further hits.
    virtual bool GoesOn() const { return false; }
    bool IsActive() const { return isActive; }  // from Init to Despawn
    void ShowPopupDamage() const;               // in spite of the name, shows the skill's name on the HUD

    engine::Ref<PlayerController> player;
    engine::Template* original = nullptr;  // the template that contains this object; null for a live skill

protected:
    void OnFrame() override;

    // Whether the skill can't start after this hit. If so, its cooldown ends at once.
    bool Refuses(SkillManager& manager, const ZombieBehitEvent& hit) const;
    // A skill can override this if it has conditions of its own.
    virtual bool MayStart(const ZombieBehitEvent&) const { return true; }
    // The live skill of this kind that the manager already has, else a new one.
    engine::Ref<BaseSkill> LiveInstance(const SkillManager& manager) const;
    engine::Ref<BaseSkill> NewInstance() const;  // copies the skill's template
    // Calls Init with the enemy, the player and the damage of the hit.
    void BeginWith(const ZombieBehitEvent& hit);

    void Begin(PlayerController* owner);  // does the same as Init, but the HUD doesn't show the skill's name

    engine::TemplateRef nameParticlePrefab;  // an effect that Init adds to the skill's name on the HUD
    // Knows the latest hit that triggered the skill. The skill's things share it.
    std::shared_ptr<SkillLaunch> launch = std::make_shared<SkillLaunch>();
    engine::Ref<GunController> gunController;  // the player's gun

private:
    bool isActive = false;
};

// How a skill shakes the camera. CameraController::StartShakeCameraV2 explains the fields.
struct ShakeCameraData {
    DESCRIBED_RECORD()
    engine::Curve shakeAmplitudeCurve;                            // without keys, the shake dies away evenly
    engine::Vec3 shakeAmplitudePosition, shakeAmplitudeRotation;  // metres, degrees
    float shakeFrequency = 1, shakeDuration = 1;                  // about how many swings a second; seconds
    bool loop = false;  // whether the shake goes on until CameraController::StopShaking

    void Play(GunController& gun) const;  // ends a shake that is still running
};

// An enemy whom an effect reaches, and his distance from the effect's centre in metres.
struct ZombieSkillAffect {
    float distance;
    engine::Ref<ZombieBase> zombie;
};

}  // namespace Orvale
