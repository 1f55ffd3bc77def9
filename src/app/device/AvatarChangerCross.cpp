/*
 * Asks the Java host to open its avatar menu. The call returns no choice to the caller.
 */
#include "app/device/AvatarChangerCross.h"

#include "app/device/HostMethods.h"
#include "core/Singleton.h"

namespace PvMobile {

AvatarChangerCross* AvatarChangerCross::Instance() { return Velkor::Singleton<AvatarChangerCross>::Instance(); }
void AvatarChangerCross::OpenContextMenu() const { CallHost("UserPictureChanger.CreateContextMenu"); }

}
