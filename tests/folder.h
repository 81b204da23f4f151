#pragma once
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "engine/core/log.h"

/// A folder of its own for a test's files, and what the log says meanwhile.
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
  /// Answers the path.
  std::string write(const std::string& name, const std::string& bytes) {
    std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
    std::ofstream(folder + name, std::ios::binary) << bytes;
    return folder + name;
  }

  std::string folder;
  static inline std::string said;
};
