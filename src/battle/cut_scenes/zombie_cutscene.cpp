#include "battle/cut_scenes/zombie_cutscene.h"

#include <utility>

#include "battle/gameplay.h"
#include "core/list_extensions.h"
#include "core/paths/d_route.h"
#include "core/paths/moving_on_d_route.h"
#include "effects/sound_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/core/timer.h"

namespace Orvale {

DESCRIBE(ZombieCutscene)

ZombieCutscene::Actors ZombieCutscene::Spawn(const std::vector<engine::Ref<CutSceneAction>>& actions) {
    Actors actors;
    for (const auto& action : actions) {
        // The list `ZombieCutscene` of an action contains the templates of figures, and no actors.
        if (!action || action->ZombieCutscene.empty()) continue;
        const auto figure = ListExtensions::RandomElement(action->ZombieCutscene)
                                ->Clone(Gameplay::ZOMBIE_HIDDEN_PLACE, action->Turn());
        figure->SetActive(true);
        actors.emplace_back(figure->GetOrAdd<ZombieCutscene>())->Init(action);
    }
    return actors;
}

void ZombieCutscene::Action() {
    At(_action->StartTime, [this] { Appear(); });
    if (_action->ActionType != CutSceneAction::eActionType::None)
        At(_action->StartActionTime, [this] { Act(); });
    if (_action->EndTime > 0) At(_action->EndTime, [this] { Object().SetActive(false); });
    for (std::size_t i = 0; i < _action->Sounds.size(); ++i)
        At(_action->SoundTiming.at(i),
           [id = _action->Sounds[i]] { SoundManager::instance()->PlayAudio2D(id); });
}

void ZombieCutscene::At(float seconds, std::function<void()> step) {
    engine::Timer::After(
        seconds,
        [this, step = std::move(step)] {
            if (IsActive()) step();
        },
        this);
}

void ZombieCutscene::Appear() {
    SetPosition(_action->Position());
    Play(_action->Idle, /*loops=*/true);
    if (_action->MoveType != CutSceneAction::eMoveType::MoveOnPath) return;
    MovingOnDRoute& mover = *Object().Add<MovingOnDRoute>();
    mover.Route = _action->Route;
    mover.Speed = _action->Speed;
}

void ZombieCutscene::Act() {
    if (const auto mover = Get<MovingOnDRoute>()) mover->SetEnabled(false);
    if (_action->ActionObject)
        SetTurn(engine::Rotation::Look((_action->ActionObject->Position() - Position()).Flat()));
    if (_action->ForceDir) SetTurn(_action->ForceDir->Turn());
    Play(_action->Anim, _action->isLoopAnim);
}

void ZombieCutscene::Play(const engine::Ref<engine::Clip>& clip, bool loops) {
    if (!clip) return;
    engine::ClipPlayer& player = *Object().GetOrAdd<engine::ClipPlayer>();
    engine::ClipPlayer::Track& track = player.Add(clip);
    track.wrap = loops ? engine::WrapMode::Loop : engine::WrapMode::Hold;
    constexpr float kFade = 0.15f;  // seconds
    player.CrossFade(track.name, kFade);
}

}  // namespace Orvale
