#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// AEqualB, ANotEqualB, ALessB, ALessEqualB, AGreaterB, AGreaterEqualB. False unless A and B are of one kind.
class CmdCompare : public ValueCommand {
public:
    bool Execute() override;
};

// Add, Mul, Sub, Div|castType: of A and B. Results wrap around in 32 bits.
class CmdOperator : public ValueCommand {
public:
    bool Execute() override;
};

// A literal: (String)text, (Number)7, (Boolean)true.
class CmdReturn : public CmdBase {
public:
    static std::string_view KindOfLiteral(std::string_view name);  // empty for what is no literal
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
