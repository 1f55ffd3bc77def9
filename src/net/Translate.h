#pragma once
#include <string>

#include "net/PlatformEnums.h"
#include "net/records/JsonValue.h"

// Converts the platform's codes and the types of JSON values to text (UTF-8), and some codes back. A value without a name
// becomes a text that calls it unknown.
namespace Pv2 {

std::string Translate(ServiceType value);
std::string Translate(CurrencyType value);
std::string Translate(UserJoinGameResult value);
std::string Translate(TransferResult value);
std::string Translate(MuteResult value);
std::string Translate(UnmuteResult value);
std::string Translate(CountryId value);
std::string Translate(UserClientType value);
std::string Translate(VipLevel value);
std::string Translate(WebDomainType value);
std::string Translate(JsonValueType value);

// Letter case doesn't matter. For an unknown text, return false and leave `out` unchanged.
bool TryParseEnum(const std::string& text, CountryId& out);
bool TryParseEnum(const std::string& text, UserClientType& out);

}
