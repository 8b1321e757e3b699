/*
 * Decides whom an offer suits and keeps, per mission range, how often it was shown and when it and
 * its delay end. CustomOfferSegment holds the conditions, and its GetSegmentKey makes keys such as
 * "10_20" for looking up progress in OfferSegmentUserData. That progress is stored as one string,
 * so the constructors and the methods that write it must agree on separators and order.
 */
#include "unused/shop/offer_segments.h"

#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::TimeSpan, engine::WallClock;

namespace {

// An end below 1, such as the default -1, means that none was set.
bool IsToCome(std::int64_t end) { return end >= 1 && WallClock::Now().Ticks() < end; }

template <class Number>
void ReadNumber(const std::string& text, Number& number) {
    // Text that can't be read leaves the field's default.
    number = engine::ParseInt<Number>(text).value_or(number);
}

}  // namespace

std::string CustomOfferSegment::GetSegmentKey() const {
    return engine::Format("{0}_{1}", iStartMission, iEndMission);
}

bool CustomOfferSegment::IsValidUserType(std::string_view userType) const {
    const std::string type = engine::ToLower(userType);
    // Only the argument is put into small letters, so sUserType must already be so.
    return type == "all" || type == sUserType;
}

bool CustomOfferSegment::IsValidDayOfWeek() const {
    return WallClock::Now().DayOfWeek() == iSpecialOpenAtDayOfWeek;
}

// ---- What the player has seen

CustomSegmentData::CustomSegmentData(std::string_view stored) {
    const auto values = engine::Split(stored, "_");
    if (values.size() < 4) return;
    ReadNumber(values[0], iSegmentShowingCounter);
    ReadNumber(values[1], iLoseBattleCounter);
    ReadNumber(values[2], lEndTimeOffer);
    ReadNumber(values[3], lEndTimeDelay);
}

std::string CustomSegmentData::ToString() const {
    return engine::Format("{0}_{1}_{2}_{3}", iSegmentShowingCounter, iLoseBattleCounter, lEndTimeOffer,
                          lEndTimeDelay);
}

void CustomSegmentData::SetEndTimeOffer(int duration, int delay) {
    lEndTimeOffer = WallClock::Now().Ticks() + duration * TimeSpan::kSecond;
    // The delay counts from the offer's end: 3600 and 600 end the offer after 60 minutes and the
    // delay after 70.
    if (delay >= 1) lEndTimeDelay = lEndTimeOffer + delay * TimeSpan::kSecond;
}

void CustomSegmentData::ResetForShowing(int duration, int delay) {
    ++iSegmentShowingCounter;
    iLoseBattleCounter = 0;
    SetEndTimeOffer(duration, delay);
}

OfferSegmentUserData::OfferSegmentUserData(std::string_view stored) {
    for (const std::string& entry : engine::Split(stored, ";", engine::EmptyParts::Drop)) {
        const auto parts = engine::Split(entry, ":");
        // An entry without ":" gets default values, and a repeated key keeps the last entry.
        segments[parts[0]] = CustomSegmentData(parts.size() > 1 ? parts[1] : "");
    }
}

std::string OfferSegmentUserData::ToRawData() const {
    std::string stored;
    for (const auto& [key, segment] : segments) stored += key + ":" + segment.ToString() + ";";
    return stored;
}

bool OfferSegmentUserData::IsOfferRunning(std::string_view key) const {
    const CustomSegmentData* segment = segments.Find(key);
    return segment && IsToCome(segment->lEndTimeOffer);
}

// With a delay set, this is already true while the offer itself runs; ask IsOfferRunning as well
// to tell the two apart.
bool OfferSegmentUserData::IsOfferDelay(std::string_view key) const {
    const CustomSegmentData* segment = segments.Find(key);
    return segment && IsToCome(segment->lEndTimeDelay);
}

}  // namespace Orvale
