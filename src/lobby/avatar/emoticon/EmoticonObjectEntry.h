#pragma once
#include <string>

#include "models/wire/table/EmotionRecords.h"

namespace PvMobile {

inline constexpr char kEmoticonFolder[] = "CommonResource/Emoticon/";

/// A set of emotes, which the platform calls a role. Its folder and its animation file have the same name as the role.
struct EmoticonObjectEntry {
    explicit EmoticonObjectEntry(const Pv2::NewRoleData& role);

    bool IsEnableUse() const;
    bool IsLimited() const { return role.value1 < 0; }  // true if the set isn't for sale
    bool HasPlainNames() const;                         // true if none of the set's names, used as a file name, leads out of the folder

    std::string FaceName(std::uint8_t facialId) const;  // the emote's name in the animation file; empty if there is no such emote
    std::string IconName(const Pv2::FacialData& face) const;
    std::string TabIcon() const { return role.facials.empty() ? "" : IconName(role.facials.front()); }
    std::string LocalFile(const std::string& icon) const { return kEmoticonFolder + roleName + "/" + icon; }
    std::string Address(const std::string& file) const;

    Pv2::NewRoleData role;
    std::string roleName;
    bool paid = false;
    Velkor::DateTime paidUntil = Velkor::DateTime::MinValue();
};

}
