#pragma once
#include "practice/Platform.h"

namespace practice::web {

/// Returns a zip archive of these files, given by path. The paths aren't checked, so that tests can make malicious archives, too.
std::string ZipArchive(const Fields& files);

/// Returns a package: a zip archive of these files, given by their path in the client's save folder, with its lists of files and folders.
std::string PackageArchive(const std::string& name, const Fields& files);
std::string JsonOf(const Fields& members);

/// Serves packages and their version file from a folder of the "web" server, for tests. To make an answer slow, incomplete or missing, call
/// `Platform::Fault` with the package's `Path` as the fault's `user`.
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
