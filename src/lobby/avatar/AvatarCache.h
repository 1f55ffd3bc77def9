#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "app/settings/Database.h"

namespace PvMobile {

/// The players' pictures in the writable folder, and an index of when each was fetched. Without its index it forgets at every start.
class AvatarCache {
public:
    static constexpr int kSide = 150;  // pixels; any other picture is refused

    /// Gives the accounts that it has pictures of. With that many rows, or none, it first drops all but the own pictures.
    std::vector<int> Open(int mostRows);
    void Close() { m_db = {}; }

    static std::string PathOf(int accountId, bool isOwn);
    static std::string SaveImageToFile(const std::string& path, std::string_view bytes);  // the path; empty: it isn't stored

    bool IsStale(int accountId, int ageLimit) const;  // seconds, between the days' beginnings
    void Touch(int accountId, bool write);            // fetched now; unless written, known only until the next start
    void Expire(int accountId);

private:
    void OpenIndex();
    void Store(int accountId, std::int64_t time);

    Database m_db;
    std::string m_index;                        // the path of that
    std::map<int, std::int64_t> m_recordTimes;  // by account: seconds since 1970
};

}
