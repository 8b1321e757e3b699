#include "engine/render/effect.h"

#include <algorithm>

#include "engine/animation/clip_player.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/scene/bones.h"
#include "engine/scene/spawn_pool.h"

namespace engine {

DESCRIBE(Effect, tint, delay, lasts, stays, fade, Finish)

Ref<Effect> Effect::Play(const TemplateRef& original, Vec3 position, const Rotation& turn) {
    if (!original->Content().Get<Effect>()) throw Error(original->Path() + " has no Effect");
    return SpawnPool::Named("Effects").Spawn(original, position, turn)->Get<Effect>();
}

Ref<Effect> Effect::Play(std::string_view path, Vec3 position, const Rotation& turn) {
    const TemplateRef original = Template::Named(path);
    if (!original) throw Error("there is no effect \"" + std::string(path) + "\"");
    return Play(original, position, turn);
}

Effect& Effect::SetTint(const Colour& next) {
    run.tint = next;
    return *this;
}

Effect& Effect::SetSize(float times) {
    Object().SetLocalScale(run.scale * times);
    return *this;
}

Effect& Effect::SetDelay(float seconds) {
    run.delay = seconds;
    SetClipSpeeds();
    return *this;
}

Effect& Effect::SetLasts(float seconds) {
    run.lasts = seconds;
    return *this;
}

Effect& Effect::SetEnd(Vec3 point) {
    SceneObject* end = FindBone(Object(), "End");
    if (!end) throw Error(Name() + " has no object \"End\"");
    end->SetPosition(point);
    return *this;
}

void Effect::Finish() {
    run.isFinishing = true;
    for (const Ref<ParticleSystem>& particles : Object().GetAllBelow<ParticleSystem>())
        particles->Stop(ParticleSystem::Which::This);  // the loop also finds the systems below this one
}

Effect::Influence Effect::InfluenceOn(const SceneObject& object) {
    Influence influence;
    for (const SceneObject* above = &object; above; above = above->Parent()) {
        const auto* effect = static_cast<const Effect*>(above->Get(DescribedType()));
        if (!effect) continue;
        // The loop goes outwards, so the outermost tint counts.
        if (effect->run.tint.a > 0) influence.tint = effect->run.tint;
        influence.alpha *= effect->run.alpha;
        if (effect->IsWaiting() || effect->IsOver()) influence.isShown = false;
    }
    return influence;
}

// An effect from a pool stands below the pool's object, so its parent tells to which pool it has to return.
void Effect::OnEnable() {
    run = {.tint = tint, .delay = delay, .lasts = lasts, .scale = Object().LocalScale()};
    if (const SceneObject* parent = Object().Parent()) run.pool = parent->Get<SpawnPool>();
    SetClipSpeeds();
}

void Effect::SetClipSpeeds() {
    for (const Ref<ClipPlayer>& player : Object().GetAllBelow<ClipPlayer>(/*withInactive=*/true))
        player->SetSpeed(InfluenceOn(player->Object()).isShown ? 1 : 0);
}

void Effect::OnFrame() {
    if (run.isOver) return;
    // An effect inside another one waits until the outer effect is shown. Only an effect from a pool never
    // waits, because it has to return to its pool.
    const bool waitsForOuter = !run.pool && Object().Parent() && !InfluenceOn(*Object().Parent()).isShown;
    if (waitsForOuter) return;
    // In the first frame, and up to the end of the delay, only the speeds of the clips are updated.
    const bool wasWaiting = IsWaiting() || run.age == 0;
    run.age += Time::Delta();
    if (wasWaiting) return SetClipSpeeds();
    const bool hasLasted = run.lasts > 0 && run.age >= run.delay + run.lasts;
    if (hasLasted && !run.isFinishing) Finish();
    if (run.isFinishing) {
        const float step = fade > 0 ? Time::Delta() / fade : 1;
        run.alpha = MoveTowards(run.alpha, 0, step);
    }
    const bool isStillSeen = run.isFinishing ? run.alpha > 0 : GoesOn();
    if (isStillSeen) return;
    run.isOver = true;
    if (run.pool) run.pool->GiveBack(Object());
}

bool Effect::GoesOn() const {
    bool goesOn = stays || run.lasts > 0;
    Object().EachBelow(Component::DescribedType(), /*withInactive=*/false, [&](Component& part) {
        if (part.IsA(ParticleSystem::DescribedType()))
            goesOn |= static_cast<ParticleSystem&>(part).IsAlive(ParticleSystem::Which::This);
        else if (part.IsA(ClipPlayer::DescribedType()))
            goesOn |= static_cast<ClipPlayer&>(part).IsPlaying();
        else if (part.IsA(DescribedType()) && &part != this)
            goesOn |= !static_cast<Effect&>(part).IsOver();
    });
    return goesOn;
}

}  // namespace engine
