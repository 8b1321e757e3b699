#include "skills/ammunition/charges.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_special_bullet.h"
#include "engine/core/log.h"
#include "engine/render/effect.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "skills/ammunition/ammo_debuffs.h"

namespace Orvale::Charges {

using namespace engine;

namespace {

// All kinds of special ammunition.
constexpr SpecialBulletType kKindsOfCharge[] = {SpecialBulletType::Incendiary, SpecialBulletType::Cryo,
                                                SpecialBulletType::Corrosive, SpecialBulletType::Electric,
                                                SpecialBulletType::Doom};

}  // namespace

std::vector<SpecialBullet> Load(SpecialBulletType kind, int level) {
    std::vector<SpecialBullet> charge;
    for (const SpecialBulletType candidate : kKindsOfCharge) {
        if (candidate != kind && kind != SpecialBulletType::All) continue;
        charge.emplace_back().Refresh(candidate, level);
        charge.back().SetActive(true);
    }
    return charge;
}

void Put(const std::vector<SpecialBullet>& charge, ZombieBase& enemy) {
    for (const SpecialBullet& bullet : charge) bullet.CheckDebuff(enemy);
}

void Check(int level) {
    for (const SpecialBulletType kind : kKindsOfCharge)
        if (!ConfigManager::instance()->configSpecialBullet()->Get(kind, level))
            log::Error(Format("ConfigSpecialBullet has no {0} of level {1}", ToText(kind), level));
}

Colour ColourOf(SpecialBulletType kind) {
    if (kind == SpecialBulletType::None) return Colour::Hex(0xFFF3DC);
    if (kind == SpecialBulletType::All) return Colour::Hex(0xFF5CC8);
    return AmmoDebuffs::TintOf(kind);
}

void Paint(const SceneObject& thing, SpecialBulletType kind) {
    constexpr bool kWithInactive = true;
    for (const auto& solids : thing.GetAllBelow<Solids>(kWithInactive))
        solids->OwnMaterial().Set("charge", ColourOf(kind));
    for (const auto& effect : thing.GetAllBelow<Effect>(kWithInactive)) effect->SetTint(ColourOf(kind));
}

}  // namespace Orvale::Charges
