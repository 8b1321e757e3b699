#include "effects/par_num_controler.h"

#include <string>

#include "effects/particle_activaton_controller.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ParNumControler, multiKill, megaKill, shotoffhat, shotoffhat_metal, shotoffhat_immortal,
         shotoffhat_parasite, shotoffshield, shotoffshield_metal, shotoffshield_immortal, subMoney, subGold,
         addMoney, addGold, numParticles, Duration, Space, ParSize, ParColor, Velocity, TextOffset, Play)

void ParNumControler::OnSceneStart() {
    constexpr int kOrder = 100;  // above all other particles; the other icons keep their usual order
    for (const Particles& particles : {subMoney, subGold}) particles->SetOrder(kOrder);
    for (const Particles& particles : numParticles) particles->SetOrder(kOrder);
}

void ParNumControler::Play(ePopup type, std::int64_t value, EquipmentType equipmentType) {
    constexpr std::size_t kFewestDigits = 4;
    constexpr float kDigitScale = 0.7f;
    if (const auto [icon, size] = IconAndSize(type, equipmentType); icon)
        Emit(icon, /*place=*/{}, size, engine::Colour::White());

    const std::size_t signLength = value < 0 ? 1 : 0;
    std::string digits = std::to_string(value).substr(signLength);
    if (digits.size() < kFewestDigits) digits.insert(0, kFewestDigits - digits.size(), '0');
    const bool isKillStreak = type == ePopup::MultiKill || type == ePopup::MegaKill;
    Vec3 place = isKillStreak ? TextOffset : Vec3{};
    for (const char digit : digits) {
        Emit(numParticles.at(digit - '0'), place, ParSize * kDigitScale, ParColor);
        place.x += Space;
    }
}

// The icon of a message and its size. The icon is absent for messages without one. A parasite counts as a
// hat, because it sits on the enemy's head.
std::pair<ParNumControler::Particles, float> ParNumControler::IconAndSize(ePopup type,
                                                                          EquipmentType gear) const {
    using enum EquipmentType;
    const float banner = ParSize * 10, coin = 0.5f;  // the sizes of large and of small icons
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
    if (const auto controller = ParticleActivatonController::instance()) controller->Active(particles);
    particles->Emit({.place = place, .speed = Velocity, .life = Duration, .size = size, .colour = colour});
}

}  // namespace Orvale
