#include <algorithm>
#include <atomic>
#include <fstream>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "Commands.h"
#include "kinds/Kinds.h"

namespace fs = std::filesystem;

namespace {

/// Paths of the files that were made or copied, relative to the build folder. The key is a hash of what they come from: a row and this
/// tool, or the name, date and size of a real file. Real files exist in `resources`, and are only copied.
using Ledger = std::map<std::string, std::vector<std::string>>;

/// Makes the files of a row, or copies a real file if `row` is null.
struct Job {
    std::string name;
    const Row* row;
};

std::string ReadFile(const fs::path& path) {
    std::ostringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    return bytes.str();
}

/// Writes a temporary file and renames it, because tests may be reading the old one.
void WriteFile(const fs::path& path, std::string_view bytes) {
    fs::create_directories(path.parent_path());
    const fs::path fresh = path.string() + ".new";
    std::ofstream file(fresh, std::ios::binary);
    if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
        throw std::runtime_error(path.string() + ": can't be written");
    fs::rename(fresh, path);
}

std::string PlaceOf(const std::string& name) { return name.starts_with("web/") ? name : "resources/" + name; }

class Maker {
public:
    Maker(fs::path resources, fs::path build) : m_resources(std::move(resources)), m_build(std::move(build)) {}

    bool Run() {
        FindJobs();
        if (!m_errors.empty()) return Report();  // `RemoveStale` would delete the files of all rows that couldn't be read
        ReadLedger();
        RemoveStale();
        DoJobs();
        FindClashes();
        WriteLedger();
        return Report();
    }

private:
    void FindJobs() {
        std::set<fs::path> lists;
        for (const auto& entry : fs::recursive_directory_iterator(m_resources)) {
            if (!entry.is_regular_file()) continue;
            const std::string name = entry.path().lexically_relative(m_resources).string();
            if (name.starts_with("art/")) {
                if (name.ends_with(".list")) lists.insert(entry.path());
                continue;
            }
            m_real.insert(name);
            const auto changed = entry.last_write_time().time_since_epoch().count();
            m_jobs[std::to_string(Hash(name + ' ' + std::to_string(changed) + ' ' + std::to_string(entry.file_size())))] = {name, nullptr};
        }
        for (const fs::path& list : lists)
            Guarded([&] {
                for (Row& row : ReadRows(list.string())) Add(std::move(row));
            });
        const std::string tool = std::to_string(Hash(ReadFile("/proc/self/exe")));
        for (const auto& [name, row] : m_rows)
            if (!m_real.contains(name)) m_jobs[std::to_string(Hash(tool + row.Text()))] = {name, &row};
    }

    void Add(Row row) {
        const auto [first, isNew] = m_rows.try_emplace(row.name, row);
        if (!isNew && first->second.Text() != row.Text())
            std::fprintf(stderr, "%s: warning: %s is already another one in %s\n", row.source.c_str(), row.name.c_str(),
                         first->second.source.c_str());
    }

    void ReadLedger() {
        std::ifstream file(m_build / kLedger);
        if (!file)
            for (const char* folder : {"resources", "web"}) fs::remove_all(m_build / folder);
        for (std::string line; std::getline(file, line);) {
            const auto fields = Split(line, '\t');
            m_ledger[fields[0]].assign(fields.begin() + 1, fields.end());
        }
    }

    void WriteLedger() const {
        std::string text;
        for (const auto& [print, files] : m_ledger) {
            text += print;
            for (const std::string& file : files) text += '\t' + file;
            text += '\n';
        }
        WriteFile(m_build / kLedger, text);
    }

    void RemoveStale() {
        std::erase_if(m_ledger, [this](const auto& entry) {
            if (m_jobs.contains(entry.first)) return false;
            for (const std::string& file : entry.second) fs::remove(m_build / file);
            return true;
        });
    }

    bool IsDone(const std::string& print) const {
        const auto made = m_ledger.find(print);
        const auto exists = [this](const std::string& file) { return fs::exists(m_build / file); };
        return made != m_ledger.end() && std::all_of(made->second.begin(), made->second.end(), exists);
    }

    void DoJobs() {
        std::vector<std::pair<std::string, Job>> jobs;
        std::copy_if(m_jobs.begin(), m_jobs.end(), std::back_inserter(jobs), [this](const auto& job) { return !IsDone(job.first); });
        if (!jobs.empty()) std::printf("art: %zu made\n", jobs.size());
        std::atomic<std::size_t> next = 0;
        std::vector<std::jthread> threads;
        while (threads.size() < std::min<std::size_t>(std::max(1u, std::thread::hardware_concurrency()), (jobs.size() + 15) / 16))
            threads.emplace_back([&] {
                for (std::size_t i = next++; i < jobs.size(); i = next++) Guarded([&] { Do(jobs[i].first, jobs[i].second); });
            });
    }

    void Do(const std::string& print, const Job& job) {
        std::vector<std::string> places;
        for (const auto& [name, bytes] : job.row ? Make(*job.row) : Files{{job.name, ReadFile(m_resources / job.name)}}) {
            places.push_back(PlaceOf(name));
            if (!job.row || !m_real.contains(name)) WriteFile(m_build / places.back(), bytes);
        }
        const std::lock_guard lock(m_mutex);
        m_ledger[print] = std::move(places);
    }

    /// Reports files that two rows make. The row of a sheet, font, scene or animation also makes a picture of the same name, which may have
    /// a row of its own.
    void FindClashes() {
        std::map<std::string, const Row*> makers;
        for (const auto& [name, row] : m_rows) makers[PlaceOf(name)] = &row;
        for (const auto& [print, files] : m_ledger) {
            const Row* row = m_jobs.at(print).row;
            for (const std::string& file : files) {
                if (!row || m_real.contains(file.substr(file.find('/') + 1))) continue;
                if (const Row* other = makers.try_emplace(file, row).first->second; other != row)
                    Guarded([&] { row->Complain("makes " + FileName(file) + ", and so does " + other->source); });
            }
        }
    }

    template <class Work>
    void Guarded(Work work) {
        try {
            work();
        } catch (const std::exception& error) {
            const std::string what = error.what();
            const std::lock_guard lock(m_mutex);
            // Keep one message per line of a list, even if the line describes a series of files.
            m_errors.try_emplace(what.substr(0, what.find(": ")), what);
        }
    }

    bool Report() const {
        for (const auto& [source, what] : m_errors) std::fprintf(stderr, "%s\n", what.c_str());
        return m_errors.empty();
    }

    static constexpr char kLedger[] = "art.made";
    const fs::path m_resources, m_build;
    std::set<std::string> m_real;  // names of the real files, which replace rows with the same name
    std::map<std::string, Row> m_rows;
    std::map<std::string, Job> m_jobs;
    std::mutex m_mutex;
    Ledger m_ledger;
    std::map<std::string, std::string> m_errors;
};

}

bool MakeAll(const fs::path& resources, const fs::path& build) { return Maker(resources, build).Run(); }
