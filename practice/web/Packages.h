#pragma once
#include "practice/Platform.h"

namespace practice::web {

/// An archive of these files, by path. Names are written as they are, also those that no honest archive has.
std::string ZipArchive(const Fields& files);

/// The same as a package: files by their path in the client's save folder, and its lists of files and folders.
std::string PackageArchive(const std::string& name, const Fields& files);
std::string JsonOf(const Fields& members);

/// For tests: script and resource packages with their version file, below one folder of the platform's web side. To answer slowly, torn or
/// not at all, give the platform a fault for the path.
class Packages {
public:
    Packages(Platform& platform, const std::string& folder) : m_platform(platform), m_folder(folder) { TellVersions(); }

    void Put(const std::string& name, const std::string& version, const Fields& files) {
        PutBytes(name, version, PackageArchive(name, files));
    }
    void PutBytes(const std::string& name, const std::string& version, const std::string& bytes);
    void Drop(const std::string& name);

    std::string Url() const { return m_platform.Url(m_folder); }
    std::string Path(const std::string& name) const { return m_folder + name; }

private:
    void TellVersions();

    Platform& m_platform;
    std::string m_folder;  // with a "/" at both ends
    Fields m_versions;
};

}
