#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// The game's files, found over an ordered list of folders. Safe from any thread.
class Files {
 public:
  void setSearchPaths(std::vector<std::string> folders);
  std::vector<std::string> getSearchPaths() const;

  /// Where the file lies, or the name as it is when no folder has it. Absolute paths stand for themselves.
  std::string fullPath(std::string_view name) const;
  bool exists(std::string_view name) const;
  /// The whole file, or nothing when it can't be read.
  std::optional<std::string> read(std::string_view name) const;
  /// The path of a file that another one names: "a/b.plist", "c.png" → "a/c.png".
  static std::string besideFile(std::string_view file, std::string_view name);

  /// Replaces the whole file at this very path. After a crash at any moment it holds the old bytes or
  /// the new ones. False, and a word in the log, when it can't be written: then the old ones stay.
  static bool write(const std::string& path, std::string_view bytes);

  /// Hears of all that goes to the disk: what is read, and what is looked for and not remembered. From any thread.
  void setWatcher(std::function<void(std::string_view name)> watcher);

  /// Found places are remembered, and what is missing; call this when files have come or gone.
  void forgetFoundPaths();

  /// Where the game may write; ends in "/".
  std::string getWritablePath() const;
  void setWritablePath(std::string folder);

 private:
  std::string find(std::string_view name) const;  // empty = nowhere

  void tellWatcher(std::string_view name) const;

  mutable std::mutex guard_;
  std::vector<std::string> folders_;
  mutable std::map<std::string, std::string, std::less<>> found_;  // empty = nowhere
  std::string writable_ = "./";
  std::function<void(std::string_view)> watcher_;
};

Files& files();

}  // namespace engine
