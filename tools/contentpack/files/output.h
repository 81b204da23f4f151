#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace contentpack {

/// What is wrong with the content: a line each, that names the file and the place in it.
using Problems = std::vector<std::string>;

/// Calls a function that reads content. What it throws becomes a problem, with `place` before its text.
void readFrom(const std::string& place, Problems& problems, const std::function<void()>& read);
/// Throws all problems at once, a line each, if there are any.
void throwAll(const Problems& problems);

/// The folder that the game reads.
class Output {
 public:
  explicit Output(std::string folder) : folder_(std::move(folder)) {}
  /// A file that is the same already is left alone.
  void write(const std::string& name, std::string_view bytes) const;
  const std::vector<std::string>& written() const { return written_; }  ///< also what was the same

 private:
  std::string folder_;
  mutable std::vector<std::string> written_;
};

/// The whole file. Throws when it can't be read.
std::string readFile(const std::string& path);

}  // namespace contentpack
