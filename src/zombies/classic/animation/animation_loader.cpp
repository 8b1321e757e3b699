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

constexpr std::string_view kTableFolder = "Config/Animation/", kBuiltIn = "Assets/Resources/";

Ref<Clip> LoadAnim(const std::string& fileName) {
    const std::string path = fileName.starts_with("Assets") ? fileName : "Zombies/Animation/" + fileName;
    const std::string builtIn = path.starts_with(kBuiltIn) ? path.substr(kBuiltIn.size()) : path;
    if (engine::Resources::Text(builtIn)) return engine::Assets::Load<Clip>(builtIn);
    const auto parts = engine::Split(path, "/");
    if (parts.size() < 2) return {};
    return BundleUtil::LoadObjectFromBundle<Clip>(std::string(parts[parts.size() - 2]), parts.back());
}

AnimationStateType KindOf(const std::string& type) {
    using enum AnimationStateType;
    for (const AnimationStateType withNumbers : {Move, Attack, Throw, PowHit})
        if (type.find(engine::ToText(withNumbers)) != std::string::npos) return withNumbers;
    if (type == "AppearJump") return Jump;
    if (type == "AppearAngry") return Angry;
    for (int number = 0; number <= engine::Index(AppearJumpUp); ++number)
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
        AnimationMapData& data = animData.emplace_back(AnimationMapData{row->name,
                                                                        {},
                                                                        row->wrapMode == "Loop"   ? Loop
                                                                        : row->wrapMode == "Once" ? Once
                                                                                                  : Default,
                                                                        row->layer});
        if (const Ref<Clip> original = LoadAnim(row->fileName)) {
            data.clip = original->Stretched(original->Length());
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
        AnimationStateData& state = stateData[slot] = {row->name, row->animID, KindOf(row->type), 1, {}};
        const auto pieces = engine::Split(row->type, "|", engine::EmptyParts::Drop);
        for (std::size_t i = 1; i < pieces.size(); ++i)
            state.eventInfos.push_back(static_cast<float>(engine::ParseReal(pieces[i]).value_or(0)));
        if (state.type != AnimationStateType::Move) continue;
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
        const AnimPlayMode mode = row->playMode == "Blend"  ? AnimPlayMode::Blend
                                  : row->playMode == "Play" ? AnimPlayMode::Play
                                                            : AnimPlayMode::CrossFade;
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

// Of states that share a clip, the first one gives it its events.
void AnimationSet::AddEvents(const AnimationStateData& state) {
    if (static_cast<std::size_t>(state.animID) >= animData.size()) return;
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
            return add(0.2f, "UnlockBeHit");
        case Dead:
            return add(0, "DeadDone", length);
        case ChangeState:
            return add(std::max(1 - 0.2f / length, 0.0f), "ChangeStateDone", length);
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
    const auto state = std::ranges::find(stateData, type, &AnimationStateData::type);
    return type == AnimationStateType::None || state == stateData.end()
               ? -1
               : static_cast<int>(state - stateData.begin());
}

// ---- All sets

AnimationLoader::~AnimationLoader() = default;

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
        const bool isNew = row->type == "bool" ? declared.boolVar.emplace(row->name, true).second
                           : row->type == "int"
                               ? declared.intVar.emplace(row->name, 0).second
                               : row->type != "float" || declared.floatVar.emplace(row->name, 0).second;
        if (!isNew) throw engine::Error(table.PlaceOf(row) + ": it is declared twice");
    }
    return animVars.emplace(std::move(declared));
}

void AnimationLoader::UnLoad() {
    sets.clear();
    animVars.reset();
}

}  // namespace Orvale
