// A crystal that hovers in the player's view. When he shoots it, it bursts, and reaches all enemies on the
// field. What it does to them depends on its colour (see crystals.h).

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
        constexpr float EFFECT_RADIUS = 400.5f;  // metres: larger than any battlefield
        // Each half second, the poison of a green crystal takes the damage for a whole second. That is twice
        // as much as with the crystals above enemies (prisma_skill.cpp).
        constexpr float kPoison = 1;
        if (!IsOut()) return;
        ShowBadge();
        const GunSkills& gun = launch->gunSkills;
        Crystals::Burst(*launch, colour, Position(), EFFECT_RADIUS, gun.CrystalXDamageRate,
                        gun.CrystalAffectedTime, kPoison);
        Expire();  // only lets the crystal vanish
    }

private:
    void Expire() override {  // vanishes without a burst
        Effect::Play(baseAppearFx, Position());
        Despawn();
    }
    void Appear(int type) override {
        colour = CrystalSkillType{type};
        Crystals::ShowColour(*bodies, colour);
        Effect::Play(baseAppearFx, Position());
    }

    CrystalSkillType colour{};
    Ref<SceneObject> bodies;  // has a child for each colour
    TemplateRef baseAppearFx;
};
DESCRIBE(CrystalItem, bodies, baseAppearFx)

}  // namespace Orvale
