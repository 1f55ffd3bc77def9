#pragma once
#include "practice/wire/Message.h"

namespace practice {

/// A list in several commands of so many records each, the last one with the trailer. An empty list is one command.
template <class T, class Trailer, class Send>
void SendParts(std::uint8_t type, std::uint32_t serial, const std::vector<T>& items, std::size_t perPart, const Trailer& trailer,
               Send send) {
    std::size_t at = 0;
    do {
        const std::size_t count = std::min(std::max<std::size_t>(perPart, 1), items.size() - at);
        const std::vector<T> part(items.begin() + at, items.begin() + at + count);
        at += count;
        const bool last = at == items.size();
        const std::uint8_t flag = last;
        // The list's own 16-bit count is the last field of a part's header.
        send(last ? Message::Of(type, serial, flag, part, trailer) : Message::Of(type, serial, flag, part));
    } while (at < items.size());
}

}
