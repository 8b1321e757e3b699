#pragma once

#include "engine/render/camera_shot.h"

namespace engine {

// Shows what lies before its object. Several can be active: those with a higher order draw over the others,
// into their own part of the screen or into a picture.
class Camera final : public Component {
    DESCRIBED(Component)
public:
    // The active one with the tag "MainCamera", else the first that shows on the screen.
    static Ref<Camera> Main();
    static std::vector<Ref<Camera>> AllActive();  // in their order

    float FieldOfView() const { return fieldOfView; }  // upright, in degrees
    void SetFieldOfView(float degrees) { fieldOfView = degrees; }
    float Near() const { return near; }
    void SetNear(float metres) { near = metres; }
    float Far() const { return far; }
    void SetFar(float metres) { far = metres; }
    LayerMask Layers() const { return layers; }
    void SetLayers(LayerMask next) { layers = next; }
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }
    Rect Viewport() const { return {viewport.x, viewport.y, viewport.z, viewport.w}; }  // parts of the screen
    void SetViewport(const Rect& parts) { viewport = {parts.x, parts.y, parts.width, parts.height}; }
    const Ref<RenderTexture>& Target() const { return target; }  // absent: the screen
    void SetTarget(Ref<RenderTexture> next);
    // From now on it sees only what stands on this stage, in an air of its own, before the sky or nothing.
    void SetStage(std::uint64_t stage, const Air& air, bool hasSky);
    // What only this camera sees, whatever air the place has.
    void SetVeil(const Veil& next) { veil = next; }
    const Colour& Background() const;  // where it clears to a colour
    void SetBackground(const Colour& colour);

    float Grey() const { return grey; }  // from 0 to 1; the main camera's holds for the whole picture
    void SetGrey(float share) { grey = share; }
    // Smears the picture away from its middle: how far, and how fast that grows towards the edges. Like Grey.
    Vec2 RadialBlur() const { return radialBlur; }
    void SetRadialBlur(Vec2 reachAndStrength) { radialBlur = reachAndStrength; }

    // Pixels of the screen from its lower left corner; z is how far the point lies before the camera, and
    // below 0 behind it.
    Vec3 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec3 screen) const;
    Vec3 DirectionAt(Vec2 screen) const;  // from the camera, of length 1

    CameraShot MakeShot() const;

private:
    CameraView MakeView() const;

    float fieldOfView = 60;
    float near = 0.05f, far = 400;
    Vec4 viewport{0, 0, 1, 1};  // left, bottom, width, height
    LayerMask layers;
    int order = 0;
    float grey = 0;
    Vec2 radialBlur;
    CameraClear clear = CameraClear::Sky;
    Colour background = Colour::Hex(0x14122A);
    Ref<RenderTexture> target;
    std::uint64_t stage = 0;
    Air stageAir;
    Veil veil;
};

}  // namespace engine
