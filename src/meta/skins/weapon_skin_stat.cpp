#include "meta/skins/weapon_skin_stat.h"

#include "config/tables/guns/config_weapon_skin.h"
#include "effects/sound_manager.h"
#include "game/helpers/game_text.h"
#include "guns/gun_system.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"

namespace Orvale {

DESCRIBE(WeaponSkinStat, Des, Val)

namespace {

constexpr int kEquipEffectHelp = 102496, kOwnEffectHelp = 102498;

template <auto column>
float SkinColumn(const WeaponSkinRecord& skin) {
    return static_cast<float>(skin.*column);
}

struct SkinStatLine {
    float (*value)(const WeaponSkinRecord&);
    int text;             // the id of the line's name
    const char* pattern;  // how the number is written
    float factor;         // 100 for a column that contains 0.05 for 5 %
};
// In the order of MyType.
constexpr SkinStatLine kSkinStatLines[] = {
    {SkinColumn<&WeaponSkinRecord::clipSizeExt>, 101726, "+{0:N0}", 1},
    {SkinColumn<&WeaponSkinRecord::criticalRateBonus>, 101727, "+{0:N1}%", 100},
    {SkinColumn<&WeaponSkinRecord::headShotRate>, 101787, "+{0:N1}%", 1},
    {SkinColumn<&WeaponSkinRecord::fireRateBonus>, 101725, "+{0:N1}%", 100},
    {SkinColumn<&WeaponSkinRecord::accuracyRateBonus>, 101788, "+{0:N1}%", 100},
    {SkinColumn<&WeaponSkinRecord::iceBulletRate>, 102280, "+{0:N1}%", 100},
    {SkinColumn<&WeaponSkinRecord::penetrateBonus>, 100936, "+{0:N0}", 1},
    {SkinColumn<&WeaponSkinRecord::damageBonus>, 8086, "+{0:N1}%", 100},
    {SkinColumn<&WeaponSkinRecord::reloadBonus>, 101741, "-{0:N1}%", 100},
};

void ExplainEffect(int text) {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    DMessageBox::Tell(text);
}

}  // namespace

void WeaponSkinStat::Init(MyType type, float value) {
    const SkinStatLine& line = kSkinStatLines[static_cast<int>(type)];
    Des->SetTextId(line.text);
    Val->SetText(line.pattern, value * line.factor);
}

void WeaponSkinStat::Stack(engine::ListOf<WeaponSkinStat>& lines, const WeaponSkinRecord* skin) {
    std::vector<int> kinds;
    if (skin)
        for (int kind = 0; kind < std::ssize(kSkinStatLines); ++kind)
            if (kSkinStatLines[kind].value(*skin) > 0) kinds.push_back(kind);
    lines.Show(kinds, [&](WeaponSkinStat& line, int kind) {
        line.Init(MyType{kind}, kSkinStatLines[kind].value(*skin));
    });
}

std::string WeaponSkinStat::OwnedDamageText(int gun, int skin) {
    const auto [flat, share] = GunSystem::instance()->GetAllDmgBonus(gun, skin);
    if (flat > 0) return engine::Format("+{0:N0}", flat);
    if (share > 0) return engine::Format("+{0:N1}%", share * 100);
    return {};
}

void WeaponSkinStat::ExplainEquipEffect() { ExplainEffect(kEquipEffectHelp); }
void WeaponSkinStat::ExplainOwnEffect() { ExplainEffect(kOwnEffectHelp); }

}  // namespace Orvale
