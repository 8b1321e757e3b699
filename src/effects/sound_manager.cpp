#include "effects/sound_manager.h"

#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(SoundManager)

namespace {
constexpr std::size_t kMostSources = 5;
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
