#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/render/solid.h"
#include "engine/scene/asset.h"

namespace engine {

// A figure or a thing made of plain solids, described in assets/Models (docs/rendering.md tells how). Solids
// sit on bones: scene objects found by name below the one that shows the model.
class Model final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Model> Named(std::string_view path) { return Assets::Load<Model>(path); }

    const std::vector<std::string>& Bones() const { return bones; }  // the first, "", is the object itself
    const std::vector<Solid>& Solids() const { return solids; }

    bool IsOptional(std::string_view bone) const;  // a figure may lack it

    // The colours that its parts ask for by name. A material can put others in their place.
    struct NamedColour {
        std::string name;
        Colour colour;
        bool operator==(const NamedColour&) const = default;
    };
    const std::vector<NamedColour>& Colours() const { return colours; }

    float Reach() const { return reach; }  // from a bone to the far end of its farthest solid

    enum class Detail { Near, Middle, Far };
    // Put together when first asked for. Corners with a named colour hold its shade, kPlainShade for 1.
    const Mesh& At(Detail detail) const;
    static constexpr float kPlainShade = 0.5f;

    // ---- Taking it apart. A solid's region is by default named like its bone.
    const std::vector<std::string>& Regions() const { return regions; }
    const Mesh& InRegions() const;
    // A model in the same colours that shows `mesh` at any distance: on the same bones, or all on its object.
    Ref<Model> With(Mesh mesh) const;
    Ref<Model> RigidWith(Mesh mesh) const;
    Mesh& Edit();                            // of such a one
    int Version() const { return version; }  // another one after every Edit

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
    bool isOneMesh = false;  // `inRegions` is all that it shows
    int version = 0;
};

}  // namespace engine
