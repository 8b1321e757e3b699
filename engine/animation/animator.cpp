#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/animation/layer_player.h"
#include "engine/animation/state_behaviour.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"

// An animator first brings all its layers forward and poses the bones; only then it tells clip events and
// state behaviours, since these may do anything: set parameters, spawn, switch the animator off.
namespace engine {

DESCRIBE(StateBehaviour)
DESCRIBE(Animator, controller, movesObject)

// What begins anew when the object was switched off.
struct Animator::Run {
    using Stay = LayerPlayer::Stay;
    struct Behaviour {
        int layer, state;
        Ref<StateBehaviour> instance;
    };

    explicit Run(const Animator& animator);

    LayerPlayer& LayerAt(int layer);
    StateInfo InfoOf(const LayerPlayer& layer, const Stay& stay) const;
    std::vector<Ref<Clip>> ClipsOf(const LayerPlayer& layer, const Stay& stay) const;
    void PoseBones(SceneObject& figure);

    const Ref<Controller> controller;
    const std::uint32_t timesOff;  // how often the object had been switched off
    LayerPlayer::Values values;
    std::vector<LayerPlayer> layers;
    std::vector<std::vector<bool>> masks;  // by layer: the bones that it moves; empty for all
    std::vector<Behaviour> behaviours;
    std::vector<LayerPlayer::Notice> notices;  // of this frame
    Skeleton skeleton;
    int boundVersion = -1;  // of the controller's clips
};

Animator::Run::Run(const Animator& animator)
    : controller(animator.controller), timesOff(animator.Object().TimesOff()) {
    const StateGraph& graph = controller->Graph();
    for (const Parameter& parameter : graph.parameters) values.push_back(parameter.initial);
    for (int layer = 0; layer < static_cast<int>(graph.layers.size()); ++layer) {
        const StateGraph::Layer& data = graph.layers[static_cast<std::size_t>(layer)];
        layers.emplace_back(*controller, layer);
        for (int state = 0; state < static_cast<int>(data.states.size()); ++state)
            for (const auto& [type, fields] : data.states[static_cast<std::size_t>(state)].behaviours) {
                const Ref<StateBehaviour> instance = static_cast<StateBehaviour*>(type->create());
                Contain(&animator, [&, &type = *type, &fields = fields] {
                    ReadFields(instance.Get(), type, fields, &AssetFinder());
                });
                behaviours.push_back({layer, state, instance});
            }
    }
}

LayerPlayer& Animator::Run::LayerAt(int layer) {
    if (layer < 0 || layer >= static_cast<int>(layers.size()))
        throw Error("the controller " + controller->Path() + " has no layer " + std::to_string(layer));
    return layers[static_cast<std::size_t>(layer)];
}

StateInfo Animator::Run::InfoOf(const LayerPlayer& layer, const Stay& stay) const {
    if (stay.state < 0) return {};
    const StateGraph::State& state = layer.StateOf(stay);
    const int clip = layer.ClipsOf(stay, values).first;
    return {state.hash, state.tag, static_cast<float>(stay.progress), layer.LengthOf(stay, values),
            clip >= 0 && controller->ClipAt(clip)->Loops()};
}

std::vector<Ref<Clip>> Animator::Run::ClipsOf(const LayerPlayer& layer, const Stay& stay) const {
    std::vector<Ref<Clip>> clips;
    const LayerPlayer::Clips played = layer.ClipsOf(stay, values);
    for (const int clip : {played.first, played.second})
        if (clip >= 0) clips.push_back(controller->ClipAt(clip));
    return clips;
}

void Animator::Run::PoseBones(SceneObject& figure) {
    const std::size_t count = controller->Bones().Names().size();
    if (std::exchange(boundVersion, controller->Version()) != controller->Version()) {
        skeleton.Bind(figure, controller->Bones());
        masks.clear();
        for (const StateGraph::Layer& layer : controller->Graph().layers)
            masks.push_back(layer.bones.empty() ? std::vector<bool>() : skeleton.Below(layer.bones));
    }

    static thread_local Pose pose, above;
    pose.assign(count, BonePose());
    above.resize(count);
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const float weight = layers[i].weight;
        if (weight <= 0) continue;
        layers[i].Sample(values, above);
        for (std::size_t bone = 0; bone < count; ++bone)
            if (masks[i].empty() || masks[i][bone])
                pose[bone].Approach(above[bone], above[bone].share * weight);
    }
    skeleton.Take(pose);
}

// ---- The animator

Animator::Animator() = default;
Animator::~Animator() = default;

Animator::Run* Animator::CurrentRun() const {
    if (!controller) return nullptr;
    if (!run || run->controller != controller || run->timesOff != Object().TimesOff())
        run = std::make_shared<Run>(*this);
    return run.get();
}

void Animator::SetController(Ref<Controller> next) { controller = std::move(next); }
void Animator::BeginAnew() { run = nullptr; }

// The bones stand at rest now; later something else may have moved them.
void Animator::OnCreate() {
    if (Run* now = CurrentRun()) now->PoseBones(Object());
}

void Animator::Advance(float seconds) {
    if (!CurrentRun()) return;
    const std::shared_ptr<Run> now = run;
    now->notices.clear();
    for (LayerPlayer& layer : now->layers) layer.Advance(seconds, now->values, now->notices);
    now->PoseBones(Object());

    if ((movesObject || taker) && !now->layers.empty()) {
        const Vec3 way = Object().Turn() * (Object().Scale() * now->layers.front().Way(now->values));
        taker ? taker(way) : SetPosition(Position() + way);
    }
    Tell(now);
}

void Animator::Tell(const std::shared_ptr<Run>& now) {
    const auto isOff = [&] { return run != now || !IsActive(); };
    for (const auto& [what, number, stay] : now->notices) {
        const LayerPlayer& layer = now->layers[static_cast<std::size_t>(number)];
        if (const int played = layer.ClipsOf(stay, now->values).first; played >= 0) {
            const Clip& clip = *now->controller->ClipAt(played);
            if (what != LayerPlayer::NoticeKind::Exit) clip.Show(static_cast<float>(stay.progress), Object());
            CallEvents(clip, stay.before, stay.progress, clip.Loops());
        }
        for (const Run::Behaviour& behaviour : now->behaviours) {
            if (behaviour.layer != number || behaviour.state != stay.state) continue;
            if (isOff()) return;
            StateBehaviour& instance = *behaviour.instance;
            instance.layer = number;
            instance.state = now->InfoOf(layer, stay);
            Contain(this, [&, what = what] {
                switch (what) {
                    case LayerPlayer::NoticeKind::Enter:
                        return instance.OnEnter(*this);
                    case LayerPlayer::NoticeKind::Frame:
                        return instance.OnFrame(*this, instance.state.progress);
                    case LayerPlayer::NoticeKind::Exit:
                        return instance.OnExit(*this);
                }
            });
        }
    }
}

// ---- Parameters

double* Animator::ValueOf(NameHash name, ParameterKind kind) const {
    Run* const now = CurrentRun();
    const int place = now ? controller->Graph().FindParameter(name) : -1;
    if (place < 0 || controller->Parameters()[static_cast<std::size_t>(place)].kind != kind) return nullptr;
    return &now->values[static_cast<std::size_t>(place)];
}

bool Animator::HasParameter(NameHash name) const {
    return controller && controller->Graph().FindParameter(name) >= 0;
}
void Animator::SetFloat(NameHash name, float value) {
    if (double* place = ValueOf(name, ParameterKind::Float)) *place = value;
}
void Animator::SetInt(NameHash name, int value) {
    if (double* place = ValueOf(name, ParameterKind::Int)) *place = value;
}
void Animator::SetBool(NameHash name, bool value) {
    if (double* place = ValueOf(name, ParameterKind::Bool)) *place = value;
}
void Animator::SetTrigger(NameHash name) {
    if (double* place = ValueOf(name, ParameterKind::Trigger)) *place = 1;
}
void Animator::ResetTrigger(NameHash name) {
    if (double* place = ValueOf(name, ParameterKind::Trigger)) *place = 0;
}
float Animator::GetFloat(NameHash name) const {
    const double* place = ValueOf(name, ParameterKind::Float);
    return place ? static_cast<float>(*place) : 0;
}
int Animator::GetInt(NameHash name) const {
    const double* place = ValueOf(name, ParameterKind::Int);
    return place ? static_cast<int>(*place) : 0;
}
bool Animator::GetBool(NameHash name) const {
    const double* place = ValueOf(name, ParameterKind::Bool);
    return place && *place != 0;
}

// ---- States and layers

void Animator::Begin(NameHash state, float from, float seconds, int layer) {
    Run* const now = CurrentRun();
    if (!now) return;
    const auto [found, place] = controller->Graph().FindState(state, layer);
    if (found < 0)
        log::Warning(Object().Path() + ": the controller " + controller->Path() +
                     " doesn't have the state to play");
    else
        now->layers[static_cast<std::size_t>(found)].Begin(place, from, seconds);
}
void Animator::Play(NameHash state, float from, int layer) {
    Begin(state, from, LayerPlayer::kAtOnce, layer);
}
void Animator::CrossFade(NameHash state, float seconds, float from, int layer) {
    Begin(state, from, seconds, layer);
}

bool Animator::HasState(NameHash state, int layer) const {
    return controller && controller->Graph().FindState(state, layer).first >= 0;
}

StateInfo Animator::State(int layer) const {
    Run* const now = CurrentRun();
    return now ? now->InfoOf(now->LayerAt(layer), now->LayerAt(layer).Now()) : StateInfo();
}
StateInfo Animator::NextState(int layer) const {
    Run* const now = CurrentRun();
    return now ? now->InfoOf(now->LayerAt(layer), now->LayerAt(layer).Next()) : StateInfo();
}
bool Animator::IsFading(int layer) const {
    Run* const now = CurrentRun();
    return now && now->LayerAt(layer).IsFading();
}
std::vector<Ref<Clip>> Animator::Clips(int layer) const {
    Run* const now = CurrentRun();
    return now ? now->ClipsOf(now->LayerAt(layer), now->LayerAt(layer).Now()) : std::vector<Ref<Clip>>();
}
std::vector<Ref<Clip>> Animator::NextClips(int layer) const {
    Run* const now = CurrentRun();
    return now ? now->ClipsOf(now->LayerAt(layer), now->LayerAt(layer).Next()) : std::vector<Ref<Clip>>();
}

Ref<StateBehaviour> Animator::FindBehaviour(const TypeInfo& type) const {
    if (const Run* const now = CurrentRun())
        for (const Run::Behaviour& behaviour : now->behaviours)
            if (behaviour.instance->IsA(type)) return behaviour.instance;
    return {};
}

int Animator::LayerNamed(std::string_view name) const {
    if (!controller) return -1;
    const auto& layers = controller->Graph().layers;
    const auto found = std::ranges::find(layers, name, &StateGraph::Layer::name);
    return found == layers.end() ? -1 : static_cast<int>(found - layers.begin());
}
float Animator::LayerWeight(int layer) const {
    Run* const now = CurrentRun();
    return now ? now->LayerAt(layer).weight : 0;
}
void Animator::SetLayerWeight(int layer, float weight) {
    if (Run* now = CurrentRun()) now->LayerAt(layer).weight = weight;
}

}  // namespace engine
