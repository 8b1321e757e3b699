#include "ui/screens/hud/overlays/popup_of_damage.h"

#include "core/is_one_of.h"
#include "terms/damage_type.h"

namespace Orvale {

namespace {

// Kinds of damage whose badge has another name in the code. SpaceControl has a badge of this name, but this
// kind of damage shows none.
constexpr std::pair<DamageType, ePopup> kNamedOtherwise[] = {
    {DamageType::Fire, ePopup::Burning},
    {DamageType::BeerRush, ePopup::Beer},
    {DamageType::Deer, ePopup::Christmas},
    {DamageType::DeathTimer, ePopup::NewYear},
    {DamageType::Bus1, ePopup::Bus},
    {DamageType::Bus2, ePopup::Bus},
    {DamageType::WhirlPool, ePopup::Whirlpool},
    {DamageType::PhoenixExploes, ePopup::PhoenixExplose},
    {DamageType::HeatWave, ePopup::Heatwave},
    {DamageType::SpaceControl, ePopup::None},
};

// Whether the badge has the same name as the kind of damage.
bool IsNamedAlike(DamageType damage) {
    using enum DamageType;
    constexpr DamageType kAll[] = {Excellent,
                                   Howl,
                                   Survival,
                                   Decimator,
                                   Mortis,
                                   Cybernetik,
                                   Virus,
                                   Aristocrat,
                                   Commemoration,
                                   PAW,
                                   Mystic,
                                   Hades,
                                   SNSkill,
                                   Zeus,
                                   Firework,
                                   Boat,
                                   BabyPumpkin,
                                   Ghost,
                                   SunShine,
                                   Trapper,
                                   Spartan,
                                   Bomb,
                                   Lava,
                                   DeathRose,
                                   Octopus,
                                   ChainLink,
                                   Exterminatus,
                                   SummonShadow,
                                   Crystal,
                                   Megadolon,
                                   Ascended,
                                   Incendiary,
                                   BlasterExplode,
                                   RisingPhoenix,
                                   BouncingBetty,
                                   RainingArrow,
                                   God,
                                   NavalMine,
                                   TrickTreat,
                                   VoidCall,
                                   ExterminatusPre,
                                   TornadoStrike,
                                   SnowMan,
                                   LuniSolar,
                                   Shuriken,
                                   RoyalFlush,
                                   HeartDrop,
                                   WhirlingSaw,
                                   Spear,
                                   HellBeckon,
                                   BoucingBubble,
                                   WindWall,
                                   BloodSeeker,
                                   UAVFireScout,
                                   Fruit,
                                   Prism,
                                   BrutalBeast,
                                   SweetEmbrace,
                                   Devotion,
                                   ChaosRealms,
                                   Dreadway,
                                   Nightshade,
                                   SoccerFever,
                                   RoyalRoar,
                                   Butcher,
                                   MechinaryCrash,
                                   SpookyClown,
                                   DustDevil,
                                   MonkeyKing,
                                   Phosgene,
                                   Selene,
                                   CosmicRay};
    return IsOneOf(damage, kAll);
}

}  // namespace

ePopup PopupOfDamage(DamageType damage) {
    for (const auto& [type, popup] : kNamedOtherwise)
        if (type == damage) return popup;
    return IsNamedAlike(damage) ? engine::ParseEnum<ePopup>(engine::ToText(damage)) : ePopup::Fatal;
}

}  // namespace Orvale
