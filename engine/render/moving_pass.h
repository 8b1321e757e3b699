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

    void Prepare(const MovingSolids& solids);  // before Draw and DrawShadows
    // The foreground, opaque things and transparent things, which must be drawn in this order.
    enum class Which { InFront, Solid, SeenThrough };
    void Draw(const CameraShot& shot, Which which);
    // Draws each figure once more, dark and pressed flat onto the ground. Where shadows overlap, the ground
    // is as dark as in a single shadow.
    void DrawShadows(const CameraShot& shot);

private:
    // The triangles of one model on the graphics card.
    struct Shapes {
        Ref<Model> model;
        std::unique_ptr<Geometry> byDetail[3];  // for each Model::Detail; null until it is needed
        std::size_t corners[3] = {};            // for each Model::Detail, how many corners its triangles have
        int version = 0;                        // Model::Version when `byDetail` was made
        // How many pictures haven't shown the model. Only counted for models that the game has made.
        int unusedFor = 0;
    };
    void Bind(Program& program, const CameraView& view);
    void SetLight(Program& program, const CameraShot& shot, bool isInFront);
    // Draws one thing for each of the numbers in `firstRows`, which are MovingSolids::Thing::firstRow.
    void DrawAll(Program& program, const Model& model, Model::Detail detail,
                 const std::vector<int>& firstRows);

    Program program, dissolving, shadow;
    unsigned buffer = 0, texture = 0;        // hold MovingSolids::Rows for the shaders
    std::map<std::uint64_t, Shapes> shapes;  // by the Id of the model
};

}  // namespace engine
