#include "engine/animation/clip_player.h"

#include <algorithm>

namespace engine {

DESCRIBE(ClipPlayer, clips, start, wrap)

// ---- The tracks

// Called at each use of the player, because the first use can come before OnCreate.
void ClipPlayer::AddClipsOfTemplate() {
    while (clipsAdded < clips.size()) {
        const Ref<Clip>& clip = clips[clipsAdded];
        ++clipsAdded;  // first, so that a clip that causes an error is not tried again
        Add(clip);
    }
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
    AddClipsOfTemplate();
    std::erase_if(tracks, [&](const auto& track) { return track->name == name; });
}

std::vector<ClipPlayer::Track*> ClipPlayer::Tracks() {
    AddClipsOfTemplate();
    std::vector<Track*> named;
    for (const auto& track : tracks)
        if (!track->name.empty()) named.push_back(track.get());
    return named;
}

ClipPlayer::Track* ClipPlayer::Find(std::string_view name) {
    AddClipsOfTemplate();
    for (const auto& track : tracks)
        if (!name.empty() && track->name == name) return track.get();
    return nullptr;
}

// ---- Playing and stopping

void ClipPlayer::End(Track& track) {
    if (!track.isPlaying) return;
    track.isPlaying = false;
    poseAtEnd = pose;  // a clip that fades in later starts from this pose
}

void ClipPlayer::Fade(Track& track, float weight, float seconds) {
    if (!track.isPlaying) {
        if (weight <= 0) return;
        track.isPlaying = true;
        track.time = 0;
        track.weight = 0;
    }
    track.goal = weight;
    track.fadeSpeed = seconds > 0 ? std::abs(weight - track.weight) / seconds : 0;
    if (seconds <= 0) track.weight = weight;
    if (track.weight <= 0 && weight <= 0) End(track);
}

void ClipPlayer::Play(std::string_view name) { CrossFade(name, /*seconds=*/0); }

void ClipPlayer::CrossFade(std::string_view name, float seconds) {
    Track* const track = Find(name);
    if (!track) return;
    waiting.clear();
    for (const auto& other : tracks)
        if (other.get() != track && other->layer == track->layer) Fade(*other, /*weight=*/0, seconds);
    Fade(*track, /*weight=*/1, seconds);
}

void ClipPlayer::Blend(std::string_view name, float weight, float seconds) {
    if (Track* track = Find(name)) Fade(*track, weight, seconds);
}

void ClipPlayer::PlayAgain(std::string_view name, float seconds) {
    Track* const track = Find(name);
    if (track && track->isPlaying) {
        if (seconds > 0) {  // a copy of the track goes on, and CrossFade lets it fade out
            const auto& fadingOut = tracks.emplace_back(std::make_unique<Track>(*track));
            fadingOut->name.clear();
        }
        track->isPlaying = false;  // makes CrossFade start the clip from its beginning
    }
    CrossFade(name, seconds);
}

void ClipPlayer::PlayAfterwards(std::string_view name, float seconds) {
    if (Find(name)) waiting.push_back({std::string(name), seconds});
}

void ClipPlayer::Stop() {
    waiting.clear();
    for (const auto& track : tracks) Fade(*track, /*weight=*/0, /*seconds=*/0);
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

void ClipPlayer::OnCreate() { AddClipsOfTemplate(); }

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
    AddClipsOfTemplate();
    StartWaiting();
    if (!IsPlaying()) return;

    passed.clear();
    for (const auto& track : tracks) {
        if (!track->isPlaying) continue;
        const float from = track->time;
        track->time += seconds * track->speed;
        track->weight = MoveTowards(track->weight, track->goal, seconds * track->fadeSpeed);
        if (track->clip->Events().empty()) continue;
        const WrapMode mode = WrapOf(*track);
        const bool loops = mode == WrapMode::Loop || mode == WrapMode::PingPong;
        const float to = HasPlayedOut(*track) ? kInfinity : track->time;  // includes an event at the very end
        passed.push_back({track->clip, from, to, loops});
    }
    PoseNow();

    for (const auto& track : tracks)
        if ((track->weight <= 0 && track->goal <= 0) || HasPlayedOut(*track)) End(*track);
    std::erase_if(tracks, [](const auto& track) { return track->name.empty() && !track->isPlaying; });

    for (const auto& [clip, from, to, loops] : passed)
        CallEvents(*clip, from / clip->Length(), to / clip->Length(), loops);
}

// Starts the first waiting clip if every clip that plays is about to end. A loop never ends.
void ClipPlayer::StartWaiting() {
    if (waiting.empty()) return;
    const Waiting next = waiting.front();
    for (const auto& track : tracks) {
        if (!track->isPlaying) continue;
        const float timeAfterFade = track->time + next.seconds * track->speed;
        const bool endsSoon = WrapOf(*track) == WrapMode::Once && timeAfterFade >= track->clip->Length();
        if (!endsSoon) return;
    }
    std::vector<Waiting> rest(waiting.begin() + 1, waiting.end());
    PlayAgain(next.name, next.seconds);  // empties `waiting`
    waiting = std::move(rest);
}

// Mixes the clips of each layer, and lays the layers over each other, the lowest first. Bones that a layer
// doesn't move, or not with full weight, show the layers below. Under all layers is the pose in which the
// last clip ended.
void ClipPlayer::PoseNow() {
    // These are static, so that their memory is reused.
    static thread_local std::vector<const Track*> playing;
    static thread_local Pose layerPose, clipPose;
    playing.clear();
    for (const auto& track : tracks)
        if (track->isPlaying)
            playing.insert(std::ranges::upper_bound(playing, track->layer, {}, &Track::layer), track.get());
    if (playing.empty()) return;

    const std::size_t count = rig.Names().size();
    poseAtEnd.resize(count);
    pose = poseAtEnd;
    float totalWeight = 0;  // the sum for the clips in this layer so far
    for (std::size_t i = 0; i < playing.size(); ++i) {
        const Track& track = *playing[i];
        if (totalWeight == 0) layerPose.assign(count, BonePose());
        clipPose.assign(count, BonePose{.share = wholePoses ? 1.0f : 0.0f});
        track.clip->Sample(Wrap(track.time / track.clip->Length(), 1, WrapOf(track)), track.slots, clipPose);
        if (track.weight > 0) {
            totalWeight += track.weight;
            Mix(layerPose, clipPose, track.weight / totalWeight);  // the average of the clips so far
        }
        const bool isLastOfLayer = i + 1 == playing.size() || playing[i + 1]->layer != track.layer;
        if (!isLastOfLayer) continue;
        for (std::size_t bone = 0; bone < count; ++bone)
            pose[bone].Approach(layerPose[bone], layerPose[bone].share * std::min(totalWeight, 1.0f));
        totalWeight = 0;
    }
    skeleton.Apply(pose);

    // Colours, lights and switched objects can't be mixed. Each clip that doesn't fade out sets them, and the
    // highest layer comes last. Switching an object on can start another ClipPlayer, which fills `playing`
    // anew, so `showing` must be complete before the first call of Show.
    std::vector<std::pair<Ref<Clip>, float>> showing;
    for (const Track* track : playing) {
        const bool isFadingOut = track->goal <= 0;
        if (isFadingOut || track->clip->Showings().empty()) continue;
        showing.emplace_back(track->clip, Wrap(track->time / track->clip->Length(), 1, WrapOf(*track)));
    }
    for (const auto& [clip, progress] : showing) clip->Show(progress, Object());
}

}  // namespace engine
