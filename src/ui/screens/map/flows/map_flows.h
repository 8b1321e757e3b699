#pragma once

namespace Orvale {

class ControlPointMap2DCtrl;

// Adds to a feature's icon the flows that introduce the feature (IconFlow), and the reasons for which the
// icon shows a red or a blue dot. Later calls for the same icon do nothing.
void AttachMapFlows(ControlPointMap2DCtrl& icon);

}  // namespace Orvale
