#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/render/geometry.h"
#include "engine/render/moving_solids.h"
#include "engine/render/program.h"
#include "engine/render/still_pass.h"

namespace engine {

// Draws everything that moves. Things with the same model are drawn together. Needs a graphics context.
class MovingPass {
public:
    MovingPass();
    ~MovingPass();
    MovingPass(const MovingPass&) = delete;
    MovingPass& operator=(const MovingPass&) = delete;

    // Copies the data of the solids to the graphics card. Has to be called before Draw and DrawShadows.
    void Prepare(const MovingSolids& solids);
    // The foreground (such as the player's gun), opaque things and transparent things. Transparent
    // things must be drawn last, because they show what is behind them.
    enum class Which { InFront, Solid, SeenThrough };
    void Draw(const CameraShot& shot, Which which);
    // Draws everything near that casts a shadow once more, dark and pressed flat onto the ground. Where
    // shadows overlap, the ground is as dark as in a single shadow.
    void DrawShadows(const CameraShot& shot);

private:
    // The triangles of one model on the graphics card.
    struct Shapes {
        Ref<Model> model;
        std::unique_ptr<Geometry> byDetail[3];  // the triangles for each Model::Detail; null until needed
        std::size_t corners[3] = {};            // how many corners the triangles in `byDetail` have
        int version = 0;                        // Model::Version when `byDetail` was made
        // How many pictures have been drawn since one last showed the model. Only counted for models that
        // the game has made.
        int unusedFor = 0;
    };
    // Selects the shader, and gives it the camera and the data of all things.
    void Bind(Program& program, const CameraView& view);
    // Calls Bind, and also sets the light and the fog. The foreground has flashes and a fill light of its
    // own.
    void SetLight(Program& program, const CameraShot& shot, bool isInFront);
    // Draws one thing for each of the numbers in `firstRows`, which are MovingSolids::Thing::firstRow.
    void DrawAll(Program& program, const Model& model, Model::Detail detail,
                 const std::vector<int>& firstRows);

    // The shaders for whole things, for things that dissolve or have holes, and for shadows.
    Program program, dissolving, shadow;
    unsigned buffer = 0, texture = 0;        // hold MovingSolids::Rows for the shaders
    std::map<std::uint64_t, Shapes> shapes;  // the keys are Model::Id
};

}  // namespace engine
