#include "effects/par_num_controler.h"

#include <string>

#include "effects/particle_activaton_controller.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ParNumControler, multiKill, megaKill, shotoffhat, shotoffhat_metal, shotoffhat_immortal,
         shotoffhat_parasite, shotoffshield, shotoffshield_metal, shotoffshield_immortal, subMoney, subGold,
         addMoney, addGold, numParticles, Duration, Space, ParSize, ParColor, Velocity, TextOffset, Play)

// Over all other particles.
void ParNumControler::OnSceneStart() {
    constexpr int kOrder = 100;
    for (const Particles& particles : {subMoney, subGold}) particles->SetOrder(kOrder);
    for (const Particles& particles : numParticles) particles->SetOrder(kOrder);
}

void ParNumControler::Play(ePopup type, std::int64_t value, EquipmentType equipmentType) {
    constexpr std::size_t kLeastPlaces = 4;
    if (const auto [icon, size] = IconAndSize(type, equipmentType); icon)
        Emit(icon, {}, size, engine::Colour::White());

    std::string digits = std::to_string(value).substr(value < 0);
    if (digits.size() < kLeastPlaces) digits.insert(0, kLeastPlaces - digits.size(), '0');
    Vec3 place = type == ePopup::MultiKill || type == ePopup::MegaKill ? TextOffset : Vec3{};
    for (const char digit : digits) {
        Emit(numParticles.at(digit - '0'), place, ParSize * 0.7f, ParColor);
        place.x += Space;
    }
}

std::pair<ParNumControler::Particles, float> ParNumControler::IconAndSize(ePopup type,
                                                                          EquipmentType gear) const {
    using enum EquipmentType;
    const float banner = ParSize * 10, coin = 0.5f;
    switch (type) {
        case ePopup::MultiKill:
            return {multiKill, banner};
        case ePopup::MegaKill:
            return {megaKill, banner};
        case ePopup::ShotOffHat:
            return {gear == MetalHat      ? shotoffhat_metal
                    : gear == ImmortalHat ? shotoffhat_immortal
                    : gear == Parasite    ? shotoffhat_parasite
                                          : shotoffhat,
                    banner};
        case ePopup::ShotOffShield:
            return {gear == MetalShield     ? shotoffshield_metal
                    : gear == ImmortalShied ? shotoffshield_immortal
                                            : shotoffshield,
                    banner};
        case ePopup::SubMoney:
            return {subMoney, coin};
        case ePopup::SubGold:
            return {subGold, coin};
        case ePopup::AddMoney:
            return {addMoney, coin};
        case ePopup::AddGold:
            return {addGold, coin};
        default:
            return {};
    }
}

void ParNumControler::Emit(const Particles& particles, Vec3 place, float size,
                           const engine::Colour& colour) const {
    if (const auto sweeper = ParticleActivatonController::instance()) sweeper->Active(particles);
    particles->Emit({.place = place, .speed = Velocity, .life = Duration, .size = size, .colour = colour});
}

}  // namespace Orvale
