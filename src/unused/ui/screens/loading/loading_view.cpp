/*
 * Shows loading progress from the UI state. Render passes the record on to the bar and the tip;
 * the bar's tween calls HandleComplete at its end, and a full bar brings up the touch button,
 * whose click sends HideLoading. `_loadingData` remembers the furthest value sent, so Reset must
 * clear it before another load.
 */
#include "unused/ui/screens/loading/loading_view.h"

#include "core/event_manager.h"
#include "core/util/markup.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "unused/ui/dot_ultil.h"

namespace Orvale {

DESCRIBE(LoadingView, _background, _raidBoss, _progressBarValue, _progressBarValuePercent,
         _progressBarMessage, _touchToContinue, _touchToContinueText, _tipContainer, _tipPrefs)

void LoadingView::OnSceneStart() {
    _touchToContinue->SetClick(
        [] { GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::HideLoading)); });
    DOTUltil::Flashing(*_touchToContinueText, 1, engine::Ease::InOutSine);
}

void LoadingView::Show() {
    // Comes first, so the last load's full bar and button don't show again.
    Reset();
    View::Show();
}

void LoadingView::Reset() {
    // A tween still running would write over the zero set below.
    _fillTween.Kill();
    _loadingData.ProgressValue = 0;
    IsCompleted = false;
    _progressBarValuePercent->SetText("");
    _progressBarMessage->SetText("");
    _progressBarValue->SetAmount(0);
    HideGroup(*_tipContainer);
    _touchToContinue->SetActive(false);
}

void LoadingView::Render(UIState* state) {
    // A state at 0 is skipped whole, its message and tip included.
    if (!state || state->LoadingData.ProgressValue <= 0) return;
    ShowProgressLoading(state->LoadingData, 0.25f);
    ShowTip(state->LoadingData.TipId, state->LoadingData.ShowRaidBoss);
}

void LoadingView::ShowProgressLoading(const LoadingViewData& record, float seconds) {
    _progressBarMessage->SetText(record.ProgressMessage);
    _progressBarValuePercent->SetText(DUtil::GetColorTextFromUGUI(record.ProgressCaption));
    // The texts above change even when the bar doesn't: after 60, a record of 40 brings its
    // message but leaves the bar alone.
    if (record.ProgressValue <= _loadingData.ProgressValue) return;
    _loadingData.ProgressValue = record.ProgressValue;
    _fillTween.Kill();
    // Records count to 100 and the bar to 1, so 60 fills it to 0.6.
    _fillTween =
        _progressBarValue->FillTo(record.ProgressValue / 100, seconds).OnEnd([this] { HandleComplete(); });
}

void LoadingView::HandleComplete() {
    // Partial fills end here too and are turned away by the amount. The exchange lets a full bar
    // through once until Reset.
    if (_progressBarValue->Amount() < 1 || std::exchange(IsCompleted, true)) return;
    _progressBarMessage->SetText("");
    _touchToContinue->SetActive(true);
}

void LoadingView::ShowTip(int id, bool showRaidBoss) {
    // The plain background gives way to either a tip or the raid boss.
    _background->SetActive(id < 0 && !showRaidBoss);
    _raidBoss->SetActive(showRaidBoss);
    if (id < 0) return;
    _tips.resize(_tipPrefs.size());
    ShowGroup(*_tipContainer, 0);
    for (std::size_t i = 0; i < _tips.size(); ++i) {
        // Ids start at 1, so tip 3 is index 2. The others already made are switched off, and an id
        // past the list shows none.
        const bool isWanted = id == static_cast<int>(i) + 1;
        if (isWanted && !_tips[i]) _tips[i] = _tipPrefs[i]->Clone(&_tipContainer->Object());
        if (_tips[i]) _tips[i]->SetActive(isWanted);
    }
}

}  // namespace Orvale
