#pragma once

#include <functional>
#include <optional>

#include "engine/render/environment.h"
#include "engine/render/render_texture.h"
#include "engine/scene/template.h"
#include "engine/ui/widget.h"

namespace engine {

class Camera;
class Clip;
class Model;

// Shows a model, or the look of a template, as a picture on a screen. A camera of the view's own draws it on
// a stage apart from the world, with its own light. The picture is drawn once and kept, but a `live` view
// draws it in every frame. Without a window nothing is drawn.
class ModelView final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    // What the camera sees. Whole, Bust and Face show a figure from the front, and Side shows the
    // right side of a gun. With Eye, the template is a place: the camera stands in it at `eye`,
    // under its sky, and looks forward.
    DESCRIBED_NESTED_ENUM(Frame, int, Whole, Bust, Face, Side, Eye)

    ModelView();
    ~ModelView() override;

    void SetTemplate(TemplateRef next);  // the stage gets a copy without behaviour
    void SetModel(Ref<Model> next);      // shown alone, or in place of the template's first model
    // Poses the figure as at the beginning of the clip; in a live view the clip plays.
    // In a place, all figures play it.
    void SetClip(Ref<Clip> next);
    void SetStands(bool next);                        // see `stands`
    void SetWeather(std::function<void(Air&)> next);  // changes light and fog before they are used
    void SetDressing(std::function<void(SceneObject& figure)> next);  // changes the copy on the stage

    // Takes over the picture and all settings of another view. If the picture is lost later, this view can
    // draw it again by itself. If the other view has no picture yet, this one shows nothing.
    void ShowAs(const ModelView& other);

    const TemplateRef& ShownTemplate() const { return shows; }
    // Nothing until the picture is drawn.
    Ref<RenderTexture> ShownPicture() const { return picture && picture->IsDrawn() ? picture : nullptr; }
    // Where the figure's bone with the name `part` is seen, relative to the middle of the box. This is only
    // for live views: others remove their figure once the picture is drawn, and then give nothing.
    std::optional<Vec2> PlaceOf(std::string_view part) const;

    Vec2 ContentSize(float) const override { return {360, 360}; }
    void Paint(Painter& painter, const Rect& area) const override;

    static void PrepareAll();  // called before the cameras draw

private:
    void OnEnable() override;
    void OnDisable() override;
    void Prepare();  // sets up the stage if the picture has to be drawn, and else removes it
    void SetUpStage();
    void Aim();         // places the camera so that the wanted part of the figure fills the picture
    void ClearStage();  // the picture stays
    void Forget();      // drops the picture too, so that it is drawn anew

    TemplateRef shows;
    Ref<Model> model;
    Ref<Clip> clip;
    std::function<void(Air&)> weather;
    std::function<void(SceneObject&)> dressing;
    Frame frame = Frame::Whole;
    Vec3 eye{0, 1.7f, 0};  // where the camera of Frame::Eye stands, in metres
    float turn = 0;        // how far the figure is turned, in degrees
    float spin = 0;        // how fast the figure turns, in degrees a second
    float pitch = 0;       // how far the camera of Frame::Eye looks down, in degrees
    float zoom = 1;        // 2 shows everything about twice as large
    bool live = false;     // whether the picture is drawn in every frame
    // Whether the figure stands on the lower edge of the box, even if it lies there in the end. Otherwise it
    // is shown in the middle of the box.
    bool stands = false;
    float corner = 0;  // the radius of the picture's round corners
    Air air;           // the light and fog of a figure, unless its template brings its own

    Ref<SceneObject> stage, figure;
    Ref<Camera> camera;
    Ref<RenderTexture> picture;
    int drawnIn = 0;  // the graphics context (gl::Context) that holds the picture
};

}  // namespace engine
