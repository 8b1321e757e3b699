/*
 * Ties a note to a part of a previewed zombie with a line and a marker. Init fills the texts,
 * picks the side and the kind of marker, and resets the timers; OnFrame then follows the part,
 * drops the marker when its time is up and brings back a line that was hidden for a moment.
 */
#include "unused/ui/screens/loading/preview_note.h"

#include "engine/core/time.h"
#include "engine/text/text.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

DESCRIBE(PreviewNote, title, content, leftPoint, RightPoint, leftBeginPoint, rightBeginPoint, dangerPoint,
         weapoint, line)

void PreviewNote::Init(const ZombiePreviewRecord& record, NoteType kind, const std::string& text,
                       PreviewSide side, engine::SceneObject* target) {
    if (ResourceStringController::Instance()->language() == Language::Thai) {
        content->SetTextSize(20);
        content->Box().SetHeight(engine::Box::kContent);
    }
    const bool isDanger = kind == NoteType::DANGER, isRight = side == PreviewSide::right;
    if (record.name != "BEACON") {
        title->SetText(isDanger ? "VERY DANGER" : "WEAK POINT");
        content->SetText(text);
    } else if (const auto pieces = engine::Split(text, ";"); pieces.size() == 2) {
        title->SetText(pieces[0]);
        content->SetText(pieces[1]);
    }
    // Without a target the points and markers stay hidden, and OnFrame does nothing.
    part = target;
    type = kind;
    begin = isRight ? rightBeginPoint : leftBeginPoint;
    RightPoint->SetActive(target && isRight);
    leftPoint->SetActive(target && !isRight);
    dangerPoint->SetActive(target && isDanger);
    weapoint->SetActive(target && !isDanger);
    isMarkOff = false;
    countTime = SHOW_TIME;
    countDelayLine = 0;
    // Places the marker and line now, so they don't spend a frame at their old positions.
    OnFrame();
}

void PreviewNote::HideLineForAMoment() {
    line->SetEnabled(false);
    countDelayLine = DELAY_SHOW_LINE;
}

void PreviewNote::OnFrame() {
    if (!part) return;
    engine::SceneObject& marker = *(type == NoteType::DANGER ? dangerPoint : weapoint);
    if (!isMarkOff) {
        isMarkOff = (countTime -= engine::Time::Delta()) < 0;
        marker.SetActive(!isMarkOff);
        // Takes x and y from the part but z from the note, which keeps the marker at the note's
        // depth.
        marker.SetPosition({part->Position().x, part->Position().y, Position().z});
    }
    line->SetPoints({begin->Position(), part->Position()});
    // The countdown stops at or below 0, so the line is switched on once for each hiding; hiding
    // it again meanwhile restarts the wait.
    if (countDelayLine > 0 && (countDelayLine -= engine::Time::Delta()) <= 0) line->SetEnabled(true);
}

}  // namespace Orvale
