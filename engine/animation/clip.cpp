#include "engine/animation/clip.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>

#include "engine/animation/rig.h"
#include "engine/data/resources.h"
#include "engine/render/drawable.h"
#include "engine/scene/bones.h"

// The keys of a file become smooth curves, and these are sampled once, at loading. Playing a clip then only
// mixes two neighbouring rows of samples.
namespace engine {

namespace {

constexpr float kSamplesPerSecond = 30;
constexpr float kLongest = 120;  // seconds; clips come from downloads too
constexpr std::size_t kMostBones = 256;

using KeysOfBones = std::map<std::string, Value>;
using PathOverTime = std::function<Vec3(float time)>;
using PathsOfBones = std::map<std::string, PathOverTime>;

// In place of keys: the movement of another bone, or a wave.
struct DerivedKeys {
    DESCRIBED_RECORD()
    std::string like;   // as that bone; mirrored when it is this one's twin on the other side
    float later = 0;    // parts of the length
    Vec3 wave, around;  // swings so far to both sides of `around`
    float times = 1;    // in the clip's length
    int chain = 1;      // for the bones "Tail1", "Tail2", …, each `lag` later than the one before
    float lag = 0.12f;
};
DESCRIBE(DerivedKeys, like, later, wave, around, times, chain, lag)

std::string TwinOf(std::string bone) {
    if (bone.ends_with('L') || bone.ends_with('R')) bone.back() = bone.back() == 'L' ? 'R' : 'L';
    return bone;
}

struct ClipFile {
    DESCRIBED_RECORD()
    float length = 1;
    bool loop = false;
    float laps = 1;         // a loop goes through its keys so often
    std::vector<float> at;  // the moments of the keys, parts of a lap
    Value travel = 0;
    KeysOfBones turn, move, scale, hold, colour, alpha, light, on;
    Value otherSide;      // right bones without keys move like the left ones, so much later
    std::string mirrors;  // all else is that clip's, with left and right exchanged
    std::string like;     // that clip, but for what stands here
    std::vector<std::string> optional;
    std::vector<ClipEvent> events;

    // There is a key for each moment, null where it has none, or a single one for all time.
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

    // Curves through x, y and z of `keys`. A number alone stands for that many times `unit`.
    std::array<Curve, 3> Trace(const Value& keys, Vec3 unit) const {
        std::vector<Vec2> x, y, z;
        const auto add = [&](float time, Vec3 value) {
            x.push_back({time, value.x});
            y.push_back({time, value.y});
            z.push_back({time, value.z});
        };
        for (const auto& [time, key] : Timed(keys)) {
            Vec3 value;
            ReadValue(value, key);
            if (key.IsNumber()) value = value * unit;
            add(time, value);
            if (!loop) continue;
            add(time - 1, value);  // with the laps before and after, the loop closes smoothly
            add(time + 1, value);
        }
        return {Curve::Through(x), Curve::Through(y), Curve::Through(z)};
    }

    PathOverTime PathThrough(const Value& keys, Vec3 unit) const {
        return [curves = Trace(keys, unit)](float time) {
            return Vec3{curves[0].At(time), curves[1].At(time), curves[2].At(time)};
        };
    }

    // `mirror` turns a value into that of the other side.
    PathsOfBones PathsFor(const KeysOfBones& all, Vec3 unit, Vec3 mirror) const {
        PathsOfBones paths;
        const auto follow = [&](const std::string& bone, const std::string& leader, float later) {
            if (!paths.contains(leader)) throw Error("\"like\": there are no keys for \"" + leader + "\"");
            const Vec3 sign = TwinOf(bone) == leader ? mirror : Vec3::One();
            paths[bone] = [path = paths[leader], sign, later, loop = loop](float time) {
                return path(loop ? Repeat(time - later, 1) : time - later) * sign;
            };
        };
        Each(all, [&](const std::string& bone, const Value& keys) {
            if (!keys.IsObject()) paths[bone] = PathThrough(keys, unit);
            if (keys.Find("wave")) AddWave(paths, bone, Derived(keys));
            if (keys.IsObject() && !keys.Find("wave") && !keys.Find("like"))
                throw Error("needs \"like\" or \"wave\"");
        });
        Each(all, [&](const std::string& bone, const Value& keys) {
            if (keys.Find("like")) follow(bone, Derived(keys).like, Derived(keys).later);
        });
        if (otherSide.IsNull()) return paths;
        for (const auto& [bone, path] : PathsOfBones(paths))
            if (bone.ends_with('L') && !paths.contains(TwinOf(bone)))
                follow(TwinOf(bone), bone, static_cast<float>(otherSide.AsNumber()));
        return paths;
    }

    // For each place that a hand comes to: 1 while it is there.
    void AddHolds(PathsOfBones& paths) const {
        Each(hold, [&](const std::string& hand, const Value& keys) {
            const Value::List places = keys.IsList() ? keys.AsList() : Value::List{keys};
            for (const Value& place : places) {
                if (place.IsNull()) continue;
                Value::List shares;
                for (const Value& key : places)
                    shares.push_back(key.IsNull() ? Value() : Value(key == place ? 1 : 0));
                paths[hand + Clip::kHolds + place.AsText()] = PathThrough(shares, Vec3::Up());
            }
        });
    }

    std::vector<Clip::Showing> Showings() const {
        std::map<std::string, Clip::Showing> all;
        Each(alpha, [&](auto& object, auto& keys) { all[object].alpha = Trace(keys, Vec3::One())[0]; });
        Each(light, [&](auto& object, auto& keys) { all[object].light = Trace(keys, Vec3::One())[0]; });
        Each(on, [&](auto& object, auto& keys) {
            for (const auto& [time, key] : Timed(keys))
                all[object].on.push_back({time, key.AsBool() ? 1.0f : 0.0f});
        });
        Each(colour, [&](auto& object, auto& keys) {
            Value::List pairs;
            for (const auto& [time, key] : Timed(keys)) pairs.push_back(Value::List{time, key});
            if (loop && !pairs.empty()) pairs.push_back(Value::List{1, pairs.front().AsList()[1]});
            ReadValue(all[object].colour.emplace(), pairs);
        });
        std::vector<Clip::Showing> list;
        for (auto& [object, showing] : all) list.emplace_back(std::move(showing)).object = object;
        return list;
    }

private:
    template <class Action>
    static void Each(const KeysOfBones& all, const Action& action) {
        for (const auto& [bone, keys] : all) {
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
        const std::size_t stem = bone.size() - (TwinOf(bone) != bone);
        for (int link = 0; link < keys.chain; ++link) {
            const std::string name =
                keys.chain > 1 ? std::string(bone).insert(stem, std::to_string(link + 1)) : bone;
            paths[name] = [keys, later = keys.later + keys.lag * static_cast<float>(link)](float time) {
                return keys.around + keys.wave * std::sin(2 * kPi * (time * keys.times - later));
            };
        }
    }
};

DESCRIBE(ClipFile, length, loop, laps, at, travel, turn, move, scale, hold, colour, alpha, light, on,
         otherSide, mirrors, like, optional, events)

PathsOfBones Mirrored(const PathsOfBones& paths, Vec3 sign) {
    PathsOfBones mirrored;
    for (const auto& [bone, path] : paths)
        mirrored[TwinOf(bone)] = [path = path, sign](float time) { return path(time) * sign; };
    return mirrored;
}

}  // namespace

DESCRIBE(ClipEvent, at, call, with)
DESCRIBE(Clip)

bool Clip::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    const auto beside = [this](const std::string& other) {
        const bool isElsewhere = other.find('/') != std::string::npos;
        const auto original =
            Resources::Text(isElsewhere ? other : Path().substr(0, Path().rfind('/') + 1) + other);
        if (!original) throw Error("there is no clip \"" + other + "\"");
        return *original;
    };
    ClipFile file;
    FromJson(file, *text);
    const bool isMirrored = !file.mirrors.empty();
    if (isMirrored) FromJson(file, beside(file.mirrors));
    if (!file.like.empty()) {
        FromJson(file, beside(file.like));
        FromJson(file, *text);  // once more, over what the other clip says
    }
    if (file.length <= 0) throw Error("a clip must be longer than 0 seconds");
    if (file.length > kLongest) throw Error("length: at most 120 seconds");
    if (file.loop && !file.at.empty() && file.at.back() >= 1)
        throw Error("a loop ends as it starts: leave out the keys at 1");
    if (file.loop && file.travel.IsList())
        throw Error("a loop travels evenly: write \"travel\" as one number of metres");

    name = Path().substr(Path().rfind('/') + 1);
    length = file.length;
    laps = file.laps;
    loops = file.loop;
    events = std::move(file.events);
    optional = file.optional;
    showings = file.Showings();
    if (file.travel.IsNumber())
        travel[2] = Curve::Linear(0, static_cast<float>(file.travel.AsNumber()));
    else
        std::ranges::copy(file.Trace(file.travel, Vec3::Forward()), travel);

    PathsOfBones turns = file.PathsFor(file.turn, Vec3::Right(), {1, -1, -1}),
                 moves = file.PathsFor(file.move, Vec3::Up(), {-1, 1, 1}),
                 scales = file.PathsFor(file.scale, Vec3::One(), Vec3::One());
    if (isMirrored) {
        turns = Mirrored(turns, {1, -1, -1});
        moves = Mirrored(moves, {-1, 1, 1});
        scales = Mirrored(scales, Vec3::One());
    }
    file.AddHolds(moves);
    if (turns.size() + moves.size() + scales.size() > kMostBones)
        throw Error("a clip has at most 256 rows of keys");
    for (const PathsOfBones* paths : {&turns, &moves, &scales})
        for (const auto& [bone, path] : *paths)
            if (std::ranges::find(bones, bone) == bones.end()) bones.push_back(bone);
    // A kick of a tenth of a second needs more than three.
    rows = std::max(16, ToInt(std::ceil(length * kSamplesPerSecond)));
    samples.resize(bones.size() * static_cast<std::size_t>(rows + 1), BonePose{.share = 1});

    const auto sample = [&](const PathsOfBones& paths, void (*put)(BonePose&, Vec3)) {
        for (const auto& [bone, path] : paths) {
            auto place = static_cast<std::size_t>(std::ranges::find(bones, bone) - bones.begin());
            for (int row = 0; row <= rows; ++row, place += bones.size()) {
                const float time = file.laps * static_cast<float>(row) / static_cast<float>(rows);
                put(samples[place], path(loops ? Repeat(time, 1) : time));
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
    copy->name = name, copy->length = seconds, copy->laps = laps, copy->loops = loops;
    copy->events = events;
    copy->bones = bones, copy->optional = optional, copy->showings = showings;
    copy->rows = rows, copy->samples = samples;
    std::ranges::copy(travel, copy->travel);
    return copy;
}

Ref<Clip> Clip::Holding(SceneObject& figure, SceneObject& top, float seconds) {
    const Ref<Clip> clip = Assets::Make<Clip>();
    clip->length = seconds;
    BonesAtRest& atRest = *figure.GetOrAdd<BonesAtRest>();
    Pose pose;
    for (std::vector<SceneObject*> open{&top}; !open.empty();) {
        SceneObject& bone = *open.back();
        open.pop_back();
        open.insert(open.end(), bone.Children().begin(), bone.Children().end());
        const BonesAtRest::Bone rest = atRest.Of(bone);
        clip->bones.push_back(bone.Name());
        pose.push_back(
            {rest.turn.Inverse() * bone.LocalTurn(), bone.LocalPosition() - rest.position, Vec3::One(), 1});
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
            const auto next = std::ranges::upper_bound(showing.on, time, {}, &Vec2::x);
            object->SetActive((next == showing.on.begin() ? next : next - 1)->y > 0);
        }
        Colour colour = showing.colour ? showing.colour->At(time) : Colour::White();
        if (showing.alpha) colour.a *= Clamp01(showing.alpha->At(time));
        object->EachBelow(Drawable::DescribedType(), false, [&](Component& component) {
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
    const float whole = loops ? std::floor(progress) : 0;
    return at(1) * whole + at(progress - whole);
}

void Clip::Sample(float progress, std::span<const int> slots, Pose& pose) const {
    const float place = Wrap(progress, 1, loops ? WrapMode::Loop : WrapMode::Hold) * static_cast<float>(rows);
    const int row = std::min(ToInt(place), rows - 1);
    const float share = place - static_cast<float>(row);
    const BonePose* a = samples.data() + static_cast<std::size_t>(row) * bones.size();
    const BonePose* b = a + bones.size();
    for (const int slot : slots) {
        pose[static_cast<std::size_t>(slot)] = {Lerp(a->turn, b->turn, share), Lerp(a->move, b->move, share),
                                                Lerp(a->scale, b->scale, share), 1};
        ++a, ++b;
    }
}

}  // namespace engine
