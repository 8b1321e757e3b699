#include "meta/afk/afk_icon.h"

#include <algorithm>

#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "meta/afk/afk_rewards.h"
#include "terms/shared_text.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(AFKIcon, _textTotalTime, _noti, Show, OnClick)

namespace {

constexpr int kAfkSecondsBeforeDot = 60;  // for so many seconds after a claim, the icon has no dot

// The server's date, as a number of days.
int AfkToday() {
    return static_cast<int>(ServerConfigManager::instance()->lServerTime() / engine::TimeSpan::kDay);
}

}  // namespace

void AFKIcon::OnCreate() {
    Instance = this;
    LastDayNoti = AFKLastDayNoti.Get();
    _noti->SetNotiContext<AFKRewardNotifier>();
}

void AFKIcon::OnFrame() {
    AFKRewards::StartClock();
    const int elapsed = AFKRewards::ElapsedSeconds();
    // ElapsedSeconds is also 0 while the server hasn't told the time.
    if (elapsed == 0) return _textTotalTime->SetText("00:00s");
    // The clock stops when no more rewards pile up, and says "(Full)" from then on, which is the text
    // kSafeIsFull.
    std::string text = DUtil::GetFormatClockFromSeconds(std::min(elapsed, AFKRewards::MAX_SECONDS_REWARD));
    if (elapsed > AFKRewards::MAX_SECONDS_REWARD)
        text += " (" + DUtil::GetString(SharedText::kSafeIsFull) + ")";
    _textTotalTime->SetText(text);
    IsHaveNoti = elapsed >= kAfkSecondsBeforeDot && LastDayNoti != AfkToday() &&
                 !AFKRewards::GetCurrentRewards().empty();
}

void AFKIcon::WriteLastDayNoti() {
    if (!IsHaveNoti) return;
    IsHaveNoti = false;
    LastDayNoti = AfkToday();
    AFKLastDayNoti.Set(LastDayNoti);
}

void AFKIcon::OnClick() { Object().GetAbove<ControlMapView>()->AfkIconClick(Object()); }

}  // namespace Orvale
