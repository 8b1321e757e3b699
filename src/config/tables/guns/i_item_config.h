#pragma once

#include <string>

namespace Orvale {

// The common part of a gun (ItemConfig) and a drone (DroneConfig), for code that shows either.
class IItemConfig {
public:
    virtual ~IItemConfig() = default;
    virtual int IdName() const = 0;                  // text id of the name that players see
    virtual const std::string& PicName() const = 0;  // the name in saved files, such as "AK47"
    virtual int IdItem() const = 0;                  // a GUNID, or the id of a drone
};

}  // namespace Orvale
