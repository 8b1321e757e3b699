#include "zombies/cuts/cut_plan.h"

#include <bitset>

#include "core/is_one_of.h"

namespace Orvale {

using CutRecord = CutPlan::Record;
DESCRIBE(CutRecord, groupIndex, collider, boneName, regions, alone)
DESCRIBE(CutPlan, records, beforeTheChest)

const std::vector<CutPlan::Cut>& CutPlan::CutsOf(const engine::Model& model) {
    std::vector<Cut>& cuts = cutsByModel[model.Id()];
    while (cuts.size() < records.size()) cuts.push_back(WorkOut(model, cuts.size()));
    return cuts;
}

CutPlan::Cut CutPlan::WorkOut(const engine::Model& model, std::size_t index) const {
    const auto regionsOf = [&names = model.Regions()](const Record& record) {
        std::bitset<256> set;  // a mesh stores the number of a region in one byte
        for (std::size_t i = 0; i < names.size(); ++i) set[i] = IsOneOf(names[i], record.regions);
        return set;
    };
    const Record& record = records[index];
    const auto regionsOfRecord = regionsOf(record);
    auto falling = regionsOfRecord;
    for (std::size_t i = 0; i < index && !record.alone; ++i)
        if (records[i].groupIndex == record.groupIndex) falling |= regionsOf(records[i]);

    Cut cut;
    const engine::Mesh& mesh = model.InRegions();
    for (std::uint32_t triangle = 0; triangle < mesh.regions.size(); ++triangle)
        if (falling[mesh.regions[triangle]]) cut.faces.push_back(triangle * 3);
    // The cut is at the first seam between a region of this record and one that stays.
    for (const engine::Mesh::Seam& seam : mesh.seams) {
        for (const int side : {0, 1}) {  // which side of the seam falls off
            const int otherSide = 1 - side;
            const bool isCutHere = regionsOfRecord[seam.regions[side]] && !falling[seam.regions[otherSide]];
            if (!isCutHere || !cut.anchors.empty()) continue;
            cut.stumpCorner = seam.corners[otherSide];
            for (std::uint32_t i = 0; i < 4; ++i)  // each of the two opened faces has four corners
                cut.anchors.insert(cut.anchors.end(), {seam.corners[0] + i, seam.corners[1] + i});
        }
    }
    return cut;
}

}  // namespace Orvale
