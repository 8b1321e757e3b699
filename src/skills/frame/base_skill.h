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

// A skill that a hit has triggered. SkillManager asks the one in the template to make it; it then lives
// until the battle ends. Most skills derive from SkillFamily.
class BaseSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual Orvale::DamageType DamageType() const = 0;
    virtual ePopup PopupType() const = 0;

    // ---- Of the one in the template
    // Absent when it refuses. Its roll doesn't count then: the next hit may bring the skill.
    virtual engine::Ref<BaseSkill> CreateSkill(SkillManager& manager, const ZombieBehitEvent& hit) = 0;
    virtual void LoadPrefabExtends() {}
    virtual int GetOtherValueCount() const { return 0; }  // in its row of a skin

    // ---- Of a live one
    virtual void Init(ZombieBase* target, PlayerController* player, double damage);
    virtual void Init(PlayerController* player);
    // Of prism and beasts, whose numbers have columns of their own in a skin's row: the manager knows them.
    virtual void InitFromSkin(SkillManager&, PlayerController* owner, double gunDamage) {
        Init(nullptr, owner, gunDamage);
    }
    virtual void Despawn();
    virtual bool OnPlayerDead() { return false; }  // true: it has saved him
    virtual bool GoesOn() const { return false; }  // by a clock of its own, until the battle ends
    bool IsActive() const { return isActive; }     // from Init to Despawn
    void ShowPopupDamage() const;

    engine::Ref<PlayerController> player;
    engine::Template* original = nullptr;  // in which this one stands; a live one has none

protected:
    void OnFrame() override;  // despawns it when the game has ended

    // A drone's hit and one without damage bring no skill, and a skill may have reasons of its own.
    bool Refuses(SkillManager& manager, const ZombieBehitEvent& hit) const;
    virtual bool MayStart(const ZombieBehitEvent&) const { return true; }
    // The one that the manager has live already, else a new copy of this one.
    engine::Ref<BaseSkill> LiveInstance(const SkillManager& manager) const;
    engine::Ref<BaseSkill> NewInstance() const;
    void BeginWith(const ZombieBehitEvent& hit);  // a live one begins with what has set it off

    void Begin(PlayerController* owner);  // as Init, but the HUD doesn't name the skill

    engine::TemplateRef nameParticlePrefab;
    std::shared_ptr<SkillLaunch> launch = std::make_shared<SkillLaunch>();  // of the latest roll
    engine::Ref<GunController> gunController;

private:
    bool isActive = false;
};

// How a skill shakes the camera.
struct ShakeCameraData {
    DESCRIBED_RECORD()
    engine::Curve shakeAmplitudeCurve;
    engine::Vec3 shakeAmplitudePosition, shakeAmplitudeRotation;
    float shakeFrequency = 1, shakeDuration = 1;
    bool loop = false;

    void Play(GunController& gun) const;  // in place of a shake that runs
};

// An enemy that an effect reaches, and how far it is from the effect's centre.
struct ZombieSkillAffect {
    float distance;
    engine::Ref<ZombieBase> zombie;
};

}  // namespace Orvale
