// Finds active skills whose description is too long for its page.
#include "engine/text/utf8.h"
#include "tools/contentpack/checks/checks.h"

namespace contentpack {

void checkTexts(const Tables& tables, Problems& problems) {
  constexpr size_t kMax = 31;  // the price is below the text
  tables.forEachRow("initiative_skill", [&](const std::string& name, const Json::Value& skill) {
    size_t length = 0;
    for (const Json::Value& line : skill["skill_info"]) length += engine::toCharacters(line.asString()).size();
    if (length > kMax)
      problems.push_back(tables.problem(
          "initiative_skill", name,
          "skill_info: " + std::to_string(length) + " characters; the page has room for " + std::to_string(kMax)));
  });
}

}  // namespace contentpack
