#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/template.h"
#include "ui/ui_state.h"

// What templates may hold, and no code reads.
namespace Orvale {

// Marks the screen on which players once gave their opinion.
class GuiFeedBack : public engine::Component {
    DESCRIBED(engine::Component)
};

// Mark the older, flat map, its radar and its points, and screens that were taken over from the older host.
class ControlMap2D : public engine::Component {
    DESCRIBED(engine::Component)
};
class ControlMap2DScanner : public engine::Component {
    DESCRIBED(engine::Component)
};
class ControlPointMap2D : public engine::Component {
    DESCRIBED(engine::Component)
};
class UGUIConverter : public engine::Component {
    DESCRIBED(engine::Component)
};

// Marks a stand-in for an icon of the world map.
class DummyWMIcon : public engine::Component {
    DESCRIBED(engine::Component)
};

// How a canvas would stand before the eyes in a head-mounted display. No host has one.
class ScreenSpaceCanvas : public engine::Component {
    DESCRIBED(engine::Component)
    float matchWidthOrHeight = 0, distance = 1;
};

// A key of the framework's texts, with its arguments.
class LocalizationComp : public engine::Component {
    DESCRIBED(engine::Component)
    std::string Text;
    std::vector<std::string> Params;
};

// The help page of an info popup.
struct InfoAssetRef {
    DESCRIBED_RECORD()
    engine::TemplateRef AssetRef;
    EPopupInfo infoType = EPopupInfo::NONE;
};

DESCRIBED_ENUM(InGameHUDType, int, MedalInfo, TechInBattle)

// A panel of the top bar in battles.
struct InGameHUDAssetRef {
    DESCRIBED_RECORD()
    engine::TemplateRef AssetRef;
    InGameHUDType hudType = InGameHUDType::MedalInfo;
};

}  // namespace Orvale
