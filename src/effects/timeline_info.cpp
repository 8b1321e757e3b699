#include "effects/timeline_info.h"

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(TimelineInfo::AnimInfo, animationClip, start, clipIn, duration, speedMultiple, animLoop)
DESCRIBE(TimelineInfo::TrackInfo, trackName, gameObject, startTime, endTime, animator, animInfo)
DESCRIBE(TimelineInfo, playOnAwake, trackInfos, maxLength, currTime, Play, Reset, Restore)

namespace {

constexpr auto kTimelineTrack = "Timeline";  // the name under which a ClipPlayer plays the timeline's clips

void ShowClip(engine::ClipPlayer& player, const TimelineInfo::AnimInfo& clip, double time, double speed) {
    if (!clip.animationClip) return;
    engine::ClipPlayer::Track& track = player.Add(clip.animationClip, kTimelineTrack);
    player.Play(kTimelineTrack);
    track.wrap = engine::WrapMode::Hold;
    track.time = static_cast<float>(time);
    track.speed = static_cast<float>(speed);
}

void SwitchByTime(const TimelineInfo::TrackInfo& track, double time) {
    const bool isOn = track.startTime <= time && time <= track.endTime;
    if (track.gameObject) track.gameObject->SetActive(isOn);
}

}  // namespace

void TimelineInfo::OnCreate() {
    SaveTrackInfo();
    if (playOnAwake)
        Play();
    else
        Reset();
}

void TimelineInfo::SaveTrackInfo() {
    for (TrackInfo& track : trackInfos) {
        for (AnimInfo& clip : track.animInfo) {
            if (clip.duration == 0 && clip.animationClip)
                clip.duration = clip.animationClip->Length() - clip.clipIn;
            track.endTime = std::max(track.endTime, clip.start + clip.duration / clip.speedMultiple);
        }
        maxLength = std::max(maxLength, track.endTime);
    }
}

void TimelineInfo::Play() {
    Reset();
    currTime = 0;
}

void TimelineInfo::Reset() {
    Restore();
    for (TrackInfo& track : trackInfos)
        for (AnimInfo& clip : track.animInfo) clip.played = false;
}

void TimelineInfo::Restore() {
    currTime = kStopped;
    for (const TrackInfo& track : trackInfos) {
        if (!track.animator) {
            // An object that is on at the start of the timeline is switched off and on, so that it begins
            // anew.
            if (track.gameObject) track.gameObject->SetActive(false);
            SwitchByTime(track, /*time=*/0);
        } else if (!track.animInfo.empty()) {
            ShowClip(*track.animator, track.animInfo.front(), /*time=*/0, /*speed=*/0);
        }
    }
}

void TimelineInfo::OnFrame() {
    if (!IsPlaying()) return;
    currTime += engine::Time::Delta();
    for (TrackInfo& track : trackInfos) {
        if (track.animator)
            PlayClips(track);
        else
            SwitchByTime(track, currTime);
    }
}

void TimelineInfo::OnDisable() {
    for (const TrackInfo& track : trackInfos)
        if (track.animator) track.animator->Remove(kTimelineTrack);
}

// Starts the next clip when its time has come; at most one clip begins in a frame. Until then, the last clip
// starts again at its end if it loops, or else keeps its last pose.
void TimelineInfo::PlayClips(TrackInfo& track) {
    const AnimInfo* latest = nullptr;
    for (AnimInfo& clip : track.animInfo) {
        if (clip.played) latest = &clip;
        if (clip.played || currTime < clip.start) continue;
        clip.played = true;
        return ShowClip(*track.animator, clip, clip.clipIn, clip.speedMultiple);
    }
    engine::ClipPlayer::Track* shown = track.animator->Find(kTimelineTrack);
    if (!latest || !shown || shown->time < latest->clipIn + latest->duration) return;
    shown->time = static_cast<float>(latest->clipIn + (latest->animLoop ? 0 : latest->duration));
    if (!latest->animLoop) shown->speed = 0;
}

}  // namespace Orvale
