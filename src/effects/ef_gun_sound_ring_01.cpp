#include "effects/ef_gun_sound_ring_01.h"

#include <utility>

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"

namespace Orvale {

using engine::Colour;

DESCRIBE(EF_GunSoundRing_01, MainPar, Poss, Enagy, speed, ParCount, ParDistance, ParSize, delay, testPlay,
         Play)

namespace {

const std::string kSoundBreaker = "SoundBreaker";

// The number of the skin that the player has put on this gun, or 0.
int SoundBreakerSkin() {
    const SkinData* skins = GameHub::instance()->userData->GunSkinData().Find(kSoundBreaker);
    return skins ? skins->CurrentIndex : 0;
}

Colour ColourOfSkin(int skin) {
    constexpr unsigned kCyan = 0x00FFFF, kYellow = 0xFFEB04, kRed = 0xFF0000;
    if (skin == 1) return Colour::Hex(kCyan);
    return Colour::Hex(skin == 3 ? kYellow : kRed);
}

}  // namespace

// Skin 0 is the gun without a skin, which keeps the material of the template. The materials of skins that
// came with an event are in a folder of their own.
void EF_GunSoundRing_01::OnSceneStart() {
    const int skin = SoundBreakerSkin();
    if (skin <= 0) return;
    const std::vector<int>* eventSkins = EventStatics::RingMaterialInfo->Find(kSoundBreaker);
    const bool isEventSkin = eventSkins && IsOneOf(skin, *eventSkins);
    const char* folder = isEventSkin ? "DataEvents" : "Guns/SoundBreaker/Skins/Materials";
    const auto material = BundleUtil::LoadMaterial(engine::Format("{0}/IceFog 2_{1}", folder, skin));
    if (material) MainPar->SetMaterial(material);
}

void EF_GunSoundRing_01::Play() {
    playing = true;
    tempCount = -delay;
    if (Enagy) SetGlow(Colour::Black());  // the rings need the core, too; the gun's model always has one
}

void EF_GunSoundRing_01::OnFrame() {
    if (std::exchange(testPlay, false)) {
        MainPar->Clear();
        Play();
    }
    if (!playing) return;
    timeDelta += TimeScaleManager::ScaleDeltaTime();
    if (timeDelta <= speed) return;
    timeDelta = 0;
    if (tempCount >= ParCount) {
        playing = false;
        SetGlow(Colour::White());
        return;
    }
    const bool isDelayOver = tempCount >= 0;
    ++tempCount;
    if (isDelayOver) AddRing();
}

void EF_GunSoundRing_01::AddRing() {
    constexpr float kLife = 1000;  // seconds: the rings stay in the gun when all of them have appeared
    const Colour colour = ColourOfSkin(SoundBreakerSkin());
    for (const auto& point : Poss) {
        engine::Vec3 place = point->LocalPosition();
        place.z = ParDistance * static_cast<float>(tempCount);
        MainPar->Emit({.place = place, .life = kLife, .size = ParSize, .colour = colour});
    }
    // The core gets half of its glow while the rings appear, and the rest at once after the last ring.
    const float glow = static_cast<float>(tempCount) / static_cast<float>(ParCount) * 0.5f;
    SetGlow({glow, glow, glow, 1});
}

void EF_GunSoundRing_01::SetGlow(const Colour& colour) {
    Enagy->Get<engine::Visual>()->OwnMaterial().Set("_EmisColor", colour);
}

}  // namespace Orvale
