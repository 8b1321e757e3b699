#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/particle_system.h"
#include "terms/e_popup.h"
#include "terms/equipment_type.h"

namespace Orvale {

// A number that rises in front of the player, with an icon. Each digit is a particle. The template
// "Prefab/Battle/DigitPopups" contains this component.
class ParNumControler : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows `value` without its sign and with at least four digits, such as 0050. For a hat or a shield that
    // was shot off, `equipmentType` chooses the icon.
    void Play(ePopup type, std::int64_t value, EquipmentType equipmentType);

private:
    using Particles = engine::Ref<engine::ParticleSystem>;

    void OnSceneStart() override;
    std::pair<Particles, float> IconAndSize(ePopup type, EquipmentType gear) const;
    void Emit(const Particles& particles, engine::Vec3 place, float size, const engine::Colour& colour) const;

    Particles multiKill, megaKill;
    Particles shotoffhat, shotoffhat_metal, shotoffhat_immortal, shotoffhat_parasite;
    Particles shotoffshield, shotoffshield_metal, shotoffshield_immortal;
    Particles subMoney, subGold, addMoney, addGold;  // cash or gold that the player spends or gains
    std::vector<Particles> numParticles;             // the particles for the digits 0 to 9

    float Duration = 1;              // seconds
    float Space = 1;                 // metres from one digit to the next
    float ParSize = 1;               // a factor for the size of the digits and of large icons
    engine::Colour ParColor;         // the colour of the digits
    engine::Vec3 Velocity{0, 5, 0};  // metres a second
    engine::Vec3 TextOffset;         // moves the digits of MultiKill and MegaKill, which have wide icons
};

}  // namespace Orvale
