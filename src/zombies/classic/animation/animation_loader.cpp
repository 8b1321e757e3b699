#include "zombies/classic/animation/animation_loader.h"

#include <algorithm>

#include "config/tables/enemies/animation_tables.h"
#include "engine/animation/clip.h"
#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/data/resources.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"

namespace Orvale {

using engine::Clip, engine::Ref;

namespace {

// In the tables, the paths of clips in assets/ begin with `kBuiltIn`.
constexpr std::string_view kTableFolder = "Config/Animation/", kBuiltIn = "Assets/Resources/";

// Looks for the clip in assets/ first, then in the bundle that has the name of the clip's folder.
Ref<Clip> LoadAnim(const std::string& fileName) {
    const std::string path = fileName.starts_with("Assets") ? fileName : "Zombies/Animation/" + fileName;
    const std::string builtIn = path.starts_with(kBuiltIn) ? path.substr(kBuiltIn.size()) : path;
    if (engine::Resources::Text(builtIn)) return engine::Assets::Load<Clip>(builtIn);
    const auto parts = engine::Split(path, "/");
    if (parts.size() < 2) return {};
    return BundleUtil::LoadObjectFromBundle<Clip>(std::string(parts[parts.size() - 2]), parts.back());
}

// `type` is a cell of the table. Only the first four kinds can have numbers there, as in "Move|1.06". Two
// kinds have other names in the table than in the code.
AnimationStateType KindOf(const std::string& type) {
    using enum AnimationStateType;
    for (const AnimationStateType withNumbers : {Move, Attack, Throw, PowHit})
        if (type.find(engine::ToText(withNumbers)) != std::string::npos) return withNumbers;
    if (type == "AppearJump") return Jump;
    if (type == "AppearAngry") return Angry;
    for (int number = 0; number <= engine::Index(AppearJumpUp); ++number)  // AppearJumpUp is the last one
        if (const AnimationStateType kind{number};
            kind != Jump && kind != Angry && type == engine::ToText(kind))
            return kind;
    return None;
}

void RequireId(const VAzaveziru::IConfigDataTable& table, const void* record, bool isRight) {
    if (!isRight) throw engine::Error(table.PlaceOf(record) + ": the ids must count from 0, each once");
}

}  // namespace

// ---- A set

AnimationSet::AnimationSet(const AnimationData& clips, const StateData& states,
                           const TransitionData& transitions) {
    ReadClips(clips);
    ReadStates(states);
    ReadTransitions(transitions);
    for (const AnimationStateData& state : stateData) AddEvents(state);
}

void AnimationSet::ReadClips(const AnimationData& clips) {
    for (const AnimationDataRecord* row : clips) {
        RequireId(clips, row, row->id == std::ssize(animData));
        using enum engine::WrapMode;
        engine::WrapMode wrapMode = Default;
        if (row->wrapMode == "Loop") wrapMode = Loop;
        if (row->wrapMode == "Once") wrapMode = Once;
        AnimationMapData& data = animData.emplace_back(AnimationMapData{row->name, {}, wrapMode, row->layer});
        if (const Ref<Clip> original = LoadAnim(row->fileName)) {
            data.clip = original->Stretched(original->Length());  // a copy of the same length
            data.clip->SetLoops(data.wrapMode == Loop);
        } else {
            engine::log::Warning(row->name + " :: " + row->fileName + " is null");
        }
    }
}

void AnimationSet::ReadStates(const StateData& states) {
    stateData.resize(states.records.size());
    for (const StateDataRecord* row : states) {
        const auto slot = static_cast<std::size_t>(row->id);
        RequireId(states, row, slot < stateData.size() && stateData[slot].name.empty());
        AnimationStateData& state = stateData[slot];
        state = {row->name, row->animID, KindOf(row->type), /*speed=*/1, /*eventInfos=*/{}};
        const auto pieces = engine::Split(row->type, "|", engine::EmptyParts::Drop);
        for (std::size_t i = 1; i < pieces.size(); ++i)
            state.eventInfos.push_back(static_cast<float>(engine::ParseReal(pieces[i]).value_or(0)));
        if (state.type != AnimationStateType::Move) continue;
        // The number of a Move state is no moment of a blow, but its speed.
        if (state.eventInfos.empty() || state.eventInfos[0] == 0)
            throw engine::Error(states.PlaceOf(row) + ": a Move state needs its speed");
        state.speed = state.eventInfos[0];
    }
}

void AnimationSet::ReadTransitions(const TransitionData& transitions) {
    for (const TransitionDataRecord* row : transitions) {
        const std::string place = transitions.PlaceOf(row);
        RequireId(transitions, row, row->id == std::ssize(transData));
        if (static_cast<std::size_t>(row->destStateID) >= stateData.size())
            throw engine::Error(place + ": there is no such state");
        AnimPlayMode mode = AnimPlayMode::CrossFade;
        if (row->playMode == "Blend") mode = AnimPlayMode::Blend;
        if (row->playMode == "Play") mode = AnimPlayMode::Play;
        try {
            transData.push_back(
                {row->sourceStateID, row->destStateID, mode, row->fadeLength, {*this, *row, place}});
        } catch (const engine::Error& error) {
            throw engine::Error(place + ": " + error.what());
        }
    }
    for (int state = 0; state < std::ssize(stateData); ++state) {
        std::vector<int>& ids = candidates.emplace_back();
        for (const int source : {ANIM_ANY_STATE, state})
            for (const TransitionDataRecord* row : transitions)
                if (row->sourceStateID == source) ids.push_back(row->id);
    }
}

// The events call functions of the enemy, such as AttackDone, while the clip plays. If several states share a
// clip, the clip gets the events of the first of them.
void AnimationSet::AddEvents(const AnimationStateData& state) {
    constexpr float kFlinch = 0.2f;        // the part of the clip after which the enemy can be hit again
    constexpr float kBeforeTheEnd = 0.2f;  // seconds
    if (static_cast<std::size_t>(state.animID) >= animData.size()) return;  // also for -1, no clip
    AnimationMapData& animation = animData[static_cast<std::size_t>(state.animID)];
    if (!animation.clip || animation.eventCount > 0) return;
    const auto add = [&](float at, std::string call, engine::Value with = {}) {
        animation.clip->AddEvent({at, std::move(call), std::move(with)});
        ++animation.eventCount;
    };
    const float length = animation.clip->Length();
    switch (state.type) {
        using enum AnimationStateType;
        case Attack:
        case Throw:
        case PowHit:
            for (const float moment : state.eventInfos) add(moment, engine::ToText(state.type) + "Done");
            return;
        case BeHit:
            return add(kFlinch, "UnlockBeHit");
        case Dead:
            // In spite of its name, DeadDone is called at the beginning, and gets the seconds until the end.
            return add(0, "DeadDone", length);
        case ChangeState:
            return add(std::max(1 - kBeforeTheEnd / length, 0.0f), "ChangeStateDone", length);
        default:
            return;
    }
}

const AnimationMapData* AnimationSet::AnimationOf(int stateID) const {
    if (static_cast<std::size_t>(stateID) >= stateData.size()) return nullptr;
    const auto id = static_cast<std::size_t>(stateData[static_cast<std::size_t>(stateID)].animID);
    return id < animData.size() ? &animData[id] : nullptr;
}

float AnimationSet::GetStateTime(int stateID) const {
    const AnimationMapData* animation = AnimationOf(stateID);
    return animation && animation->clip ? animation->clip->Length() : 0;
}

int AnimationSet::GetStateType(AnimationStateType type) const {
    constexpr int kNoState = -1;
    if (type == AnimationStateType::None) return kNoState;
    const auto state = std::ranges::find(stateData, type, &AnimationStateData::type);
    return state == stateData.end() ? kNoState : static_cast<int>(state - stateData.begin());
}

// ---- All sets

AnimationLoader::~AnimationLoader() = default;

// The list is in the order of AnimGlobalState. Women, men and two more kinds move as "Walk" does.
std::string_view AnimationLoader::WordOf(AnimGlobalState set) {
    constexpr std::string_view kWords[] = {
        "Walk",       "Crawl",  "BringShield", "",     "CrawlCeiling", "Boss",      "Dog",
        "Desmodus",   "Boomer", "Troll",       "Toad", "Butcher",      "Scientist", "Boss_Chief",
        "Boss_Queen", "Venom",  "Walk",        "Walk", "Walk",         "Athlete",   "Spitter",
        "Walk",       ""};
    return kWords[engine::Index(set)];
}

std::shared_ptr<const AnimationSet> AnimationLoader::Load(AnimGlobalState set) {
    const std::string_view word = WordOf(set);
    std::shared_ptr<const AnimationSet>& slot = sets[word];
    if (slot) return slot;
    slot = std::make_shared<AnimationSet>();
    if (word.empty()) return slot;
    try {
        const std::string path = std::string(kTableFolder) + std::string(word);
        AnimationData clips;
        StateData states;
        TransitionData transitions;
        clips.LoadFromAssetPath(path + "_Animations");
        states.LoadFromAssetPath(path + "_States");
        transitions.LoadFromAssetPath(path + "_Transitions");
        slot = std::make_shared<AnimationSet>(clips, states, transitions);
    } catch (const engine::Error& error) {
        engine::log::Error(engine::Format("--> animation: {0}", error.what()));
    }
    return slot;
}

const AnimationVars& AnimationLoader::LoadVariables() {
    if (animVars) return *animVars;
    VariableData table;
    table.LoadFromAssetPath(std::string(kTableFolder) + "Variables");
    AnimationVars declared;
    for (const VariableDataRecord* row : table) {
        bool isNew = true;
        // In the beginning, numbers are 0, but a bool is true.
        if (row->type == "bool") isNew = declared.boolVar.emplace(row->name, true).second;
        if (row->type == "int") isNew = declared.intVar.emplace(row->name, 0).second;
        if (row->type == "float") isNew = declared.floatVar.emplace(row->name, 0).second;
        if (!isNew) throw engine::Error(table.PlaceOf(row) + ": it is declared twice");
    }
    return animVars.emplace(std::move(declared));
}

void AnimationLoader::UnLoad() {
    sets.clear();
    animVars.reset();
}

}  // namespace Orvale
