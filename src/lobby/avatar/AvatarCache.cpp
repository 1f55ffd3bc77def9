#include "lobby/avatar/AvatarCache.h"

#include "core/files/File.h"
#include "core/text/Format.h"
#include "core/time/DateTime.h"
#include "engine/pictures/Png.h"
#include "engine/system/Files.h"

namespace PvMobile {

using engine::Files;
using Velkor::DateTime;

namespace {

const std::string kTable = "AvatarRecoreTable";

std::string Folder() { return Files::WritablePath() + "avatar"; }

DateTime DayOf(const DateTime& time) { return time - time.TimeOfDay(); }

}

void AvatarCache::OpenIndex() {
    const std::string index = Files::WritablePath() + "AvatarLoader.orvel";
    if (!Files::Exists(index))
        Velkor::ReplaceFile(index, Files::Read("Lua/SqliteData/AvatarLoader.orvel").value_or(""), false);
    else if (m_db.IsOpen() && index == m_index)
        return;  // still open since the last call
    m_index = index;
    m_db.Open(index, Database::Access::ReadWrite);
    if (m_db.IsHarmed()) {  // for example because the phone was switched off during a write
        Files::Remove(index);
        m_db.Open(index, Database::Access::ReadWrite);
    }
    // Writing must be fast, because it delays a frame. A row that gets lost only costs another download.
    m_db.Query("PRAGMA synchronous = OFF");
    m_db.Query("CREATE TABLE IF NOT EXISTS " + kTable + "( AccountId INT PRIMARY KEY, CreateTime BIGINT )");
}

std::vector<int> AvatarCache::Open(int mostRows) {
    if (!Files::IsFolder(Folder())) {
        Files::Remove(Folder());
        Files::MakeFolder(Folder());
    }
    m_recordTimes.clear();
    OpenIndex();
    std::vector<Database::Row> rows = m_db.Query("SELECT [AccountId], [CreateTime] FROM " + kTable);
    // Without rows, the pictures' age is unknown, and too many rows mean that the cache is full. Either way it starts again, empty.
    if (rows.empty() || std::ssize(rows) >= mostRows) {
        rows.clear();
        Files::RemoveFolder(Folder());
        Files::MakeFolder(Folder());
        m_db.Query("DELETE FROM " + kTable);
    }

    std::vector<int> accounts;
    for (const Database::Row& row : rows) {
        accounts.push_back(std::atoi(row[0].c_str()));
        m_recordTimes[accounts.back()] = std::atoll(row[1].c_str());
    }
    return accounts;
}

std::string AvatarCache::PathOf(int accountId, bool isOwn) {
    return (isOwn ? Files::WritablePath() : Folder() + "/") + Velkor::Sprintf("%d.png", accountId);
}

std::string AvatarCache::SaveImageToFile(const std::string& path, std::string_view bytes) {
    // The pixels need 8 bytes each at most. A larger file also contains other data, such as long texts, and is encoded anew without them.
    constexpr std::size_t kMostBytes = 8 * kSide * kSide;
    const std::span file(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size());
    if (engine::Image::PromisedSize(file) != std::pair(kSide, kSide)) return {};
    if (bytes.size() <= kMostBytes && engine::png::SizeIfWhole(file)) return Velkor::ReplaceFile(path, bytes, false) ? path : "";
    const auto image = engine::Image::Decode(file);
    return image && Velkor::ReplaceFile(path, image->EncodePng(), false) ? path : "";
}

bool AvatarCache::IsStale(int accountId, int ageLimit) const {
    const auto time = m_recordTimes.find(accountId);
    if (time == m_recordTimes.end() || time->second == 0) return true;
    return (DayOf(DateTime::Now()) - DayOf(DateTime::FromTimeT(time->second))).TotalSeconds() >= ageLimit;
}

void AvatarCache::Touch(int accountId, bool write) {
    const std::int64_t now = m_recordTimes[accountId] = DateTime::Now().ToTimeT();
    if (write) Store(accountId, now);
}

void AvatarCache::Expire(int accountId) {
    if (m_recordTimes.contains(accountId)) Store(accountId, m_recordTimes[accountId] = 0);
}

void AvatarCache::Store(int accountId, std::int64_t time) {
    m_db.Query("INSERT OR REPLACE INTO " + kTable + "( AccountId, CreateTime ) VALUES ( ?, ? )", {accountId, time});
}

}
