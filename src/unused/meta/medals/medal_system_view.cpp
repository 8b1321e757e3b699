/*
 * Shows a list of medals with one of them selected and described in detail. SetMedals builds the
 * rows from the records, and PreRender then refreshes the rows and the details from the selected
 * index. Clicks and refresh requests come in as MedalSystemUIActionEvent through the game
 * director's events, and Dispatch passes them on as an action with a query string. Showing and
 * hiding the view also moves the sub-map state of DSystem.
 */
#include "unused/meta/medals/medal_system_view.h"

#include <utility>

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "terms/effect_id.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "unused/config/tables/progress/config_medal.h"
#include "unused/meta/medals/medal_detail_crtl.h"
#include "unused/meta/medals/medal_item_ctrl.h"
#include "unused/meta/medals/medal_system_helper.h"

namespace Orvale {

DESCRIBE(MedalSystemView, _medalItems, _medalDetails, _btnHelp)

void MedalSystemView::OnSceneStart() {
    GameDirector::Events().AddEventHandler<&MedalSystemView::Dispatch>(this);
    _btnHelp->SetClick([this] { ShowHelp(); });
}

void MedalSystemView::OnDestroy() {
    // Must name the same method and object as OnSceneStart, or the events would still call a view
    // that is gone.
    GameDirector::Events().RemoveEventHandler<&MedalSystemView::Dispatch>(this);
}

void MedalSystemView::SetMedals(std::vector<MedalRecord*> records) {
    _lsMedalRecord = std::move(records);
    _medalItems.Show(_lsMedalRecord,
                     [](MedalItemCtrl& item, MedalRecord* record, int index) { item.Init(*record, index); });
}

void MedalSystemView::PreRender() {
    for (int index = 0; index < _medalItems.Count(); ++index) RefreshItem(index);
    ShowDetails();
}

void MedalSystemView::Show() {
    View::Show();
    DSystem& game = *DSystem::instance();
    // A sub-map state that is already set stays as it is, and the click sound is skipped with it.
    if (game.subMapState() != SubMapState::MAP_STATE_NONE) return;
    game.SetSubMapState(SubMapState::MAP_STATE_MEDAL_SYSTEM);
    SoundManager::instance()->PlayAudio2D(EffectID::MedalIconClick);
}

void MedalSystemView::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    // Clears the state only if it is this view's own, so one that Show left alone survives. The
    // game is saved in either case.
    if (game.subMapState() == SubMapState::MAP_STATE_MEDAL_SYSTEM)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    game.SaveGame();
}

std::string MedalSystemView::GetBackWarning() const {
    // The warning is non-empty only while isShowEffect is set, the same flag that makes Select
    // ignore clicks.
    return std::string(_medalDetails->isShowEffect ? GUIManager::CAN_NOT_BACK : "");
}

void MedalSystemView::Dispatch(const MedalSystemUIActionEvent& event) {
    MedalSystemEventHandler(event.ActionType, event.QueryStr);
}

void MedalSystemView::MedalSystemEventHandler(MedalSystemUIAction action, const std::string& query) {
    // Clicks and row refreshes carry an "index" into the list, but an effect carries the medal's
    // "id".
    switch (action) {
        case MedalSystemUIAction::ItemClick:
            return Select(Query::GetInt("index", query));
        case MedalSystemUIAction::RefreshCurrentMedal:
            RefreshItem(_curIndex);
            return ShowDetails();
        case MedalSystemUIAction::RefrestMedal:
            return RefreshItem(Query::GetInt("index", query));
        case MedalSystemUIAction::PlayEffectMedal:
            return PlayEffectOf(Query::GetInt("id", query));
    }
}

void MedalSystemView::Select(int index) {
    if (_medalDetails->isShowEffect || index == _curIndex || !IsMedal(index)) return;
    _curIndex = index;
    // Refreshes the whole list, since each row is handed the selected index: the row left behind
    // has to change as well as the new one.
    PreRender();
    _medalDetails->PlayTitleEffect();
    SoundManager::instance()->PlayAudio2D(EffectID::MedalItemClick);
}

void MedalSystemView::RefreshItem(int index) {
    // Also covers RefreshCurrentMedal on an empty list, where the selected index is 0 but no row
    // exists.
    if (!IsMedal(index)) return;
    const int id = _lsMedalRecord[index]->id;
    _medalItems[index].Refresh(_curIndex, MedalSystemHelper::Instance()->GetMedalBuffValue(id),
                               MedalSystemHelper::Instance()->IsNotiMedal(id));
}

void MedalSystemView::ShowDetails() {
    if (IsMedal(_curIndex)) _medalDetails->ShowMedalInfo(*_lsMedalRecord[_curIndex]);
}

void MedalSystemView::PlayEffectOf(int medalId) {
    // The id is no index, so the rows are searched in order. The first match plays, and an unknown
    // id does nothing.
    for (int index = 0; index < _medalItems.Count(); ++index)
        if (_medalItems[index].Id() == medalId) return _medalItems[index].PlayEffect();
}

}  // namespace Orvale
