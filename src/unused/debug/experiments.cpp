/*
 * Runs small trial components, mostly from their frame hooks. Some wait for a flag, which
 * std::exchange clears as it is read, so that raising it once acts once; others work on each
 * frame, or on each frame while active. The components share no state with each other, but the
 * time scale and the display settings they change hold for the whole game.
 */
#include "unused/debug/experiments.h"

#include "engine/animation/spline.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/input/input.h"
#include "engine/math/numbers.h"
#include "engine/navigation/navigation.h"
#include "engine/render/display.h"
#include "engine/render/material.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(TestTimeScale, reset, limitFrame, test, framerate, timeScale)
DESCRIBE(CaptureTrigger)
DESCRIBE(RotateInEditMode, active, rotationSpeed)
DESCRIBE(WiggleInEditMode, active, amplitude, frequency)
DESCRIBE(CreateHoleTextureTest, transforms)
DESCRIBE(DemoBranch, branchs, StartMove, StopMove)
DESCRIBE(TESTTT, TEST, Pelvis)
DESCRIBE(TESTBigFloat, Rundouble, RunBigFloat)
DESCRIBE(AutoCheckSpriteAtlat, newAtlat1, newAtlat2, newAtlat3, newAtlat4, newAtlat5, newAtlat6)
DESCRIBE(ZURToolInfor)

void TestTimeScale::OnFrame() {
    // The keys only choose a scale and raise `test`; it is applied further down in the same frame.
    if (engine::Input::KeyPressed("1")) timeScale = 0.1f, test = true;
    if (engine::Input::KeyPressed("2")) timeScale = 1, test = true;
    engine::DisplaySettings& display = engine::Display::Settings();
    if (std::exchange(limitFrame, false)) display.waitsForScreen = false, display.frameRate = framerate;
    if (std::exchange(test, false)) Time::SetScale(timeScale);
    // Comes after `test`, so with both raised the scale ends at 1. The frame rate from limitFrame
    // is not put back.
    if (std::exchange(reset, false)) {
        Time::SetScale(1);
        display.waitsForScreen = true;
    }
}

bool CaptureTrigger::CheckCapture(int id, const std::string& name) {
    // A tie keeps the earlier name: after 20, another 20 is refused and 30 is taken. Init clears
    // the score but not the name.
    if (id <= captureScore) return false;
    captureScore = id;
    captureName = name;
    return true;
}

void RotateInEditMode::OnFrame() {
    // Delta makes the speed an amount per second: 90 over a frame of 0.02 s adds 1.8.
    if (active) Object().SetLocalAngles(Object().LocalAngles() + rotationSpeed * Time::Delta());
}

void WiggleInEditMode::OnFrame() {
    const auto along = [this](float axis) {
        // Centres the noise on zero: with amplitude 2, a noise of 0.75 gives 1 and 0.5 gives 0.
        // The axis number gives each coordinate its own track through the noise.
        return amplitude * (2 * engine::PerlinNoise(axis, frequency * Time::Now()) - 1);
    };
    // Sets the place outright, so the object wiggles about its parent's origin and not about where
    // it was put.
    if (active) Object().SetLocalPosition({along(0), along(1), along(2)});
}

void CreateHoleTextureTest::OnFrame() {
    const auto figure = Object().GetBelow<engine::Solids>();
    for (std::size_t i = 0; figure && i < transforms.size(); ++i) {
        // An empty slot sends the zero point, so the numbers in the names still match the list.
        const Vec3 at = transforms[i] ? transforms[i]->Position() : Vec3{};
        figure->OwnMaterial().Set(engine::Format("_pos{0}", i), engine::Vec4{at.x, at.y, at.z, 1});
    }
}

void DemoBranch::OnSceneStart() {
    for (const auto& branch : branchs) {
        const auto way = branch->Get<engine::Spline>();
        branch->Init(0, 0, 1, way, way->PositionAt(0), way->PositionAt(1));
    }
}

void DemoBranch::StartMove() {
    for (const auto& branch : branchs) branch->BeginMove(1);
}

void DemoBranch::StopMove() {
    for (const auto& branch : branchs) branch->CancelMove();
}

void TESTTT::OnFrame() {
    if (!std::exchange(TEST, false)) return;
    // Where no ground is found the object stays put; TEST is cleared all the same and must be
    // raised again for another try.
    if (const auto ground = engine::Navigation::Nearest(Pelvis->Position(), 1)) SetPosition(*ground);
}

void TESTBigFloat::OnFrame() {
    const auto tell = [](double value) { engine::log::Error(engine::Format("{0}", value)); };
    if (std::exchange(Rundouble, false)) tell(Time::RealNow()), tell(Time::RealNow());
    if (!std::exchange(RunBigFloat, false)) return;
    tell(Time::RealNow());
    A = 4.563475834634635e124;
    // About 2.08e249, still within a double. Adding A changes nothing at some 16 digits, so C
    // equals B.
    B = A * A;
    tell(C = A + B);
    tell(Time::RealNow());
}

}  // namespace Orvale
