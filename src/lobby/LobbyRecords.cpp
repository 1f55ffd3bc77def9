/*
 * Describes each lobby record to a visitor, field by field, so that the visitor alone decides what
 * happens to the values. The list records pass on a whole vector.
 */
#include "lobby/LobbyRecords.h"

namespace PvMobile {

void LayerEventObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("layerType", layerType);
    v.Text("eventName", eventName);
}

void TopButtonObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("buttonType", buttonType);
    v.I32("layerType", layerType);
}

void ToolBarItem::Fields(Velkor::FieldVisitor& v) {
    // The texts are the names under which the visitor knows the fields. They are separate from the
    // C++ members: renaming a member doesn't change the name that the visitor gets.
    v.I32("toolOrder", toolOrder);
    v.I32("toolState", toolState);
    v.Bool("isMoreMenu", isMoreMenu);
}

void ToolButtonObject::Fields(Velkor::FieldVisitor& v) {
    v.I32("toolType", toolType);
    v.I32("buttonType", buttonType);
    v.Text("imgNormal", imgNormal);
    v.Text("imgPush", imgPush);
    // The item is passed as a nested record, so its three fields stay apart from the button's own.
    v.Record("item", item);
}

void ServiceObject::Fields(Velkor::FieldVisitor& v) {
    v.U32("serviceType", serviceType);
    v.U8("pokerServiceType", pokerServiceType);
    v.I32("layerType", layerType);
    v.Text("layerName", layerName);
    v.I32("gameType", gameType);
}

void LayerEventList::Fields(Velkor::FieldVisitor& v) { v.List16("eventList", eventList); }
void TopButtonList::Fields(Velkor::FieldVisitor& v) { v.List16("buttonList", buttonList); }
void ToolButtonList::Fields(Velkor::FieldVisitor& v) { v.List16("buttonList", buttonList); }
void ServiceList::Fields(Velkor::FieldVisitor& v) { v.List16("serviceList", serviceList); }

}
