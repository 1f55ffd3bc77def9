#pragma once
#include <string>

namespace engine {

/// Small files that are written whole and safely while the frames go on, since that waits for the disk. Main thread only.
/// All of them are on the disk when the app goes to the background or ends.
class LateWrites {
public:
    /// In place of what is still to be written there. A failure is traced.
    static void Start(const std::string& path, std::string bytes);
    /// Waits for it: before the file is read, or written in another way. False when its last write has failed.
    static bool Finish(const std::string& path);
    static void FinishAll();
    static bool HasFailed(const std::string& path);  // without waiting
};

}
