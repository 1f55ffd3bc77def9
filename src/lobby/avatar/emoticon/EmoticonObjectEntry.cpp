/*
 * Tells whether an emote role may be used, and derives the names and web addresses of its icons.
 * `IconName` combines role and face name, and `Address` puts such a file name into the configured
 * pattern.
 */
#include "lobby/avatar/emoticon/EmoticonObjectEntry.h"

#include <algorithm>

#include "app/gateway/ServerTime.h"
#include "app/names/SharedNames.h"
#include "app/settings/ConfigReader.h"
#include "core/files/SafePath.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"
#include "core/text/Unicode.h"
#include "models/base/Lookup.h"

namespace PvMobile {

using Velkor::NarrowString;

EmoticonObjectEntry::EmoticonObjectEntry(const Pv2::NewRoleData& role) : role(role), roleName(NarrowString(role.name)) {}

// A role whose `value1` is 0 needs no payment. Otherwise the paid time must not be over; its last
// moment still counts.
bool EmoticonObjectEntry::IsEnableUse() const { return role.value1 == 0 || (paid && paidUntil >= ServerTime::Instance()->GetTime()); }

// Checks the names that become parts of file names. A role without faces passes if its own name
// does.
bool EmoticonObjectEntry::HasPlainNames() const {
    return Velkor::IsPlainFileName(roleName) &&
           std::ranges::all_of(role.facials, [this](const Pv2::FacialData& face) { return Velkor::IsPlainFileName(IconName(face)); });
}

std::string EmoticonObjectEntry::FaceName(std::uint8_t facialId) const {
    const Pv2::FacialData* const face = Pv2::FindBy(role.facials, &Pv2::FacialData::facialId, facialId);
    return face ? NarrowString(face->name) : "";
}

std::string EmoticonObjectEntry::IconName(const Pv2::FacialData& face) const {
    return Velkor::Sprintf(Emoticon::PICTURE, roleName, NarrowString(face.name));
}

std::string EmoticonObjectEntry::Address(const std::string& file) const {
    const std::string pattern = ConfigReader::Instance()->GetConfigData(Emoticon::ICON_KEY);
    // Both parts are encoded separately, so that a space or slash in a name does not change the
    // structure of the address.
    return Velkor::FillText(pattern.empty() ? Emoticon::ICON_URL : pattern, Velkor::PercentEncode(roleName), Velkor::PercentEncode(file));
}

}
