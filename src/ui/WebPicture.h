#pragma once
#include <string>

#include "app/web/WebSprite.h"

namespace PvMobile::ui {

/// Where one kind of picture lies on the web.
struct WebPictures {
    const char* key;           // in the configuration: a pattern that takes the picture's name, and then the time in seconds
    const char* builtIn = "";  // the pattern when the configuration has none
    const char* folder = "";   // of the device's cache
    std::string Address(const std::string& name) const;
};

inline constexpr WebPictures kAvatarPictures{"AvatarIconUrl", "", "Avatar"};  // the ready-made ones, by file name
inline constexpr WebPictures kItemPictures{"VitemImgLinkUrl"};                // by item id

/// Gives up the request that the sprite has in hand, which would otherwise win, and asks for this one.
void LoadWebPicture(WebSprite& sprite, const WebPictures& pictures, const std::string& name);

}
