#pragma once

#include <cstdint>
#include <vector>

#include "engine/render/particle_system.h"
#include "terms/e_popup.h"
#include "terms/equipment_type.h"

namespace Orvale {

// A number that rises as particles, one for each digit, with an icon: Prefab/Battle/DigitPopups.
class ParNumControler : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The value without its sign, with leading zeros up to four digits.
    void Play(ePopup type, std::int64_t value, EquipmentType equipmentType);

private:
    using Particles = engine::Ref<engine::ParticleSystem>;

    void OnSceneStart() override;
    std::pair<Particles, float> IconAndSize(ePopup type, EquipmentType gear) const;
    void Emit(const Particles& particles, engine::Vec3 place, float size, const engine::Colour& colour) const;

    Particles multiKill, megaKill;
    Particles shotoffhat, shotoffhat_metal, shotoffhat_immortal, shotoffhat_parasite;
    Particles shotoffshield, shotoffshield_metal, shotoffshield_immortal;
    Particles subMoney, subGold, addMoney, addGold;
    std::vector<Particles> numParticles;  // by digit

    float Duration = 1, Space = 1, ParSize = 1;
    engine::Colour ParColor;
    engine::Vec3 Velocity{0, 5, 0};
    engine::Vec3 TextOffset;  // of the digits of a kill streak
};

}  // namespace Orvale
