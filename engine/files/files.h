#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Finds and reads the game's files in an ordered list of folders. Thread-safe.
class Files {
 public:
  void setSearchPaths(std::vector<std::string> folders);
  std::vector<std::string> getSearchPaths() const;

  /// Returns the path of the file, or the name unchanged if no folder has it. Absolute paths are returned unchanged.
  std::string fullPath(std::string_view name) const;
  bool exists(std::string_view name) const;
  /// Returns the whole file, or `nullopt` if it can't be read.
  std::optional<std::string> read(std::string_view name) const;
  /// Returns the path of a file that another one refers to: "a/b.plist", "c.png" → "a/c.png".
  static std::string besideFile(std::string_view file, std::string_view name);

  /// Replaces the file atomically: after a crash it holds the old bytes or the new ones. If writing fails, the old file
  /// stays, the error is logged, and false is returned.
  static bool write(const std::string& path, std::string_view bytes);

  /// Sets a function that is called whenever a file is read, or searched for in the folders. It may be called from
  /// any thread.
  void setWatcher(std::function<void(std::string_view name)> watcher);

  /// Clears the cache of found and missing paths. Call this when files have been added or removed.
  void forgetFoundPaths();

  /// The folder where the game may write; ends in "/".
  std::string getWritablePath() const;
  void setWritablePath(std::string folder);

 private:
  std::string find(std::string_view name) const;  // empty: not found

  void tellWatcher(std::string_view name) const;

  mutable std::mutex guard_;
  std::vector<std::string> folders_;
  mutable std::map<std::string, std::string, std::less<>> found_;  // empty: no folder has it
  std::string writable_ = "./";
  std::function<void(std::string_view)> watcher_;
};

Files& files();

}  // namespace engine
