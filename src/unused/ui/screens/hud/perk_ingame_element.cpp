/*
 * Shows one acting card as a row and tells when its effect is over. SetPerkInfo fills the row,
 * HasEnded is asked while it shows, FadeOut hides it and Clear makes it ready for reuse. Clear has
 * to come after the fade, since it sets IsIdle again.
 */
#include "unused/ui/screens/hud/perk_ingame_element.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "core/is_one_of.h"
#include "engine/ui/palette.h"
#include "game/game_hub.h"
#include "guns/card_equipment_behavior.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(PerkIngameElement, txtPerkName, imgBG)

namespace {

// These seven kinds get a gold background, and other kinds a mint one.
bool IsYellowPerk(CardStat stat) {
    using enum CardStat;
    return IsOneOf(stat, {GravityField, DoubleClipSize, DoubleDamageInClipSize, PowerFirstBullet,
                          DoubleCritChangeInClipSize, FireWall, AddCritDamageInClipSize});
}

}  // namespace

bool PerkIngameElement::IsPerk(CardStat stat) {
    using enum CardStat;
    return IsYellowPerk(stat) || IsOneOf(stat, {HealHP, StrikeRandomZombie, ReflectZombie, ExplosiveHead,
                                                ElectricShot, Revival, UltraRocket, IceBullet});
}

bool PerkIngameElement::HasEnded() const {
    // Needs a player with card equipment whatever the stat, as both are followed before the
    // switch.
    const CardEquipmentBehavior& gun = *GameHub::instance()->player->cardEquipment;
    switch (stat) {
        case CardStat::DoubleClipSize:
            return !gun.IsAddClipSize();
        case CardStat::DoubleDamageInClipSize:
            return !gun.IsAddDamage();
        case CardStat::DoubleCritChangeInClipSize:
            return !gun.IsAddCritChange();
        case CardStat::AddCritDamageInClipSize:
            return !gun.IsAddCritDamage();
        case CardStat::IceBullet:
            return !gun.IsIceBullet();
        default:
            // The other kinds last as long as their activity has time left; a row without an
            // activity counts as ended.
            return !CardActivity || CardActivity->CurTimeLive <= 0;
    }
}

void PerkIngameElement::SetPerkInfo(Orvale::CardActivity& activity) {
    CardActivity = activity;
    stat = activity.MyCardStat;
    if (const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetCardByStat(stat))
        txtPerkName->SetText(CardSystemController::NameOf(*card));
    // Undoes the last FadeOut, which took the text to alpha 0.
    txtPerkName->SetAlpha(1);
    for (const auto& image : imgBG)
        image->SetColour(IsYellowPerk(stat) ? engine::Palette::Gold : engine::Palette::Mint);
}

engine::Tween PerkIngameElement::FadeOut() {
    // OnDeactivatePerk checks this flag, so later frames don't start a second fade.
    IsIdle = false;
    engine::Sequence fade(*this);
    fade.Append(txtPerkName->FadeTo(0, 0.3f));
    for (const auto& image : imgBG) fade.Join(image->FadeTo(0, 0.3f));
    return fade.Play();
}

void PerkIngameElement::Clear(engine::Vec3 parkPosition) {
    // A move still running would carry the row away from its parking place.
    TweenMotion.Kill();
    SetPosition(parkPosition);
    CardActivity = nullptr;
    // OnPerkActivate takes a row with no anchor as free.
    CurAnchor = nullptr;
    txtPerkName->SetText("");
    IsIdle = true;
}

void PerkIngameElement::SetSide(bool isLeft) {
    const engine::Align side = isLeft ? engine::Align::Left : engine::Align::Right;
    imgBG.front()->Box().SetAnchor(side);
    imgBG.front()->Box().SetPivot(PlaceOf(side));
    // A negative x scale mirrors the last image for the right side.
    imgBG.back()->Object().SetLocalScale({isLeft ? 1.0f : -1.0f, 1, 1});
    txtPerkName->SetAlign(side);
    const engine::Vec3 at = Object().LocalPosition();
    Object().SetLocalPosition({-at.x, at.y, at.z});
}

}  // namespace Orvale
