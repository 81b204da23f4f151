/*
 * Creates the data folder, reserves it with a file lock and cleans up when the object is
 * destroyed.
 */
#include "host/data_folder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <utility>

namespace host {

DataFolder::DataFolder(std::string named) : path_(std::move(named)), isTemporary_(path_.empty()) {
  if (isTemporary_) {
    path_ = std::filesystem::temp_directory_path() / "game-XXXXXX";
    // `mkdtemp` replaces the X's in place. If it fails, the flag is cleared and the destructor
    // deletes nothing.
    isTemporary_ = mkdtemp(path_.data()) != nullptr;
  }
  std::error_code error;
  std::filesystem::create_directories(path_, error);
  path_ = std::filesystem::absolute(path_).string() + "/";
}

DataFolder::~DataFolder() {
  // Closing the descriptor releases the lock.
  if (lock_ >= 0) close(lock_);
  std::error_code error;
  if (isTemporary_) std::filesystem::remove_all(path_, error);
}

bool DataFolder::lock() {
  if (lock_ < 0) lock_ = open((path_ + "lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
  // Doesn't wait. Only a lock held elsewhere gives false, other errors count as success.
  return flock(lock_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

}  // namespace host
