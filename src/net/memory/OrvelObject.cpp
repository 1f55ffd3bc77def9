/*
 * Gives the network objects default behaviour: a printable name with the address, and
 * initialization and finalization that succeed without doing anything.
 */
#include "net/memory/OrvelObject.h"

#include "core/text/Format.h"
#include "net/link/NetResult.h"

namespace PvMobile {

const char* OrvelObject::GetClassName() const { return "OrvelObject"; }

std::size_t OrvelObject::PrintOut(char* buffer, std::size_t size) const {
    if (size == 0) return 0;
    const std::string text = Velkor::Sprintf("%s[%x]", GetClassName(), reinterpret_cast<std::uintptr_t>(this));
    // One byte is kept for the terminator: with a size of 8, at most 7 characters are copied and 7
    // is returned.
    const std::size_t length = text.copy(buffer, size - 1);
    buffer[length] = 0;
    return length;
}

int OrvelObject::Initialize(OrvelInitializer* initializer) { return initializer ? initializer->Apply(*this) : NET_SUCCESS; }
int OrvelObject::Finalize() { return NET_SUCCESS; }
int OrvelObject::HashCode() const { return 0; }

}
