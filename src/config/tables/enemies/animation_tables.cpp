#include "config/tables/enemies/animation_tables.h"

namespace Orvale {

DESCRIBE(AnimationDataRecord, id, name, fileName, wrapMode, layer)
DESCRIBE(StateDataRecord, id, name, animID, type)
DESCRIBE(TransitionDataRecord, id, sourceStateID, destStateID, condition, playMode, fadeLength)
DESCRIBE(VariableDataRecord, name, type)
CONFIG_TABLE(AnimationData)
CONFIG_TABLE(StateData)
CONFIG_TABLE(TransitionData)
CONFIG_TABLE(VariableData)

void AnimationData::OnDataLoaded() {
    RebuildIndexField("id");
    RebuildIndexField("name");
}

void StateData::OnDataLoaded() {
    RebuildIndexField("id");
    RebuildIndexField("name");
}

void TransitionData::OnDataLoaded() { RebuildIndexField("id"); }
void VariableData::OnDataLoaded() { RebuildIndexField("name"); }

}  // namespace Orvale
