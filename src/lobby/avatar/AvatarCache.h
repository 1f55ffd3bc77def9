#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "app/settings/Database.h"

namespace PvMobile {

/// A cache of players' pictures in the writable folder. A database, called the index, knows when each picture was downloaded. If it is
/// lost, `Open` empties the cache.
class AvatarCache {
public:
    static constexpr int kSide = 150;  // pixels; pictures of another size are refused

    /// Returns the accounts in the index. If the index is empty, or has `mostRows` rows or more, the whole cache is deleted first, and the
    /// result is empty. Pictures of players who have signed in on this phone are in another folder and remain.
    std::vector<int> Open(int mostRows);
    void Close() { m_db = {}; }

    static std::string PathOf(int accountId, bool isOwn);
    /// Returns the path, or an empty text if the picture can't be stored.
    static std::string SaveImageToFile(const std::string& path, std::string_view bytes);

    /// True if the picture must be downloaded again. `ageLimit` is in seconds, but only dates are compared: with 1, a picture is stale on
    /// the next day.
    bool IsStale(int accountId, int ageLimit) const;
    /// Makes the picture count as downloaded now. Without `write`, the next `Open` forgets this.
    void Touch(int accountId, bool write);
    void Expire(int accountId);  // makes the picture stale

private:
    void OpenIndex();
    void Store(int accountId, std::int64_t time);

    Database m_db;
    std::string m_index;                        // path of the database file
    std::map<int, std::int64_t> m_recordTimes;  // download times by account id, in seconds since 1970; 0 means stale
};

}
