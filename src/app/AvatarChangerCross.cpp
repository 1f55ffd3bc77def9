/*
 * Has the host app open its context menu for changing the user's picture, through one shared
 * object.
 */
#include "app/AvatarChangerCross.h"

#include "app/HostMethods.h"
#include "core/Singleton.h"

namespace PvMobile {

AvatarChangerCross* AvatarChangerCross::Instance() { return Velkor::Singleton<AvatarChangerCross>::Instance(); }
void AvatarChangerCross::OpenContextMenu() const { CallHost("UserPictureChanger.CreateContextMenu"); }

}
