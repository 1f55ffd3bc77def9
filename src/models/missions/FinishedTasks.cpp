/*
 * Pairs a task's name with its count shown as reached: 10 gives "10/10".
 */
#include "models/missions/FinishedTasks.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"

namespace Pv2 {

FinishedTask MakeFinishedTask(const std::wstring& name, std::uint32_t count) {
    return {Velkor::NarrowString(name), Velkor::Sprintf("%d/%d", count, count)};
}

}
