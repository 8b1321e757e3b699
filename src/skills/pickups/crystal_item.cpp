// A crystal that hovers in the player's view. Shot, it bursts over the whole field as its colour says.

#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/pickups/crystals.h"
#include "terms/damage_type.h"

namespace Orvale {

using namespace engine;

class CrystalItem : public GunPickup {
    DESCRIBED(GunPickup)
public:
    CrystalItem() : GunPickup(DamageType::Crystal) {}
    void BeHit() override {
        constexpr float EFFECT_RADIUS = 400.5f;  // metres
        constexpr float kPoison = 1;             // of a second's damage, each half second
        if (!IsOut()) return;
        ShowBadge();
        const GunSkills& gun = launch->gunSkills;
        Crystals::Burst(*launch, colour, Position(), EFFECT_RADIUS, gun.CrystalXDamageRate,
                        gun.CrystalAffectedTime, kPoison);
        Expire();
    }

private:
    void Expire() override {
        Effect::Play(baseAppearFx, Position());
        Despawn();
    }
    void Appear(int type) override {
        colour = CrystalSkillType{type};
        Crystals::ShowColour(*bodies, colour);
        Effect::Play(baseAppearFx, Position());
    }

    CrystalSkillType colour{};
    Ref<SceneObject> bodies;
    TemplateRef baseAppearFx;
};
DESCRIBE(CrystalItem, bodies, baseAppearFx)

}  // namespace Orvale
