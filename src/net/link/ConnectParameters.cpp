/*
 * Writes a client key as a JSON object, with the client type as a signed number.
 */
#include "net/link/ConnectParameters.h"

#include "net/records/JsonValue.h"

namespace Pv2 {

JsonValue UserClientKey::ToJson() const {
    JsonValue json = JsonValue::EmptyObject();
    json.SetUint("gk", gameKind);
    json.SetInt("uct", static_cast<std::int32_t>(userClientType));
    json.SetUint("vr", variation);
    return json;
}

}
