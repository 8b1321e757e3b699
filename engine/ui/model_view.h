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

// Shows a model, or the look of a template, on a stage and in a light of its own. The picture is drawn once
// and kept, unless it is `live`. Without a window it costs nothing.
class ModelView final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    // Whole, Bust and Face look at the front, Side at the right side of a gun. Eye stands in a place at
    // `eye`, under its sky, and looks forward.
    DESCRIBED_NESTED_ENUM(Frame, int, Whole, Bust, Face, Side, Eye)

    ModelView();
    ~ModelView() override;

    void SetTemplate(TemplateRef next);  // only what is seen of it comes to the stage
    void SetModel(Ref<Model> next);      // alone, or in place of the template's first one
    void SetClip(Ref<Clip> next);  // its pose, or its motion when it is live; in a place, of all figures
    void SetStands(bool next);
    void SetWeather(std::function<void(Air&)> next);                  // changes the air of a place
    void SetDressing(std::function<void(SceneObject& figure)> next);  // changes the copy on the stage

    // Shows what another one has drawn, if it has, and can draw that anew by itself.
    void ShowAs(const ModelView& other);

    const TemplateRef& ShownTemplate() const { return shows; }
    // Absent until it has been drawn.
    Ref<RenderTexture> ShownPicture() const { return picture && picture->IsDrawn() ? picture : nullptr; }
    // Where a part of a live figure is seen, from the middle of the box. Nothing while it is not drawn.
    std::optional<Vec2> PlaceOf(std::string_view part) const;

    Vec2 ContentSize(float) const override { return {360, 360}; }
    void Paint(Painter& painter, const Rect& area) const override;

    static void PrepareAll();  // before the cameras draw

private:
    void OnEnable() override;
    void OnDisable() override;
    void Prepare();
    void SetUpStage();
    void Aim();
    void ClearStage();
    void Forget();

    TemplateRef shows;
    Ref<Model> model;
    Ref<Clip> clip;
    std::function<void(Air&)> weather;
    std::function<void(SceneObject&)> dressing;
    Frame frame = Frame::Whole;
    Vec3 eye{0, 1.7f, 0};
    float turn = 0, spin = 0;  // degrees, and degrees in a second
    float pitch = 0;           // of the eye: degrees downward
    float zoom = 1;
    bool live = false;
    bool stands = false;  // on the ground at the foot of its box, however low it is; else in its middle
    float corner = 0;
    Air air;

    Ref<SceneObject> stage, figure;
    Ref<Camera> camera;
    Ref<RenderTexture> picture;
    int drawnIn = 0;  // the graphics context that holds the picture
};

}  // namespace engine
