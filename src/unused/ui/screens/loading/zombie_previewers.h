#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// One model to introduce: an enemy with its gear, or the beacon.
struct PreviewZBInfo {
    static constexpr std::uint16_t BEACON_TYPE = 1002;
    static PreviewZBInfo Beacon(int id) { return {.zombieType = BEACON_TYPE, .beaconId = id}; }
    bool IsBeacon() const { return beaconId != -1; }

    int idZB = 0, idHat = 0, idShield = 0, idEnergyShield = 0;
    std::uint16_t zombieType = 0;
    int beaconId = -1;
};

// Holds one model on the stage, which it makes when it is first shown.
class IPreviewer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const PreviewZBInfo& entry, engine::SceneObject& parent, engine::SceneObject& stagePoint);
    void ShowModel(engine::Label& name);
    void HideModel() { Object().SetActive(false); }
    void Rotate(engine::Vec2 drag);
    engine::SceneObject* FindPart(const std::string& name) const;

protected:
    virtual std::string MakeModel() = 0;  // gives its name

    PreviewZBInfo info;
    engine::Ref<engine::SceneObject> posShow, model;
    engine::Vec3 curRot;

private:
    std::string nameZB;
};

class ZombiePreviewer : public IPreviewer {
    DESCRIBED(IPreviewer)
private:
    std::string MakeModel() override;
    void Dress(int gearId, const char* name, std::string_view bone);
};

class BeaconPreviewer : public IPreviewer {
    DESCRIBED(IPreviewer)
private:
    std::string MakeModel() override;
};

}  // namespace Orvale
