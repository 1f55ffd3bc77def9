/*
 * Builds the cell of one emote, with an icon from the local files or, if it is missing there, from
 * the web.
 */
#include "lobby/avatar/emoticon/EmoticonCell.h"

#include <cmath>

#include "app/web/WebSprite.h"
#include "engine/Loop.h"
#include "engine/system/Files.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

bool EmoticonCell::Init(const EmoticonObjectEntry& entry, const Pv2::FacialData& face) {
    roleId = entry.role.roleId;
    facialId = face.facialId;
    const float side = engine::Screen::Points(kSide), screen = engine::Screen::VisibleSize().width;
    // With a screen width of 1080 and a side of 200, 5.4 is rounded down to 5 cells, each 216
    // wide.
    SetContentSize({screen / std::floor(screen / side), side});

    const std::string icon = entry.IconName(face);
    SetName(icon);
    WebSprite* const picture = WebSprite::Create();
    if (engine::Files::Exists(entry.LocalFile(icon)))
        picture->SetTextureWithFile(entry.LocalFile(icon));
    else
        picture->SendRequest({entry.Address(icon), icon, ""});
    picture->SetPosition(DisplayFix::Center(this));
    AddChild(picture);
    return true;
}

}
