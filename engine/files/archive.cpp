/*
 * Unpacks a zip archive as background work, in two passes. `Extraction::init` starts a closure
 * that builds an `Unpacking` and runs it: the constructor prepares the folder and opens the
 * archive, `listEntries` checks the entries and adds up their sizes, and `unpack` then writes them
 * in archive order. The steps share `problem_`: once it holds a text, the loops end and `run`
 * reports it. The listing has to come first, since `copy` needs its sizes for the limit and the
 * progress.
 */
#include "engine/files/archive.h"

#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <memory>

#include "engine/core/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

struct Close {
  void operator()(zip_t* archive) const { zip_discard(archive); }
  void operator()(zip_file_t* file) const { zip_fclose(file); }
};
using Archive = std::unique_ptr<zip_t, Close>;

struct Entry {
  zip_uint64_t index;
  fs::path path;
  zip_uint64_t size;
  bool isFolder;
};

bool isLink(zip_t* archive, zip_uint64_t index) {
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(archive, index, 0, &system, &attributes);
  // For entries made on Unix, the upper 16 bits hold the file mode: attributes 0xA1FF0000 give
  // 0xA1FF, octal 120777, which is a link.
  return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

// Compares whole parts of the paths, not characters, so "/data/mods2" isn't inside "/data/mods".
// The folder itself counts as inside.
bool isInside(const fs::path& folder, const fs::path& path) {
  return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}

class Unpacking {
 public:
  Unpacking(const std::string& archive, const std::string& folder, uint64_t limit, std::atomic<float>& done,
            std::stop_token stop)
      : limit_(limit), done_(done), stop_(std::move(stop)) {
    std::error_code none;
    fs::create_directories(folder, none);
    // Entry paths get their links resolved, so the folder needs the same or `isInside` would
    // compare different spellings. The result is empty if the folder doesn't exist.
    folder_ = fs::canonical(folder, none);
    if (folder_.empty()) {
      problem_ = "can't make the folder " + folder;
      return;
    }
    int code = 0;
    archive_.reset(zip_open(archive.c_str(), ZIP_RDONLY, &code));
    if (archive_) return;
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    problem_ = zip_error_strerror(&error);
    zip_error_fini(&error);
  }

  /// Extracts everything. Returns an error message, or an empty text.
  std::string run() {
    if (archive_) listEntries();
    for (const Entry& entry : entries_) {
      if (!problem_.empty() || stop_.stop_requested()) break;
      unpack(entry);
    }
    // A stop isn't an error, so the message that an interrupted `copy` leads to is dropped.
    return stop_.stop_requested() ? "" : problem_;
  }

 private:
  void listEntries() {
    const zip_int64_t count = zip_get_num_entries(archive_.get(), 0);
    for (zip_int64_t i = 0; i < count && problem_.empty(); ++i) {
      zip_stat_t about;
      const char* name = zip_get_name(archive_.get(), i, ZIP_FL_ENC_RAW);
      if (!name || !*name || zip_stat_index(archive_.get(), i, 0, &about) != 0) {
        problem_ = "has an entry that can't be read";
        return;
      }
      // Resolves ".." and the links that exist in the folder.
      std::error_code none;
      // Joining an absolute name drops `folder_`, so "/etc/x" stays "/etc/x" and fails the check
      // below.
      const fs::path path = fs::weakly_canonical(folder_ / name, none);
      if (isLink(archive_.get(), i) || !isInside(folder_, path))
        problem_ = std::string(name) + " leads out of the folder";
      entries_.push_back({static_cast<zip_uint64_t>(i), path, about.size, std::string_view(name).ends_with('/')});
      // `total_` is at most `limit_` here, so the subtraction can't wrap around, while a sum
      // could. With a limit of 100 and 70 counted, 30 are left, and an entry of 40 is refused.
      if (about.size > limit_ - total_) problem_ = "holds more than it may";
      total_ += about.size;
    }
  }

  void unpack(const Entry& entry) {
    std::error_code none;
    fs::create_directories(entry.isFolder ? entry.path : entry.path.parent_path(), none);
    if (entry.isFolder) return;
    // Deletes an existing file first: it could be a link to another place.
    unlink(entry.path.c_str());
    const std::unique_ptr<zip_file_t, Close> source(zip_fopen_index(archive_.get(), entry.index, 0));
    if (!source) {
      problem_ = entry.path.filename().string() + ": " + zip_strerror(archive_.get());
      return;
    }
    std::ofstream file(entry.path, std::ios::binary);
    const bool whole = copy(*source, file, entry);
    // Closing writes the buffered rest, which can still fail, so `file` is tested after it.
    file.close();
    if (whole && file) return;
    unlink(entry.path.c_str());
    if (problem_.empty()) problem_ = "can't write " + entry.path.string();
  }

  bool copy(zip_file_t& source, std::ostream& file, const Entry& entry) {
    std::array<char, 1 << 16> block;
    zip_uint64_t size = 0;
    while (file && !stop_.stop_requested()) {
      const zip_int64_t count = zip_fread(&source, block.data(), block.size());
      if (count == 0) return true;
      size += static_cast<zip_uint64_t>(count);
      // The limit was checked against the stated sizes, so an entry that yields more than it
      // stated has to end here.
      if (count < 0 || size > entry.size) {
        problem_ = entry.path.filename().string() + " is damaged";
        return false;
      }
      file.write(block.data(), count);
      written_ += static_cast<zip_uint64_t>(count);
      // `total_` isn't 0 here, since these bytes belong to an entry with a stated size above 0. 30
      // of 120 bytes give 0.25.
      done_ = static_cast<float>(static_cast<double>(written_) / static_cast<double>(total_));
    }
    return false;
  }

  fs::path folder_;
  const uint64_t limit_;
  std::atomic<float>& done_;
  const std::stop_token stop_;
  Archive archive_;
  std::vector<Entry> entries_;
  zip_uint64_t total_ = 0, written_ = 0;
  std::string problem_;
};

}  // namespace

bool Extraction::init(std::string archive, std::string folder, uint64_t limit) {
  start([archive = std::move(archive), folder = std::move(folder), limit](std::atomic<float>& done,
                                                                          std::stop_token stop) {
    const std::string problem = Unpacking(archive, folder, limit, done, std::move(stop)).run();
    if (!problem.empty()) logError("archive " + archive + ": " + problem);
    return problem;
  });
  return true;
}

}  // namespace engine
