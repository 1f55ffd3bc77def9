#pragma once
#include <string>

namespace engine {

/// Writes small files on another thread, so that frames needn't wait for the disk. A file never stays half written. Main thread only.
/// When the app goes to the background or ends, it waits until everything is written.
class LateWrites {
public:
    /// Writes the bytes to the file soon. If older bytes for this file are still waiting to be written, they are dropped. A failure is
    /// logged.
    static void Start(const std::string& path, std::string bytes);
    /// Waits until the file is written. Call this before you read the file or write it in another way. Returns false if the last write
    /// failed.
    static bool Finish(const std::string& path);
    static void FinishAll();
    static bool HasFailed(const std::string& path);  // true if the last write has failed; doesn't wait
};

}
