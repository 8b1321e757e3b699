/*
 * Keeps a column of acting perks, with rows taken from a pool. OnPerkActivate puts a free row in
 * the next slot; OnFrame moves rows to their slots and fades out those that ended, and
 * RearrangePerk then closes the gap. dicActivePerk is in slot order, and each row in it needs a
 * CurAnchor, which OnFrame reads unchecked.
 */
#include "unused/ui/screens/hud/perk_ingame_view.h"

#include <algorithm>

#include "engine/core/time.h"
#include "game/game_hub.h"
#include "ui/screens/hud/main_ui_end_mission_animation.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(PerkIngameView, canvasGroup, perkPool, anchors, spawnPoint, SetPositionLeft, SetPositionRight)

void PerkIngameView::OnPerkActivate(CardActivity& activity) {
    if (!PerkIngameElement::IsPerk(activity.MyCardStat)) return;
    // A perk already listed gets the new activity in its old row, so a stat has one row at most.
    if (const auto same = std::ranges::find(dicActivePerk, activity.MyCardStat, &PerkIngameElement::stat);
        same != dicActivePerk.end())
        return void((*same)->CardActivity = activity);
    const auto free = std::ranges::find_if(perkPool, [](const auto& row) { return !row->CurAnchor; });
    // With no free row or no slot left, the perk isn't shown.
    if (free == perkPool.end() || dicActivePerk.size() >= anchors.size()) return;

    PerkIngameElement& row = **free;
    row.SetPerkInfo(activity);
    // With two rows active, the new one takes anchors[2].
    row.CurAnchor = anchors[dicActivePerk.size()];
    row.SetPosition(spawnPoint[0]->Position());
    row.TweenMotion = engine::Sequence(row)
                          .Append(engine::Tween::Move(row.Object(), spawnPoint[1]->Position(), 0.5f))
                          .Append(engine::Tween::Move(row.Object(), row.CurAnchor->Position(), 0.5f))
                          .Play();
    dicActivePerk.emplace_back(row);
}

void PerkIngameView::OnDeactivatePerk(PerkIngameElement& row) {
    if (!row.IsIdle) return;
    // Clear drops the anchor and RearrangePerk the list entry in the same callback, so OnFrame
    // finds no listed row without an anchor.
    row.FadeOut().OnEnd([this, &row] {
        row.Clear(spawnPoint[0]->Position());
        RearrangePerk(row);
    });
}

void PerkIngameView::RearrangePerk(PerkIngameElement& row) {
    std::erase(dicActivePerk, engine::Ref(row));
    // If the row in slot 1 of three leaves, the one in slot 2 gets anchors[1], and OnFrame then
    // slides it there.
    for (std::size_t slot = 0; slot < dicActivePerk.size(); ++slot)
        dicActivePerk[slot]->CurAnchor = anchors[slot];
}

void PerkIngameView::OnFrame() {
    const auto hud = MainUIEvent::Current();
    const bool isOver = GameHub::instance()->IsGameEnd() || (hud && hud->endMissionAnim->isEndSlowMotion);
    // At 4 per second, a full fade takes a quarter of a second.
    canvasGroup->SetAlpha(engine::Clamp01(canvasGroup->Alpha() + (isOver ? -4 : 4) * engine::Time::Delta()));
    if (isOver) return;
    for (const auto& shown : dicActivePerk) {
        PerkIngameElement& row = *shown;
        // A running move is left to finish, and gaps up to 0.15 are ignored.
        if (!row.TweenMotion.IsRunning() && Distance(row.Position(), row.CurAnchor->Position()) > 0.15f)
            row.TweenMotion = engine::Tween::Move(row.Object(), row.CurAnchor->Position(), 0.4f);
        if (row.HasEnded()) OnDeactivatePerk(row);
    }
}

void PerkIngameView::SetSide(bool isLeft) {
    const engine::Align side = isLeft ? engine::Align::Left : engine::Align::Right;
    engine::Box& column = canvasGroup->Box();
    column.SetAnchor(side);
    column.SetPivot(PlaceOf(side));
    column.SetOffset({0, 80});
    for (const auto& row : perkPool) isLeft ? row->SetPositionLeft() : row->SetPositionRight();
    for (const auto& point : spawnPoint) point->SetAnchor(side);
    spawnPoint[0]->SetOffset({isLeft ? -450.0f : 450.0f, -450});
    spawnPoint[1]->SetOffset({0, -336});
}

}  // namespace Orvale
