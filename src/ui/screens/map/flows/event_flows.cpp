/*
 * Connects three event icons to IconFlow. Two flows pass it a Row, and its Check queues their
 * introduction once; through IsContentReady they then tell it whether the event's controller is
 * still checking or downloading. The third has no introduction: it writes the player's rank on its
 * icon whenever it is enabled.
 */
#include "ui/screens/map/flows/event_flows.h"

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/rank/event_score.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"

namespace Orvale {

DESCRIBE(EventShortTimeFlow)
DESCRIBE(EventLiveOpsFlow)
DESCRIBE(EventRankFlow)

EventShortTimeFlow::EventShortTimeFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::EventShortTime,
                .text = 102679,  // what the guide says
                .track = "EVENT SHORT TIME",
                .highlight = {.maskSize = {30, 30}, .border = {30, 30}},
                .content = "EST"}) {}

bool EventShortTimeFlow::IsContentReady() const {
    using enum EventShortTimeController::MyState;
    // Any state but these two counts as ready. If this is false when the introduction is queued,
    // WaitForContent starts a routine that points at the icon again later.
    return !IsOneOf(EventShortTimeController::Instance->CurMyState, {CheckingEvent, WaitingDownloadBundle});
}

EventLiveOpsFlow::EventLiveOpsFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::EventLiveOps,
                .text = 102683,  // what the guide says
                .track = "EVENT LIVE OPS",
                .content = "ELO"}) {}

// The Row names no `unlock`, so without this override the feature would be open from the start.
// UpdateActive stores the result, so a later change counts only after its next call.
int EventLiveOpsFlow::UnlockValue() const { return EventLiveOpsController::Instance->MissionUnlock; }

void EventLiveOpsFlow::RunTutorial() {
    IconFlow::RunTutorial();
    EventLiveOpsController::Instance->RememberUnlock();  // the built-in schedule of events begins now
}

bool EventLiveOpsFlow::IsContentReady() const {
    using enum EventLiveOpsController::MyState;
    return !IsOneOf(EventLiveOpsController::Instance->CurMyState, {CheckingEvent, WaitingDownloadBundle});
}

void EventRankFlow::OnEnable() {
    constexpr auto kNoRank = "#--";
    // The placeholder stays if there is no board, no point yet, or no usable answer. A rank of 12
    // replaces it with "#12".
    Point()->ShowReadOut(kNoRank);
    // The server tells the rank of a player, as soon as he has points.
    if (!EventScore::HasBoard() || EventScore::Now() < 1) return;  // Now gives the points, not the time
    EventScore::Send(this, [this](const UpdateScoreResponse* board) {
        if (board && board->score() > 0 && board->rank() > 0)
            Point()->ShowReadOut(engine::Format("#{0}", board->rank()));
    });
}

}  // namespace Orvale
