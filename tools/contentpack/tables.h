#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "tools/contentpack/output.h"

namespace contentpack {

/// The game's data tables by name, as tables/NAME.json holds them: an object, a member for each row.
class Tables {
 public:
  /// Reads them all and looks for what the game could not bear.
  Tables(const std::string& folder, Problems& problems);
  /// Enciphered, as database/NAME.sdb.
  void write(const Output& output, const std::string& key) const;

  const Json::Value& operator[](const std::string& name) const;  ///< no rows when it is missing

 private:
  struct Table {
    std::string text;  // without comments and blanks; numbers stay as they were written
    Json::Value rows;
  };
  std::map<std::string, Table> tables_;
};

}  // namespace contentpack
