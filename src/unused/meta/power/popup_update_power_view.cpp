/*
 * Counts the power up from its old to its new value, then fades the popup out and removes it once
 * its duration has run out.
 */
#include "unused/meta/power/popup_update_power_view.h"

#include <cmath>

#include "core/double_extensions.h"
#include "ui/framework/view_manager.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_UpdatePowerView, animAppear, groupContent, counter, duration)

void Popup_UpdatePowerView::StartView() {
    BaseView::StartView();
    const auto from = GetData<double>(0), to = GetData<double>(1);
    // Stops what an earlier showing left running, so that an old fade cannot hide or remove the
    // view during this one.
    tweenHide.Kill();
    sequenceUpdatePower.Kill();
    elapsedTime = 0;
    groupContent->SetAlpha(1);
    PowerCounter::Reappear(*animAppear);
    PowerCounter& c = *counter;
    // The icon fades together with the text, because Join runs beside the last Append.
    sequenceUpdatePower =
        engine::Sequence(*this)
            .AppendWait(c.kWait)
            .Append(c.Count(from, to, std::abs(to - from), &DoubleExtensions::ConvertNumericOutBattle))
            .Append(c.txtPowerIncrease->FadeTo(0, c.kFade))
            .Join(c.imgIconIncrease->FadeTo(0, c.kFade))
            .Play();
}

void Popup_UpdatePowerView::UpdateView() {
    BaseView::UpdateView();
    if (!Live() || !PowerCounter::RunsOut(elapsedTime, duration)) return;
    // Removal waits for the end of the fade, or the popup would vanish at once.
    tweenHide = groupContent->FadeTo(0, PowerCounter::kFade).OnEnd([this] {
        PimLibs::UI::ViewManager::GetInstance()->RemoveView(this, LayerType());
    });
}

}  // namespace Orvale
