#include "effects/sound_manager.h"

#include "engine/test/game.h"

namespace Orvale {
namespace {

const std::string kTap = "Sound/Ui/Tap", kOther = "Sound/Ambience/Dusk";

class Sounds : public testing::Test {
protected:
    engine::test::Game game;
    SoundManager& sounds = *SoundManager::instance();
};

TEST_F(Sounds, ASourceThatWasHandedOverIsLeftAlone) {
    const auto own = sounds.PlayAudio2DHaveControl(kTap, true);
    for (int i = 0; i < 7; ++i) EXPECT_NE(&sounds.GetFreeAudioSource(kTap), own.Get());
    sounds.MuteAllSound();
    sounds.StopAllAudio2D();
    EXPECT_TRUE(own->IsPlaying() && !own->IsMuted());
}

TEST_F(Sounds, WhatBeginsAfterAllWereMutedIsHeard) {
    sounds.PlayAudio2D(kTap);
    sounds.MuteAllSound();
    sounds.PlayAudio2D(kTap);
    const auto& pool = *sounds.GetCacheAudioSource(kTap);
    EXPECT_TRUE(pool[0]->IsMuted());
    EXPECT_FALSE(pool[1]->IsMuted());
    sounds.UnmuteAllSound();
    EXPECT_FALSE(pool[0]->IsMuted());
}

TEST_F(Sounds, APoolThatWentWithItsObjectIsMadeAgain) {
    const auto carrier = engine::SceneObject::Create("Carrier");
    sounds.PlayAudio3D(kTap, 0, 1, 0, *carrier, true, true);
    carrier->DestroyNow();
    const auto source = sounds.PlayAudio3DAtPos(kTap, 0, 1, 0, {1, 2, 3});
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(source->Position(), engine::Vec3(1, 2, 3));
}

TEST_F(Sounds, ALoopKeepsItsSlotUntilItIsStopped) {
    sounds.PlayLoopSound(1, kTap);
    const auto loop = engine::FindFirst<engine::SoundSource>();
    sounds.PauseLoopSound(1);
    EXPECT_FALSE(loop->IsPlaying());
    sounds.ResumeLoopSound(1);
    sounds.PlayLoopSound(1, kOther);
    EXPECT_EQ(loop->Clip()->Path(), kTap);
    sounds.StopLoopSound(1);
    sounds.ResumeLoopSound(1);
    EXPECT_FALSE(loop->IsPlaying());
    sounds.PlayLoopSound(1, kOther);
    EXPECT_EQ(loop->Clip()->Path(), kOther);
}

}  // namespace
}  // namespace Orvale
