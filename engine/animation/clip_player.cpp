#include "engine/animation/clip_player.h"

#include <algorithm>

namespace engine {

DESCRIBE(ClipPlayer, clips, start, wrap)

// ---- Which clips there are

// Those of the data come in on first use, which may be earlier than the creation hook.
void ClipPlayer::TakeClips() {
    while (taken < clips.size()) Add(clips[taken++]);
}

ClipPlayer::Track& ClipPlayer::Add(const Ref<Clip>& clip, std::string name) {
    if (name.empty()) name = clip->Name();
    std::erase_if(tracks, [&](const auto& track) { return track->name == name; });
    Track& track = *tracks.emplace_back(std::make_unique<Track>());
    track.name = std::move(name);
    track.clip = clip;
    track.slots = rig.Add(*clip);
    skeleton.Bind(Object(), rig);
    return track;
}

void ClipPlayer::Remove(std::string_view name) {
    TakeClips();
    std::erase_if(tracks, [&](const auto& track) { return track->name == name; });
}

std::vector<ClipPlayer::Track*> ClipPlayer::Tracks() {
    TakeClips();
    std::vector<Track*> all;
    for (const auto& track : tracks)
        if (!track->name.empty()) all.push_back(track.get());
    return all;
}

ClipPlayer::Track* ClipPlayer::Find(std::string_view name) {
    TakeClips();
    for (const auto& track : tracks)
        if (!name.empty() && track->name == name) return track.get();
    return nullptr;
}

// ---- What plays

// What fades in later begins from the pose in which this one leaves the figure.
void ClipPlayer::End(Track& track) {
    if (std::exchange(track.isPlaying, false)) last = pose;
}

void ClipPlayer::Fade(Track& track, float weight, float seconds) {
    if (!track.isPlaying) {
        if (weight <= 0) return;
        track.isPlaying = true;
        track.time = track.weight = 0;
    }
    track.goal = weight;
    track.fadeSpeed = seconds > 0 ? std::abs(weight - track.weight) / seconds : 0;
    if (seconds <= 0) track.weight = weight;
    if (track.weight <= 0 && weight <= 0) End(track);
}

void ClipPlayer::Play(std::string_view name) { CrossFade(name, 0); }

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    Track* const track = Find(name);
    if (!track) return;
    waiting.clear();
    for (const auto& other : tracks)
        if (other.get() != track && other->layer == track->layer) Fade(*other, 0, seconds);
    Fade(*track, 1, seconds);
}

void ClipPlayer::Blend(std::string_view name, float weight, float seconds) {
    if (Track* track = Find(name)) Fade(*track, weight, seconds);
}

void ClipPlayer::PlayAgain(std::string_view name, float seconds) {
    Track* const track = Find(name);
    if (track && track->isPlaying) {
        if (seconds > 0) tracks.emplace_back(std::make_unique<Track>(*track))->name.clear();
        track->isPlaying = false;
    }
    CrossFade(name, seconds);
}

void ClipPlayer::PlayAfterwards(std::string_view name, float seconds) {
    if (Find(name)) waiting.push_back({std::string(name), seconds});
}

void ClipPlayer::Stop() {
    waiting.clear();
    for (const auto& track : tracks) Fade(*track, 0, 0);
}
void ClipPlayer::Stop(std::string_view name) {
    if (Track* track = Find(name)) End(*track);
}

bool ClipPlayer::IsPlaying() const {
    return std::ranges::any_of(tracks, [](const auto& track) { return track->isPlaying; });
}
bool ClipPlayer::IsPlaying(std::string_view name) {
    const Track* const track = Find(name);
    return track && track->isPlaying;
}

// ---- Frame by frame

void ClipPlayer::OnCreate() { TakeClips(); }

void ClipPlayer::OnEnable() {
    Animated::OnEnable();
    if (start.empty()) return;
    if (!Find(start)) throw Error("start: there is no clip \"" + start + "\"");
    PlayAgain(start);
    PoseNow();
}

WrapMode ClipPlayer::WrapOf(const Track& track) const {
    for (const WrapMode mode : {wrap, track.wrap})
        if (mode != WrapMode::Default) return mode;
    return track.clip->Loops() ? WrapMode::Loop : WrapMode::Once;
}

bool ClipPlayer::HasPlayedOut(const Track& track) const {
    return WrapOf(track) == WrapMode::Once && track.time >= track.clip->Length();
}

void ClipPlayer::Advance(float seconds) {
    TakeClips();
    StartWaiting();
    if (!IsPlaying()) return;

    passed.clear();
    for (const auto& track : tracks) {
        if (!track->isPlaying) continue;
        const float from = track->time;
        track->time += seconds * track->speed;
        track->weight = MoveTowards(track->weight, track->goal, seconds * track->fadeSpeed);
        const WrapMode mode = WrapOf(*track);
        if (!track->clip->Events().empty())
            passed.push_back({track->clip, from, HasPlayedOut(*track) ? kInfinity : track->time,
                              mode == WrapMode::Loop || mode == WrapMode::PingPong});
    }
    PoseNow();

    for (const auto& track : tracks)
        if ((track->weight <= 0 && track->goal <= 0) || HasPlayedOut(*track)) End(*track);
    std::erase_if(tracks, [](const auto& track) { return track->name.empty() && !track->isPlaying; });

    for (const auto& [clip, from, to, loops] : passed)
        CallEvents(*clip, from / clip->Length(), to / clip->Length(), loops);
}

// What waits begins when all that plays is about to end. A loop never does.
void ClipPlayer::StartWaiting() {
    if (waiting.empty()) return;
    const Waiting next = waiting.front();
    for (const auto& track : tracks)
        if (track->isPlaying && (WrapOf(*track) != WrapMode::Once ||
                                 track->time + next.seconds * track->speed < track->clip->Length()))
            return;
    std::vector<Waiting> rest(waiting.begin() + 1, waiting.end());
    PlayAgain(next.name, next.seconds);
    waiting = std::move(rest);
}

// From the lowest layer up. What the clips of a layer leave free shows the layers below, and at the bottom
// the last pose.
void ClipPlayer::PoseNow() {
    static thread_local std::vector<const Track*> playing;
    static thread_local Pose layer, one;
    playing.clear();
    for (const auto& track : tracks)
        if (track->isPlaying)
            playing.insert(std::ranges::upper_bound(playing, track->layer, {}, &Track::layer), track.get());
    if (playing.empty()) return;

    const std::size_t count = rig.Names().size();
    last.resize(count);
    pose = last;
    float total = 0;
    for (std::size_t i = 0; i < playing.size(); ++i) {
        const Track& track = *playing[i];
        if (total == 0) layer.assign(count, BonePose());
        one.assign(count, BonePose{.share = wholePoses ? 1.0f : 0.0f});
        track.clip->Sample(Wrap(track.time / track.clip->Length(), 1, WrapOf(track)), track.slots, one);
        if (track.weight > 0) Mix(layer, one, track.weight / (total += track.weight));
        if (i + 1 < playing.size() && playing[i + 1]->layer == track.layer) continue;
        for (std::size_t bone = 0; bone < count; ++bone)
            pose[bone].Approach(layer[bone], layer[bone].share * std::min(total, 1.0f));
        total = 0;
    }
    skeleton.Take(pose);
    // Colours, light and what is switched on don't mix: the clips set them in turn, the highest layer last.
    // That can start other players, which changes `playing`, so the clips are noted first.
    std::vector<std::pair<Ref<Clip>, float>> showing;
    for (const Track* track : playing)
        if (track->goal > 0 && !track->clip->Showings().empty())
            showing.emplace_back(track->clip, Wrap(track->time / track->clip->Length(), 1, WrapOf(*track)));
    for (const auto& [clip, progress] : showing) clip->Show(progress, Object());
}

}  // namespace engine
