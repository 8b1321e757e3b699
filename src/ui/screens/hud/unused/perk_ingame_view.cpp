#include "ui/screens/hud/unused/perk_ingame_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "guns/card_equipment_behavior.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(PerkIngameElement, txtPerkName, imgBG)
DESCRIBE(PerkIngameView, canvasGroup, perkPool, anchors, spawnPoint, SetPositionLeft, SetPositionRight)

namespace {

bool IsYellowPerk(CardStat stat) {
    using enum CardStat;
    return IsOneOf(stat, {GravityField, DoubleClipSize, DoubleDamageInClipSize, PowerFirstBullet,
                          DoubleCritChangeInClipSize, FireWall, AddCritDamageInClipSize});
}

bool IsPerk(CardStat stat) {
    using enum CardStat;
    return IsYellowPerk(stat) || IsOneOf(stat, {HealHP, StrikeRandomZombie, ReflectZombie, ExplosiveHead,
                                                ElectricShot, Revival, UltraRocket, IceBullet});
}

bool HasPerkEnded(const PerkIngameElement& row) {
    const CardEquipmentBehavior& gun = *DSystem::instance()->player->cardEquipment;
    switch (row.stat) {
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
            return !row.CardActivity || row.CardActivity->CurTimeLive <= 0;
    }
}

}  // namespace

// ---- A row

void PerkIngameElement::SetPerkInfo(Orvale::CardActivity& activity) {
    CardActivity = activity;
    stat = activity.MyCardStat;
    if (const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetCardByStat(stat))
        txtPerkName->SetText(CardSystemController::NameOf(*card));
    txtPerkName->SetAlpha(1);
    for (const auto& image : imgBG)
        image->SetColour(IsYellowPerk(stat) ? engine::Palette::Gold : engine::Palette::Mint);
}

engine::Tween PerkIngameElement::FadeOut() {
    IsIdle = false;
    engine::Sequence fade(*this);
    fade.Append(txtPerkName->FadeTo(0, 0.3f));
    for (const auto& image : imgBG) fade.Join(image->FadeTo(0, 0.3f));
    return fade.Play();
}

void PerkIngameElement::Clear(engine::Vec3 parkPosition) {
    TweenMotion.Kill();
    SetPosition(parkPosition);
    CardActivity = nullptr;
    txtPerkName->SetText("");
    IsIdle = true;
}

void PerkIngameElement::SetSide(bool isLeft) {
    const engine::Align side = isLeft ? engine::Align::Left : engine::Align::Right;
    imgBG.front()->Box().SetAnchor(side);
    imgBG.front()->Box().SetPivot(PlaceOf(side));
    imgBG.back()->Object().SetLocalScale({isLeft ? 1.0f : -1.0f, 1, 1});
    txtPerkName->SetAlign(side);
    const engine::Vec3 at = Object().LocalPosition();
    Object().SetLocalPosition({-at.x, at.y, at.z});
}

// ---- The column

void PerkIngameView::OnPerkActivate(CardActivity& activity) {
    if (!IsPerk(activity.MyCardStat)) return;
    if (const auto same = std::ranges::find(shown, activity.MyCardStat, &PerkIngameElement::stat);
        same != shown.end())
        return void((*same)->CardActivity = activity);
    const auto free =
        std::ranges::find_if(perkPool, [this](const auto& row) { return !std::ranges::count(shown, row); });
    if (free == perkPool.end() || shown.size() >= anchors.size()) return;

    PerkIngameElement& row = **free;
    row.SetPerkInfo(activity);
    row.SetPosition(spawnPoint[0]->Position());
    row.TweenMotion = engine::Sequence(row)
                          .Append(engine::Tween::Move(row.Object(), spawnPoint[1]->Position(), 0.5f))
                          .Append(engine::Tween::Move(row.Object(), anchors[shown.size()]->Position(), 0.5f))
                          .Play();
    shown.emplace_back(row);
}

void PerkIngameView::OnDeactivatePerk(PerkIngameElement& row) {
    if (!row.IsIdle) return;
    row.FadeOut().OnEnd([this, &row] {
        row.Clear(spawnPoint[0]->Position());
        RearrangePerk(row);
    });
}

void PerkIngameView::OnFrame() {
    const auto hud = MainUIEvent::Current();
    const bool isOver = DSystem::instance()->IsGameEnd() || (hud && hud->endMissionAnim->isEndSlowMotion);
    canvasGroup->SetAlpha(engine::Clamp01(canvasGroup->Alpha() + (isOver ? -4 : 4) * engine::Time::Delta()));
    if (isOver) return;
    for (std::size_t slot = 0; slot < shown.size(); ++slot) {
        PerkIngameElement& row = *shown[slot];
        if (!row.TweenMotion.IsRunning() && Distance(row.Position(), anchors[slot]->Position()) > 0.15f)
            row.TweenMotion = engine::Tween::Move(row.Object(), anchors[slot]->Position(), 0.4f);
        if (HasPerkEnded(row)) OnDeactivatePerk(row);
    }
}

void PerkIngameView::SetSide(bool isLeft) {
    const engine::Align side = isLeft ? engine::Align::Left : engine::Align::Right;
    engine::Box& column = canvasGroup->Box();
    column.SetAnchor(side);
    column.SetPivot(PlaceOf(side));
    column.SetOffset({0, 80});
    for (const auto& row : perkPool) row->SetSide(isLeft);
    for (const auto& point : spawnPoint) point->SetAnchor(side);
    spawnPoint[0]->SetOffset({isLeft ? -450.0f : 450.0f, -450});
    spawnPoint[1]->SetOffset({0, -336});
}

}  // namespace Orvale
