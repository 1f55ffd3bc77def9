#include "core/text/CainString.h"

namespace Velkor {

int CainCharTraits::compare(const char* a, const char* b, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i)
        if (const int difference = Fold(a[i]) - Fold(b[i])) return difference;
    return 0;
}

const char* CainCharTraits::find(const char* text, std::size_t count, const char& wanted) {
    for (std::size_t i = 0; i < count; ++i)
        if (eq(text[i], wanted)) return text + i;
    return nullptr;
}

}
