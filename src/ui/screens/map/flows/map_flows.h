#pragma once

namespace Orvale {

class ControlPointMap2DCtrl;

// Gives a feature's icon its flows and the reasons for its dots, once.
void AttachMapFlows(ControlPointMap2DCtrl& icon);

}  // namespace Orvale
