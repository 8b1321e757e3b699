#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/render/geometry.h"
#include "engine/render/moving_solids.h"
#include "engine/render/program.h"
#include "engine/render/still_pass.h"

namespace engine {

// Draws what moves: all things of one model at once. Needs a graphics context.
class MovingPass {
public:
    MovingPass();
    ~MovingPass();
    MovingPass(const MovingPass&) = delete;
    MovingPass& operator=(const MovingPass&) = delete;

    void Prepare(const MovingSolids& solids);
    enum class Which { InFront, Solid, SeenThrough };  // in the order in which they are drawn
    void Draw(const CameraShot& shot, Which which);
    // Presses the figures flat on the ground they stand on. Each spot is darkened once.
    void DrawShadows(const CameraShot& shot);

private:
    struct Shapes {
        Ref<Model> model;
        std::unique_ptr<Geometry> byDetail[3];
        std::size_t corners[3] = {};
        int version = 0;
        int unusedFor = 0;  // pictures
    };
    void Bind(Program& program, const CameraView& view);
    void SetLight(Program& program, const CameraShot& shot, bool isInFront);
    void DrawAll(Program& program, const Model& model, Model::Detail detail, const std::vector<int>& rows);

    Program program, dissolving, shadow;
    unsigned buffer = 0, texture = 0;
    std::map<std::uint64_t, Shapes> shapes;  // by the model's id
};

}  // namespace engine
