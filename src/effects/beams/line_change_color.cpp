#include "effects/beams/line_change_color.h"

#include "services/auto_detect_country.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Line_ChangeColor, lineRenderer, gradientChange, colorChange)

// Keeps the usual colours, because the game may learn the player's country only later.
void Line_ChangeColor::OnCreate() {
    gradient = lineRenderer->Colours();
    color = lineRenderer->OwnMaterial().Colour("_Color0");
}

void Line_ChangeColor::OnEnable() {
    lineRenderer->SetColours(AutoDetectCountry::IsKR() ? gradientChange : gradient);
    lineRenderer->OwnMaterial().Set("_Color0", AutoDetectCountry::IsKR() ? colorChange : color);
}

}  // namespace Orvale
