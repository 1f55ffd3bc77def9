#pragma once
#include <string>

#include "app/web/WebSprite.h"

namespace PvMobile::ui {

/// The web address of one kind of picture.
struct WebPictures {
    /// Key of a printf pattern in the configuration (`ConfigReader`). The pattern gets the picture's name and, if it has a second
    /// directive, the present time in seconds.
    const char* key;
    const char* builtIn = "";  // used if the configuration has no pattern
    const char* folder = "";   // prefix of the file names in the device's cache
    std::string Address(const std::string& name) const;
};

inline constexpr WebPictures kAvatarPictures{"AvatarIconUrl", "", "Avatar"};  // ready-made avatars, by file name
inline constexpr WebPictures kItemPictures{"VitemImgLinkUrl"};                // pictures of items, by item id

/// Makes the sprite show a picture, and download it if need be. Cancels the sprite's previous request first, or the sprite might ignore
/// this one.
void LoadWebPicture(WebSprite& sprite, const WebPictures& pictures, const std::string& name);

}
