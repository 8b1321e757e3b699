#include "engine/animation/clip.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>

#include "engine/animation/rig.h"
#include "engine/data/resources.h"
#include "engine/render/drawable.h"
#include "engine/scene/bones.h"

// Loading a clip makes smooth curves from the keys in its file, and stores samples of the curves at regular
// times. Playing the clip then only has to mix two neighbouring samples.
namespace engine {

namespace {

constexpr float kSamplesPerSecond = 30;
constexpr int kFewestSamples = 16;  // otherwise a clip of 0.1 seconds would have only three samples

// Clips also come from downloaded files. These limits keep a wrong file from taking up all memory.
constexpr float kLongest = 120;  // seconds
constexpr std::size_t kMostBones = 256;

// Multiplying a movement by these factors gives the same movement on the other side of the body.
constexpr Vec3 kMirrorTurn{1, -1, -1}, kMirrorMove{-1, 1, 1}, kMirrorScale{1, 1, 1};

using KeysOfBones = std::map<std::string, Value>;
using PathOverTime = std::function<Vec3(float time)>;  // the time is a part of a lap
using PathsOfBones = std::map<std::string, PathOverTime>;

// In place of keys, a bone can follow another bone or swing in a wave.
struct DerivedKeys {
    DESCRIBED_RECORD()
    std::string like;   // the bone to follow, mirrored if it is the twin on the other side of the body
    float later = 0;    // how much later, as a part of a lap; for a wave, as a part of one swing
    Vec3 wave, around;  // the bone swings by `wave` to both sides of `around`
    float times = 1;    // swings in a lap
    int chain = 1;      // above 1, "Tail" means the bones "Tail1", "Tail2" and so on, as many as this
    float lag = 0.12f;  // how much later each bone of the chain swings than the one before, in swings
};
DESCRIBE(DerivedKeys, like, later, wave, around, times, chain, lag)

// "ArmR" for "ArmL" and the other way round. Bones in the middle of the body are their own twins.
std::string TwinOf(std::string bone) {
    if (bone.ends_with('L') || bone.ends_with('R')) bone.back() = bone.back() == 'L' ? 'R' : 'L';
    return bone;
}

// A clip's file as it is written. docs/animation.md describes the fields.
struct ClipFile {
    DESCRIBED_RECORD()
    float length = 1;
    bool loop = false;
    float laps = 1;         // how often the keys are played within the length
    std::vector<float> at;  // the moments of the keys, as parts of a lap
    Value travel = 0;       // metres forward, or keys
    KeysOfBones turn, move, scale, hold, colour, alpha, light, on;
    // Right bones without keys move like the left ones, but later: by this part of a lap. Null if right bones
    // without keys don't move.
    Value otherSide;
    std::string mirrors;                // another clip whose movement this is, with left and right exchanged
    std::string like;                   // another clip that provides everything that this file doesn't say
    std::vector<std::string> optional;  // bones and event functions that a figure may lack
    std::vector<ClipEvent> events;

    // Each key with its moment. `keys` has one key for each moment in `at`, or null if a moment has no key. A
    // single key is valid for the whole clip.
    std::vector<std::pair<float, Value>> Timed(const Value& keys) const {
        const Value::List list = keys.IsList() ? keys.AsList() : Value::List{keys};
        if (list.size() != 1 && list.size() != at.size())
            throw Error("there are " + std::to_string(list.size()) + " keys for the " +
                        std::to_string(at.size()) + " times in \"at\"");
        std::vector<std::pair<float, Value>> timed;
        for (std::size_t i = 0; i < list.size(); ++i)
            if (!list[i].IsNull()) timed.emplace_back(list.size() == 1 ? 0 : at[i], list[i]);
        return timed;
    }

    // Curves through x, y and z of the keys. A key that is a single number n means n times `unit`.
    std::array<Curve, 3> Trace(const Value& keys, Vec3 unit) const {
        std::vector<Vec2> x, y, z;
        const auto add = [&](float time, Vec3 value) {
            x.push_back({time, value.x});
            y.push_back({time, value.y});
            z.push_back({time, value.z});
        };
        for (const auto& [time, key] : Timed(keys)) {
            Vec3 value;
            ReadValue(value, key);  // writes a single number into x, y and z
            if (key.IsNumber()) value = value * unit;
            add(time, value);
            if (!loop) continue;
            // The same key in the lap before and after makes the curve smooth where the loop begins again.
            add(time - 1, value);
            add(time + 1, value);
        }
        return {Curve::Through(x), Curve::Through(y), Curve::Through(z)};
    }

    // Joins the three curves of Trace into one function.
    PathOverTime PathThrough(const Value& keys, Vec3 unit) const {
        return [curves = Trace(keys, unit)](float time) {
            return Vec3{curves[0].At(time), curves[1].At(time), curves[2].At(time)};
        };
    }

    // The movement of each bone that has keys, and of those that follow another bone. Multiplying by `mirror`
    // gives the value for the other side of the body.
    PathsOfBones PathsFor(const KeysOfBones& keysOfBones, Vec3 unit, Vec3 mirror) const {
        PathsOfBones paths;
        const auto follow = [&](const std::string& bone, const std::string& leader, float later) {
            if (!paths.contains(leader)) throw Error("\"like\": there are no keys for \"" + leader + "\"");
            const Vec3 factor = TwinOf(bone) == leader ? mirror : Vec3::One();
            paths[bone] = [path = paths[leader], factor, later, loop = loop](float time) {
                return path(loop ? Repeat(time - later, 1) : time - later) * factor;
            };
        };
        Each(keysOfBones, [&](const std::string& bone, const Value& keys) {
            // An object stands for DerivedKeys, and everything else for the keys themselves.
            if (!keys.IsObject()) paths[bone] = PathThrough(keys, unit);
            if (keys.Find("wave")) AddWave(paths, bone, Derived(keys));
            if (keys.IsObject() && !keys.Find("wave") && !keys.Find("like"))
                throw Error("needs \"like\" or \"wave\"");
        });
        // In a second pass, because a bone can only follow one whose path exists.
        Each(keysOfBones, [&](const std::string& bone, const Value& keys) {
            if (keys.Find("like")) follow(bone, Derived(keys).like, Derived(keys).later);
        });
        if (otherSide.IsNull()) return paths;
        for (const auto& [bone, path] : PathsOfBones(paths))  // a copy, because `follow` adds to `paths`
            if (bone.ends_with('L') && !paths.contains(TwinOf(bone)))
                follow(TwinOf(bone), bone, static_cast<float>(otherSide.AsNumber()));
        return paths;
    }

    // Adds a path for each place that a hand comes to, as Clip::kHolds describes it.
    void AddHolds(PathsOfBones& paths) const {
        Each(hold, [&](const std::string& hand, const Value& keys) {
            const Value::List places = keys.IsList() ? keys.AsList() : Value::List{keys};
            for (const Value& place : places) {
                if (place.IsNull()) continue;
                Value::List shares;  // for each moment: 1 if the hand is at `place`, otherwise 0
                for (const Value& key : places)
                    shares.push_back(key.IsNull() ? Value() : Value(key == place ? 1 : 0));
                // A share of 1 becomes a move of 1 metre up, which Skeleton reads as the share.
                paths[hand + Clip::kHolds + place.AsText()] = PathThrough(shares, Vec3::Up());
            }
        });
    }

    std::vector<Clip::Showing> Showings() const {
        std::map<std::string, Clip::Showing> byObject;
        // Alpha and light are single numbers, which Trace puts into x, y and z alike.
        Each(alpha, [&](auto& object, auto& keys) { byObject[object].alpha = Trace(keys, Vec3::One())[0]; });
        Each(light, [&](auto& object, auto& keys) { byObject[object].light = Trace(keys, Vec3::One())[0]; });
        Each(on, [&](auto& object, auto& keys) {
            for (const auto& [time, key] : Timed(keys))
                byObject[object].on.push_back({time, key.AsBool() ? 1.0f : 0.0f});
        });
        Each(colour, [&](auto& object, auto& keys) {
            Value::List pairs;
            for (const auto& [time, key] : Timed(keys)) pairs.push_back(Value::List{time, key});
            // A loop fades back to its first colour.
            if (loop && !pairs.empty()) pairs.push_back(Value::List{1, pairs.front().AsList()[1]});
            ReadValue(byObject[object].colour.emplace(), pairs);
        });
        std::vector<Clip::Showing> list;
        for (auto& [object, showing] : byObject) list.emplace_back(std::move(showing)).object = object;
        return list;
    }

private:
    // Calls the action for each bone. If it raises an error, the message gets the bone's name in front.
    template <class Action>
    static void Each(const KeysOfBones& keysOfBones, const Action& action) {
        for (const auto& [bone, keys] : keysOfBones) {
            try {
                action(bone, keys);
            } catch (const Error& error) {
                throw Error(bone + ": " + error.what());
            }
        }
    }

    static DerivedKeys Derived(const Value& keys) {
        DerivedKeys derived;
        ReadFields(&derived, DerivedKeys::DescribedType(), keys);
        return derived;
    }

    static void AddWave(PathsOfBones& paths, const std::string& bone, const DerivedKeys& keys) {
        if (keys.chain < 1 || keys.chain > 32) throw Error("chain: from 1 to 32 bones");
        const bool hasSide = TwinOf(bone) != bone;
        const std::size_t numberAt = bone.size() - (hasSide ? 1 : 0);  // "EarL" becomes "Ear1L"
        for (int link = 0; link < keys.chain; ++link) {
            const std::string name =
                keys.chain > 1 ? std::string(bone).insert(numberAt, std::to_string(link + 1)) : bone;
            paths[name] = [keys, later = keys.later + keys.lag * static_cast<float>(link)](float time) {
                return keys.around + keys.wave * std::sin(2 * kPi * (time * keys.times - later));
            };
        }
    }
};

DESCRIBE(ClipFile, length, loop, laps, at, travel, turn, move, scale, hold, colour, alpha, light, on,
         otherSide, mirrors, like, optional, events)

// The same movements with left and right exchanged.
PathsOfBones Mirrored(const PathsOfBones& paths, Vec3 mirror) {
    PathsOfBones mirrored;
    for (const auto& [bone, path] : paths)
        mirrored[TwinOf(bone)] = [path = path, mirror](float time) { return path(time) * mirror; };
    return mirrored;
}

}  // namespace

DESCRIBE(ClipEvent, at, call, with)
DESCRIBE(Clip)

bool Clip::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    const auto textOf = [this](const std::string& otherClip) {
        const bool isFullPath = otherClip.find('/') != std::string::npos;
        const std::string folder = Path().substr(0, Path().rfind('/') + 1);
        const auto otherText = Resources::Text(isFullPath ? otherClip : folder + otherClip);
        if (!otherText) throw Error("there is no clip \"" + otherClip + "\"");
        return *otherText;
    };
    ClipFile file;
    FromJson(file, *text);
    // The values of the mirrored clip replace those of this file, unless one of the two has a "like".
    const bool isMirrored = !file.mirrors.empty();
    if (isMirrored) FromJson(file, textOf(file.mirrors));
    if (!file.like.empty()) {  // the "like" of this file or of the mirrored clip
        FromJson(file, textOf(file.like));
        // Both files are read once more, because their own values take precedence over those of the "like".
        if (isMirrored) FromJson(file, textOf(file.mirrors));
        FromJson(file, *text);
    }
    if (file.length <= 0) throw Error("a clip must be longer than 0 seconds");
    if (file.length > kLongest) throw Error("length: at most 120 seconds");
    if (file.loop && !file.at.empty() && file.at.back() >= 1)
        throw Error("a loop ends as it starts: leave out the keys at 1");
    if (file.loop && file.travel.IsList())
        throw Error("\"travel\" of a loop must be a single number of metres");

    name = Path().substr(Path().rfind('/') + 1);
    length = file.length;
    laps = file.laps;
    loops = file.loop;
    events = std::move(file.events);
    optional = file.optional;
    showings = file.Showings();
    if (file.travel.IsNumber())  // metres forward, at an even speed
        travel[2] = Curve::Linear(0, static_cast<float>(file.travel.AsNumber()));
    else
        std::ranges::copy(file.Trace(file.travel, Vec3::Forward()), travel);

    // The units say what a single number means: a pitch, a way up, or a factor for the whole size.
    PathsOfBones turns = file.PathsFor(file.turn, Vec3::Right(), kMirrorTurn),
                 moves = file.PathsFor(file.move, Vec3::Up(), kMirrorMove),
                 scales = file.PathsFor(file.scale, Vec3::One(), kMirrorScale);
    if (isMirrored) {
        turns = Mirrored(turns, kMirrorTurn);
        moves = Mirrored(moves, kMirrorMove);
        scales = Mirrored(scales, kMirrorScale);
    }
    file.AddHolds(moves);  // the holds are not mirrored: each hand keeps its places
    if (turns.size() + moves.size() + scales.size() > kMostBones)
        throw Error("a clip has at most 256 rows of keys");
    for (const PathsOfBones* paths : {&turns, &moves, &scales})
        for (const auto& [bone, path] : *paths)
            if (std::ranges::find(bones, bone) == bones.end()) bones.push_back(bone);
    rows = std::max(kFewestSamples, ToInt(std::ceil(length * kSamplesPerSecond)));
    samples.resize(bones.size() * static_cast<std::size_t>(rows + 1), BonePose{.share = 1});

    // Calculates all samples of these paths. `put` writes one of them into its field of the BonePose.
    const auto sample = [&](const PathsOfBones& paths, void (*put)(BonePose&, Vec3)) {
        for (const auto& [bone, path] : paths) {
            auto index = static_cast<std::size_t>(std::ranges::find(bones, bone) - bones.begin());
            for (int row = 0; row <= rows; ++row) {
                const float time = file.laps * static_cast<float>(row) / static_cast<float>(rows);
                put(samples[index], path(loops ? Repeat(time, 1) : time));
                index += bones.size();
            }
        }
    };
    sample(turns, [](BonePose& pose, Vec3 angles) { pose.turn = Rotation::Euler(angles); });
    sample(moves, [](BonePose& pose, Vec3 move) { pose.move = move; });
    sample(scales, [](BonePose& pose, Vec3 size) { pose.scale = size; });
    return true;
}

Ref<Clip> Clip::Stretched(float seconds) const {
    if (!(seconds > 0)) throw Error("a clip must be longer than 0 seconds");
    const Ref<Clip> copy = Assets::Make<Clip>();
    copy->name = name;
    copy->length = seconds;
    copy->laps = laps;
    copy->loops = loops;
    copy->events = events;
    copy->bones = bones;
    copy->optional = optional;
    copy->showings = showings;
    copy->rows = rows;
    copy->samples = samples;
    std::ranges::copy(travel, copy->travel);
    return copy;
}

Ref<Clip> Clip::Holding(SceneObject& figure, SceneObject& top, float seconds) {
    const Ref<Clip> clip = Assets::Make<Clip>();
    clip->length = seconds;
    BonesAtRest& atRest = *figure.GetOrAdd<BonesAtRest>();
    Pose pose;
    std::vector<SceneObject*> remaining{&top};
    while (!remaining.empty()) {
        SceneObject& bone = *remaining.back();
        remaining.pop_back();
        remaining.insert(remaining.end(), bone.Children().begin(), bone.Children().end());
        const BonesAtRest::Bone rest = atRest.Of(bone);
        clip->bones.push_back(bone.Name());
        pose.push_back({rest.turn.Inverse() * bone.LocalTurn(), bone.LocalPosition() - rest.position,
                        Vec3::One(), /*share=*/1});
    }
    for (int row = 0; row <= clip->rows; ++row)
        clip->samples.insert(clip->samples.end(), pose.begin(), pose.end());
    return clip;
}

bool Clip::IsOptional(std::string_view bone) const {
    return std::ranges::find(optional, bone) != optional.end();
}

void Clip::Show(float progress, SceneObject& top) const {
    for (const Showing& showing : showings) {
        SceneObject* const object = FindBone(top, showing.object);
        if (!object) continue;
        const float time = Wrap(laps * progress, 1, loops ? WrapMode::Loop : WrapMode::Hold);
        if (!showing.on.empty()) {
            // Before the first moment, the object is already as it is from that moment on.
            const auto next = std::ranges::upper_bound(showing.on, time, {}, &Vec2::x);
            const auto current = next == showing.on.begin() ? next : next - 1;
            object->SetActive(current->y > 0);
        }
        Colour colour = showing.colour ? showing.colour->At(time) : Colour::White();
        if (showing.alpha) colour.a *= Clamp01(showing.alpha->At(time));
        object->EachBelow(Drawable::DescribedType(), /*withInactive=*/false, [&](Component& component) {
            auto& drawable = static_cast<Drawable&>(component);
            if (showing.colour || showing.alpha) drawable.keyedColour = colour;
            if (showing.light) drawable.keyedLight = showing.light->At(time);
        });
    }
}

Vec3 Clip::Travel(float progress) const {
    const auto at = [this](float time) {
        return Vec3{travel[0].At(time), travel[1].At(time), travel[2].At(time)};
    };
    const float fullLoops = loops ? std::floor(progress) : 0;
    return at(1) * fullLoops + at(progress - fullLoops);
}

void Clip::Sample(float progress, std::span<const int> slots, Pose& pose) const {
    const float rowAndPart =
        Wrap(progress, 1, loops ? WrapMode::Loop : WrapMode::Hold) * static_cast<float>(rows);
    const int row = std::min(ToInt(rowAndPart), rows - 1);
    const float part = rowAndPart - static_cast<float>(row);  // 0 to 1: the way from this row to the next
    const BonePose* from = samples.data() + static_cast<std::size_t>(row) * bones.size();
    const BonePose* to = from + bones.size();
    for (const int slot : slots) {
        pose[static_cast<std::size_t>(slot)] = {.turn = Lerp(from->turn, to->turn, part),
                                                .move = Lerp(from->move, to->move, part),
                                                .scale = Lerp(from->scale, to->scale, part),
                                                .share = 1};
        ++from;
        ++to;
    }
}

}  // namespace engine
