#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/animation/layer_player.h"
#include "engine/animation/state_behaviour.h"
#include "engine/core/contain.h"
#include "engine/core/log.h"

// In each frame an animator first advances all its layers and poses the bones. Only then does it call clip
// events and state behaviours, because these may do anything: set parameters, create objects, or switch the
// animator off.
namespace engine {

DESCRIBE(StateBehaviour)
DESCRIBE(Animator, controller, movesObject)

// What an animator forgets when it begins anew: after its object was switched off, after it got another
// controller, and after BeginAnew.
struct Animator::Run {
    using Stay = LayerPlayer::Stay;  // a state that plays now, with its progress
    struct Behaviour {
        int layer, state;  // indices
        Ref<StateBehaviour> instance;
    };

    explicit Run(const Animator& animator);

    LayerPlayer& LayerAt(int layer);
    StateInfo InfoOf(const LayerPlayer& layer, const Stay& stay) const;
    std::vector<Ref<Clip>> ClipsOf(const LayerPlayer& layer, const Stay& stay) const;
    void PoseBones(SceneObject& figure);

    const Ref<Controller> controller;
    const std::uint32_t timesOff;  // how often the object had been switched off when this run began
    LayerPlayer::Values values;
    std::vector<LayerPlayer> layers;
    std::vector<std::vector<bool>> masks;  // for each layer: the bones that the layer moves; empty for all
    std::vector<Behaviour> behaviours;
    std::vector<LayerPlayer::Notice> notices;  // the notices of this frame
    Skeleton skeleton;
    int boundVersion = -1;  // the controller's Version for which `skeleton` and `masks` were made; -1: none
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
                // If the data of a field is wrong, the error is logged, and the remaining fields keep their
                // defaults.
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
    if (boundVersion != controller->Version()) {
        boundVersion = controller->Version();
        skeleton.Bind(figure, controller->Bones());
        masks.clear();
        for (const StateGraph::Layer& layer : controller->Graph().layers)
            masks.push_back(layer.bones.empty() ? std::vector<bool>() : skeleton.Below(layer.bones));
    }

    static thread_local Pose pose, layerPose;  // static, so that their memory is reused
    pose.assign(count, BonePose());            // all bones at rest
    layerPose.resize(count);
    // Each layer covers the layers before it, as far as its weight says.
    for (std::size_t i = 0; i < layers.size(); ++i) {
        const float weight = layers[i].weight;
        if (weight <= 0) continue;
        layers[i].Sample(values, layerPose);
        for (std::size_t bone = 0; bone < count; ++bone) {
            const bool isMoved = masks[i].empty() || masks[i][bone];
            if (isMoved) pose[bone].Approach(layerPose[bone], layerPose[bone].share * weight);
        }
    }
    skeleton.Apply(pose);
}

// ---- The animator

Animator::Animator() = default;
Animator::~Animator() = default;

Animator::Run* Animator::CurrentRun() const {
    if (!controller) return nullptr;
    const bool isOutdated = !run || run->controller != controller || run->timesOff != Object().TimesOff();
    if (isOutdated) run = std::make_shared<Run>(*this);
    return run.get();
}

// CurrentRun notices another controller, and makes a new run.
void Animator::SetController(Ref<Controller> next) { controller = std::move(next); }
void Animator::BeginAnew() { run = nullptr; }

// Posing the bones for the first time also stores their places at rest. This must happen now, before anything
// else moves them.
void Animator::OnCreate() {
    if (Run* current = CurrentRun()) current->PoseBones(Object());
}

void Animator::Advance(float seconds) {
    if (!CurrentRun()) return;
    const std::shared_ptr<Run> current = run;  // keeps the run alive if a callback begins a new one
    current->notices.clear();
    for (LayerPlayer& layer : current->layers) layer.Advance(seconds, current->values, current->notices);
    current->PoseBones(Object());

    if ((movesObject || onTravel) && !current->layers.empty()) {
        // Only the clips of the first layer carry the figure.
        const Vec3 travel = current->layers.front().TravelInFrame(current->values);
        const Vec3 distance = Object().Turn() * (Object().Scale() * travel);
        if (onTravel)
            onTravel(distance);
        else
            SetPosition(Position() + distance);
    }
    CallEventsAndBehaviours(current);
}

void Animator::CallEventsAndBehaviours(const std::shared_ptr<Run>& current) {
    // Any of the calls below can switch the animator off or make it begin anew.
    const auto isOver = [&] { return run != current || !IsActive(); };
    for (const auto& [kind, layerIndex, stay] : current->notices) {
        const LayerPlayer& layer = current->layers[static_cast<std::size_t>(layerIndex)];
        // If the state mixes two clips, only the one with the greater share calls events, and sets colours
        // and lights (Show). A state that ends still calls its last events, but sets nothing more.
        const int mainClip = layer.ClipsOf(stay, current->values).first;
        if (mainClip >= 0) {
            const Clip& clip = *current->controller->ClipAt(mainClip);
            if (kind != LayerPlayer::NoticeKind::Exit) clip.Show(static_cast<float>(stay.progress), Object());
            CallEvents(clip, stay.before, stay.progress, clip.Loops());
        }
        for (const Run::Behaviour& behaviour : current->behaviours) {
            if (behaviour.layer != layerIndex || behaviour.state != stay.state) continue;
            if (isOver()) return;
            StateBehaviour& instance = *behaviour.instance;
            instance.layer = layerIndex;
            instance.state = current->InfoOf(layer, stay);
            Contain(this, [&, kind = kind] {
                switch (kind) {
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
    Run* const current = CurrentRun();
    if (!current) return nullptr;
    const int index = controller->Graph().FindParameter(name);
    if (index < 0 || controller->Parameters()[static_cast<std::size_t>(index)].kind != kind) return nullptr;
    return &current->values[static_cast<std::size_t>(index)];
}

bool Animator::HasParameter(NameHash name) const {
    return controller && controller->Graph().FindParameter(name) >= 0;
}
void Animator::SetFloat(NameHash name, float value) {
    if (double* stored = ValueOf(name, ParameterKind::Float)) *stored = value;
}
void Animator::SetInt(NameHash name, int value) {
    if (double* stored = ValueOf(name, ParameterKind::Int)) *stored = value;
}
void Animator::SetBool(NameHash name, bool value) {
    if (double* stored = ValueOf(name, ParameterKind::Bool)) *stored = value;
}
void Animator::SetTrigger(NameHash name) {
    if (double* stored = ValueOf(name, ParameterKind::Trigger)) *stored = 1;
}
void Animator::ResetTrigger(NameHash name) {
    if (double* stored = ValueOf(name, ParameterKind::Trigger)) *stored = 0;
}
float Animator::GetFloat(NameHash name) const {
    const double* stored = ValueOf(name, ParameterKind::Float);
    return stored ? static_cast<float>(*stored) : 0;
}
int Animator::GetInt(NameHash name) const {
    const double* stored = ValueOf(name, ParameterKind::Int);
    return stored ? static_cast<int>(*stored) : 0;
}
bool Animator::GetBool(NameHash name) const {
    const double* stored = ValueOf(name, ParameterKind::Bool);
    return stored && *stored != 0;
}

// ---- States and layers

void Animator::Begin(NameHash state, float from, float fadeSeconds, int layer) {
    Run* const current = CurrentRun();
    if (!current) return;
    const auto [layerIndex, stateIndex] = controller->Graph().FindState(state, layer);
    if (layerIndex < 0)
        log::Warning(Object().Path() + ": the controller " + controller->Path() +
                     " doesn't have the state to play");
    else
        current->layers[static_cast<std::size_t>(layerIndex)].Begin(stateIndex, from, fadeSeconds);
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
    Run* const current = CurrentRun();
    return current ? current->InfoOf(current->LayerAt(layer), current->LayerAt(layer).Now()) : StateInfo();
}
StateInfo Animator::NextState(int layer) const {
    Run* const current = CurrentRun();
    return current ? current->InfoOf(current->LayerAt(layer), current->LayerAt(layer).Next()) : StateInfo();
}
bool Animator::IsFading(int layer) const {
    Run* const current = CurrentRun();
    return current && current->LayerAt(layer).IsFading();
}
std::vector<Ref<Clip>> Animator::Clips(int layer) const {
    Run* const current = CurrentRun();
    return current ? current->ClipsOf(current->LayerAt(layer), current->LayerAt(layer).Now())
                   : std::vector<Ref<Clip>>();
}
std::vector<Ref<Clip>> Animator::NextClips(int layer) const {
    Run* const current = CurrentRun();
    return current ? current->ClipsOf(current->LayerAt(layer), current->LayerAt(layer).Next())
                   : std::vector<Ref<Clip>>();
}

Ref<StateBehaviour> Animator::FindBehaviour(const TypeInfo& type) const {
    if (const Run* const current = CurrentRun())
        for (const Run::Behaviour& behaviour : current->behaviours)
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
    Run* const current = CurrentRun();
    return current ? current->LayerAt(layer).weight : 0;
}
void Animator::SetLayerWeight(int layer, float weight) {
    if (Run* current = CurrentRun()) current->LayerAt(layer).weight = weight;
}

}  // namespace engine
