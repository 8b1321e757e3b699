#include "effects/sound_manager.h"

#include "engine/core/timer.h"
#include "engine/ui/button.h"
#include "terms/effect_id.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(SoundManager)

namespace {
constexpr std::size_t kMostSources = 5;
}

void SoundManager::OnCreate() {
    Object().Root().Persist();
    engine::Button::AnyClicked().Add(this, &SoundManager::OnButtonTap);
}

// A button whose handler makes no sound clicks by itself.
void SoundManager::OnButtonTap(engine::Button& button) {
    const auto click = [this, before = soundsPlayed2D, own = button.Sound()] {
        if (soundsPlayed2D == before) own.empty() ? PlayAudio2D(EffectID::ClickNormal) : PlayAudio2D(own);
    };
    engine::Timer::AfterReal(0, click, this);
}

float SoundManager::PlayAudio2D(const std::string& filename, float delay, float volume, float addPitch,
                                bool mute) {
    if (DSystem::instance() && !DSystem::instance()->userData->isEnableSoundEffect()) return 0;
    const auto clip = filename.empty() ? nullptr : engine::Assets::Load<engine::SoundClip>(filename);
    if (!clip) return 0;
    engine::SoundSource& source = GetFreeAudioSource(filename);
    source.SetClip(clip);
    source.SetMuted(mute);
    source.SetVolume(volume);
    source.SetPitch(1 + addPitch);
    source.SetSpatialBlend(0);
    source.PlayAfter(delay);
    ++soundsPlayed2D;
    return clip->Length();
}

engine::SoundSource& SoundManager::GetFreeAudioSource(const std::string& name) {
    Pool& pool = pools[name];
    if (!pool.container) pool = {engine::SceneObject::Create(name, &Object())};
    const std::size_t index = pool.next;
    pool.next = (index + 1) % kMostSources;
    if (index == pool.sources.size()) pool.sources.push_back(pool.container->Add<engine::SoundSource>());
    return *pool.sources[index];
}

}  // namespace Orvale
