#pragma once
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/core/log.h"

/// A temporary folder for a test's files. Meanwhile, `said` collects the log.
struct Folder {
  Folder() {
    char name[] = "/tmp/test.XXXXXX";
    folder = std::string(mkdtemp(name)) + "/";
    said.clear();
    engine::setLogSink([](bool, std::string_view line) { said += std::string(line) + "\n"; });
  }
  ~Folder() {
    engine::setLogSink(nullptr);
    std::filesystem::remove_all(folder);
  }
  /// Writes a file and returns its path.
  std::string write(const std::string& name, const std::string& bytes) {
    std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
    std::ofstream(folder + name, std::ios::binary) << bytes;
    return folder + name;
  }

  std::string folder;
  static inline std::string said;
};
