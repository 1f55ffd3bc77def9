#pragma once
#include <string>

#include "models/wire/table/EmotionRecords.h"

namespace PvMobile {

inline constexpr char kEmoticonFolder[] = "CommonResource/Emoticon/";

/// One set of stickers, which the platform calls a role. Its name is that of its folder and of its animation.
struct EmoticonObjectEntry {
    explicit EmoticonObjectEntry(const Pv2::NewRoleData& role);

    bool IsEnableUse() const;
    bool IsLimited() const { return role.value1 < 0; }  // not for sale
    bool HasPlainNames() const;                         // none of them leads out of a folder

    std::string FaceName(std::uint8_t facialId) const;  // of its sequence; empty: there is no such face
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
