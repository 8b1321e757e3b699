#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/render/solid.h"
#include "engine/scene/asset.h"

namespace engine {

// A figure or a thing made of simple solids, such as boxes and balls. Its file is in assets/Models, and
// docs/rendering.md shows how to write one. Each solid sits on a bone: a scene object that is found by its
// name below the object that shows the model.
class Model final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Model> Named(std::string_view path) { return Assets::Load<Model>(path); }

    const std::vector<std::string>& Bones() const { return bones; }  // the first, "", is the object itself
    const std::vector<Solid>& Solids() const { return solids; }

    bool IsOptional(std::string_view bone) const;  // whether a figure with this model may lack the bone

    // The colours that the parts name. A material can replace them.
    struct NamedColour {
        std::string name;
        Colour colour;
        bool operator==(const NamedColour&) const = default;
    };
    const std::vector<NamedColour>& Colours() const { return colours; }

    float Reach() const { return reach; }  // metres; no solid reaches farther from its bone

    // The mesh for a distance, which is made when it is first needed. Middle has no rounded edges, Far also
    // lacks small parts. Corners with a named colour only hold how bright their shade of this colour is.
    // kPlainShade stands for the colour itself, so that a shade can also be brighter.
    enum class Detail { Near, Middle, Far };
    const Mesh& At(Detail detail) const;
    static constexpr float kPlainShade = 0.5f;

    // ---- For cutting a figure apart. Cuts run along regions. A solid whose file names no region belongs to
    // the region that is named like its bone.
    const std::vector<std::string>& Regions() const { return regions; }
    const Mesh& InRegions() const;
    // With and RigidWith make a model that shows `mesh` at any distance, in the colours of this model. With
    // keeps the bones. RigidWith puts everything on the object that shows the model.
    Ref<Model> With(Mesh mesh) const;
    Ref<Model> RigidWith(Mesh mesh) const;
    Mesh& Edit();  // only for models from With and RigidWith; raises an error for others
    int Version() const { return version; }  // grows with every Edit

protected:
    bool Load() override;

private:
    std::vector<std::string> bones{""};
    std::vector<std::string> optional, regions;
    std::vector<NamedColour> colours;
    std::vector<Solid> solids;
    float reach = 0;
    mutable std::array<Mesh, 3> meshes;
    mutable Mesh inRegions;
    bool isOneMesh = false;  // whether the model comes from With or RigidWith, and only shows `inRegions`
    int version = 0;
};

}  // namespace engine
