#pragma once
#include <mutex>
#include <vector>

namespace server {

/// What has become of each duel, until the server's own actions ask for it: fights have a thread of their own.
class DuelRecords {
 public:
  enum Result { WON = 1, LOST, DRAWN };

  static void add(int uid, Result result) {
    const std::lock_guard lock(guard());
    all().push_back({uid, result});
  }
  /// All news about him, which nobody hears again.
  static std::vector<Result> take(int uid) {
    const std::lock_guard lock(guard());
    std::vector<Result> news;
    std::erase_if(all(), [&](const Entry& entry) { return entry.uid == uid && (news.push_back(entry.result), true); });
    return news;
  }

 private:
  struct Entry {
    int uid;
    Result result;
  };
  static std::mutex& guard() {
    static std::mutex own;
    return own;
  }
  static std::vector<Entry>& all() {
    static std::vector<Entry> own;
    return own;
  }
};

}  // namespace server
