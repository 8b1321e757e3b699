#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/render/model.h"

namespace Orvale {

// Where a kind of body can be cut, by the regions of its models: assets/Zombies/Cuts.
class CutPlan final : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // Within a group, which is a limb, they run from the far end inwards.
    struct Record {
        DESCRIBED_RECORD()
        int groupIndex = 0;
        std::string collider;  // the bone whose hits cut here
        std::string boneName;  // of its stump
        std::vector<std::string> regions;
        bool alone = false;  // those before it don't hang on it: the crown of a head is no part of the jaw
    };

    // What a record means for one model's mesh in regions.
    struct Cut {
        std::vector<std::uint32_t> faces;    // that fall: where they begin among the triangles' corners
        std::vector<std::uint32_t> anchors;  // corners of the two end faces; none where whole solids come off
        std::uint32_t stumpCorner = 0;       // one of them that stays
    };

    const std::vector<Cut>& CutsOf(const engine::Model& model);  // one for each record

    std::vector<Record> records;
    std::vector<std::string> beforeTheChest;  // bones that a hole passes by

private:
    Cut WorkOut(const engine::Model& model, std::size_t index) const;

    std::map<std::uint64_t, std::vector<Cut>> cutsByModel;
};

}  // namespace Orvale
