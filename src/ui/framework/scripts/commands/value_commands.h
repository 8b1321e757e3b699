#pragma once

#include "ui/framework/scripts/cmd_base.h"

namespace PimLibs::UI::Action {

// AEqualB, ANotEqualB, ALessB, ALessEqualB, AGreaterB, AGreaterEqualB. Each compares the variables A and B.
// The result is false, even that of ANotEqualB, if one of them is missing or if they have different types.
class CmdCompare : public ValueCommand {
public:
    bool Execute() override;
};

// Add, Mul, Sub, Div|castType. Each calculates with the variables A and B, in integers of 32 bits. `castType`
// is the type of the result.
class CmdOperator : public ValueCommand {
public:
    bool Execute() override;
};

// A literal: (String)text, (Number)7 or (Boolean)true. Its value is the result of the block in which it
// stands.
class CmdReturn : public CmdBase {
public:
    // "String", "Number" or "Boolean". Empty if `name` is no literal.
    static std::string_view KindOfLiteral(std::string_view name);
    bool Execute() override;
};

}  // namespace PimLibs::UI::Action
