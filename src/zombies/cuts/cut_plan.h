#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/render/model.h"

namespace Orvale {

// The list of places where a kind of body can be cut: assets/Zombies/Cuts/Upright.json. A body's model is
// divided into regions, such as "ForearmL" and "HandL". Each record says which regions fall off at one place.
class CutPlan final : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // The cuts of one limb have the same `groupIndex`. The cut that is farthest from the trunk comes first.
    struct Record {
        DESCRIBED_RECORD()
        int groupIndex = 0;
        std::string collider;              // a shot at the hit shape of this bone cuts here
        std::string boneName;              // the name of the stump, a BonePart
        std::vector<std::string> regions;  // the regions from this cut to the next one outwards
        // Usually the regions of the limb's earlier cuts fall off, too. With `alone` they stay: when the jaw
        // falls off, the crown of the head doesn't.
        bool alone = false;
    };

    // One record, worked out for the mesh of one model.
    struct Cut {
        // The triangles that fall off: for each its first index in Mesh::triangles.
        std::vector<std::uint32_t> faces;
        // The vertices of the two faces that the cut lays open, one on the body and one on the piece. Empty
        // if the cut lays nothing open, because only whole solids fall off.
        std::vector<std::uint32_t> anchors;
        std::uint32_t stumpCorner = 0;  // the one of `anchors` that stays on the body
    };

    const std::vector<Cut>& CutsOf(const engine::Model& model);  // the model's cuts, one for each record

    std::vector<Record> records;
    // The bones of the arms and the head. Holes go only through the chest behind them.
    std::vector<std::string> beforeTheChest;

private:
    Cut WorkOut(const engine::Model& model, std::size_t index) const;

    std::map<std::uint64_t, std::vector<Cut>> cutsByModel;  // by Model::Id
};

}  // namespace Orvale
