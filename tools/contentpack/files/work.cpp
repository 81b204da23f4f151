/*
 * Makes again only the pieces whose sources, drawing code or files have changed. Work::finish
 * compares each piece with what recall found in the folder, lets forEach make the changed ones on
 * several threads, deletes files that no piece needs any longer, and stores the result with
 * remember.
 */
#include "tools/contentpack/files/work.h"

#include <dlfcn.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace contentpack {
namespace {

constexpr const char* kMemory = ".made";  // one line for each part: key, name, files

constexpr const char* kNeverMade = "";  // differs from all keys, so the part is generated again

struct Made {
  std::string key;
  std::vector<std::string> files;
};
using Memory = std::map<std::string, Made>;

/// Returns the library with the drawing code. It is separate from the rest of the packer, so that a new record type
/// doesn't cause all pictures to be drawn again.
const std::string& ownCode() {
  static const std::string code = [] {
    Dl_info info{};
    return dladdr(reinterpret_cast<const void*>(&forEach), &info) ? readFile(info.dli_fname) : "";
  }();
  return code;
}

// Combines both hashes, so that a change in either the drawing code or the sources leads to
// another key; the code is hashed just once.
std::string keyOf(const std::string& sources) {
  static const size_t code = std::hash<std::string>()(ownCode());
  return std::to_string(code ^ std::hash<std::string>()(sources));
}

Memory recall(const std::string& folder) {
  Memory memory;
  std::istringstream lines(fs::exists(folder + "/" + kMemory) ? readFile(folder + "/" + kMemory) : "");
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string key, name, file;
    std::getline(words, key, '\t') && std::getline(words, name, '\t');
    Made& made = memory[name] = {key, {}};
    while (std::getline(words, file, '\t')) made.files.push_back(file);
  }
  return memory;
}

void remember(const Memory& memory, const std::string& folder) {
  std::string text;
  for (const auto& [name, made] : memory) {
    text += made.key + '\t' + name;
    for (const std::string& file : made.files) text += '\t' + file;
    text += '\n';
  }
  Output(folder).write(kMemory, text);
}

}  // namespace

void forEach(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr problem;
  std::mutex guard;
  {
    std::vector<std::jthread> threads;
    // hardware_concurrency() may return 0, hence the max; a small count gets no more threads than
    // it has indexes.
    for (size_t i = 0; i < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++i)
      threads.emplace_back([&] {
        // The shared counter hands out each index once. An exception doesn't stop the remaining
        // work; only the last one caught is thrown, after the threads have joined at the end of
        // the block.
        for (size_t index; (index = next++) < count;) try {
            work(index);
          } catch (...) {
            std::lock_guard lock(guard);
            problem = std::current_exception();
          }
      });
  }
  if (problem) std::rethrow_exception(problem);
}

void Work::finish(const std::string& folder) const {
  Memory before = recall(folder), now;
  std::vector<const Piece*> changed;
  for (const Piece& piece : pieces_) {
    const std::string key = keyOf(piece.sources);
    // Fills both maps before the threads start: those then only look up entries with at(), and
    // even a new piece has an entry in `before`.
    Made& made = now[piece.name] = before[piece.name];
    const auto isThere = [&](const std::string& file) { return fs::exists(folder + "/" + file); };
    if (made.key == key && std::all_of(made.files.begin(), made.files.end(), isThere)) continue;
    made = {key, {}};
    changed.push_back(&piece);
  }
  std::vector<std::string> wrong(changed.size());
  forEach(changed.size(), [&](size_t i) {
    const Output output(folder);
    Made& made = now.at(changed[i]->name);
    try {
      changed[i]->make(output);
      made.files = output.written();
    } catch (const std::exception& problem) {
      const std::string text = problem.what();
      const bool namesFile = text.find('/') != text.npos;
      wrong[i] = namesFile ? text : changed[i]->name + ": " + text;
      // Keeps the old files in the list, so they aren't deleted below, while the key makes the
      // next run try again.
      made = {kNeverMade, before.at(changed[i]->name).files};
    }
  });
  // Taken over all pieces, so a file that moved from one piece to another stays.
  std::set<std::string> needed;
  for (const auto& [name, made] : now) needed.insert(made.files.begin(), made.files.end());
  for (const auto& [name, made] : before)
    for (const std::string& file : made.files)
      if (!needed.contains(file)) fs::remove(folder + "/" + file);
  // Comes before throwAll, so that the pieces that succeeded aren't made again next time.
  remember(now, folder);
  std::erase(wrong, "");
  throwAll(wrong);
}

}  // namespace contentpack
