/*
 * Keeps one process-wide set of user names behind a mutex: Note adds or removes a name and Has
 * looks it up, each holding the lock for the whole call.
 */
#include "net/client/OldStays.h"

#include <mutex>
#include <set>

namespace Pv2 {
namespace {

struct All {
    std::mutex mutex;
    std::set<std::string> users;
};
All& TheOldStays() {
    static All& all = *new All;  // client threads may outlast every static object
    return all;
}

}

void OldStays::Note(const std::string& user, bool isOpen) {
    std::lock_guard lock(TheOldStays().mutex);
    isOpen ? (void)TheOldStays().users.insert(user) : (void)TheOldStays().users.erase(user);
}

bool OldStays::Has(const std::string& user) {
    std::lock_guard lock(TheOldStays().mutex);
    return TheOldStays().users.contains(user);
}

}
