#pragma once

#include <cstdint>
#include <string>

namespace Orvale {

// The common part of a gun's skin (WeaponSkinRecord) and a drone's skin (DroneSkinRecord), whose fields
// explain these values.
class ISkinRecord {
public:
    virtual ~ISkinRecord() = default;
    virtual std::uint16_t IndexInShop() const = 0;
    virtual int Index() const = 0;
    virtual int NameID() const = 0;
    virtual const std::string& PicName() const = 0;
    virtual int HintID() const = 0;
    virtual const std::string& DetailID() const = 0;
    virtual std::uint16_t NumOfPart() const = 0;
};

}  // namespace Orvale
