#pragma once

#include <string>

namespace Orvale {

// What rows of guns and of drones have in common.
class IItemConfig {
public:
    virtual ~IItemConfig() = default;
    virtual int IdName() const = 0;  // of its text
    virtual const std::string& PicName() const = 0;
    virtual int IdItem() const = 0;
};

}  // namespace Orvale
