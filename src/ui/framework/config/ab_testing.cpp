#include "ui/framework/config/ab_testing.h"

#include "engine/text/text.h"
#include "ui/framework/config/base_config.h"

namespace PimLibs {

DESCRIBE(ABTestingInfo, System, CanSwitch, DecisionPoint, Parameter, Variants, Configs, Applied)
DESCRIBE(ABTestingInfoData, Version, Info)

std::int64_t ABTestingInfoData::VersionL() const { return VersionNumber(Version); }

std::string ABTestingInfoData::ToString() const {
    if (Info.empty()) return "empty";
    std::string text = "ABTesting Info v" + Version + ":";
    for (const ABTestingInfo& info : Info)
        text += "\n---\n+ System: " + engine::ToText(info.System) +
                "\n+ DecisionPoint: " + info.DecisionPoint + "\n+ Parameter: " + info.Parameter +
                "\n+ Variants: [" + engine::Join(info.Variants, ", ") + "]\n+ Configs: [" +
                engine::Join(info.Configs, ", ") + "]\n+ Applied: [" + info.Applied + "]";
    return text;
}

}  // namespace PimLibs
