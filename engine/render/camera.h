#pragma once

#include "engine/render/camera_shot.h"

namespace engine {

// Shows what lies before its object. Several cameras can be active. They draw one after the other, the lowest
// order first, each into its own part of the screen or into a picture.
class Camera final : public Component {
    DESCRIBED(Component)
public:
    // The active camera with the tag "MainCamera". If there is none, the first that draws onto the screen.
    static Ref<Camera> Main();
    static std::vector<Ref<Camera>> AllActive();  // sorted by order

    float FieldOfView() const { return fieldOfView; }  // degrees from the lower to the upper edge
    void SetFieldOfView(float degrees) { fieldOfView = degrees; }
    // The camera draws only what lies between Near and Far.
    float Near() const { return near; }
    void SetNear(float metres) { near = metres; }
    float Far() const { return far; }
    void SetFar(float metres) { far = metres; }
    LayerMask Layers() const { return layers; }  // only objects on these layers are drawn
    void SetLayers(LayerMask next) { layers = next; }
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }
    // The part of the screen that the camera fills. All four numbers are fractions, from 0 to 1.
    Rect Viewport() const { return {viewport.x, viewport.y, viewport.z, viewport.w}; }
    void SetViewport(const Rect& parts) { viewport = {parts.x, parts.y, parts.width, parts.height}; }
    const Ref<RenderTexture>& Target() const { return target; }  // absent for the screen
    void SetTarget(Ref<RenderTexture> next);
    // Makes the camera show a stage (stage.h) instead of the world: the drawables whose number is `stage`, in
    // the light of `air`. If `hasSky` is false, the picture is transparent where nothing stands.
    void SetStage(std::uint64_t stage, const Air& air, bool hasSky);
    // Darkens the scenery for this camera alone (veil.h).
    void SetVeil(const Veil& next) { veil = next; }
    const Colour& Background() const;  // replaces the old picture if `clear` is CameraClear::Colour
    void SetBackground(const Colour& colour);

    // Grey and RadialBlur change the whole picture, and only those of the main camera count. Grey takes
    // colours away; at 1, none are left. RadialBlur smears the picture outwards from its middle: x is how
    // far, y how fast the blur grows towards the edges.
    float Grey() const { return grey; }
    void SetGrey(float share) { grey = share; }
    Vec2 RadialBlur() const { return radialBlur; }
    void SetRadialBlur(Vec2 reachAndStrength) { radialBlur = reachAndStrength; }

    // In screen coordinates, x and y are pixels from the lower left corner. z is the distance before the
    // camera in metres, and negative for a point behind it.
    Vec3 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec3 screen) const;
    Vec3 DirectionAt(Vec2 screen) const;  // from the camera through this pixel, of length 1

    CameraShot MakeShot() const;  // a shot to which the drawables haven't added anything yet

private:
    CameraView MakeView() const;

    float fieldOfView = 60;
    float near = 0.05f, far = 400;  // metres
    Vec4 viewport{0, 0, 1, 1};      // left, bottom, width, height
    LayerMask layers;
    int order = 0;
    float grey = 0;
    Vec2 radialBlur;
    CameraClear clear = CameraClear::Sky;
    Colour background = Colour::Hex(0x14122A);
    Ref<RenderTexture> target;
    std::uint64_t stage = 0;  // 0 for the world
    Air stageAir;
    Veil veil;
};

}  // namespace engine
