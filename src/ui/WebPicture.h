#pragma once
#include <string>

#include "app/web/WebSprite.h"

namespace PvMobile::ui {

/// The web address of one kind of picture.
struct WebPictures {
    /// Key in the configuration of a printf pattern for the address. It gets the picture's name, and, if it has a second directive, the
    /// time in seconds.
    const char* key;
    const char* builtIn = "";  // used if the configuration has no pattern
    const char* folder = "";   // prefix of the file names in the device's cache
    std::string Address(const std::string& name) const;
};

inline constexpr WebPictures kAvatarPictures{"AvatarIconUrl", "", "Avatar"};  // ready-made avatars; named by file
inline constexpr WebPictures kItemPictures{"VitemImgLinkUrl"};                // named by item id

/// Makes the sprite download and show a picture. Cancels its previous request first, which the sprite would finish otherwise.
void LoadWebPicture(WebSprite& sprite, const WebPictures& pictures, const std::string& name);

}
