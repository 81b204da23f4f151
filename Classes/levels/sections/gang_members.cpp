#include "Classes/levels/sections/gang_members.h"

#include <string>
#include <vector>

#include "engine/core/log.h"

namespace {

struct Entry {
  int firstId, lastId;
  GangMember::Create create;
};
std::vector<Entry>& entries() {
  static std::vector<Entry> all;
  return all;
}

}  // namespace

GangMember::GangMember(int firstId, int lastId, Create create) { entries().push_back({firstId, lastId, create}); }

QZGameObj* GangMember::create(int id, int level, bool isMain) {
  for (const Entry& entry : entries())
    if (entry.firstId <= id && id <= entry.lastId) return entry.create(id, level, isMain);
  engine::logUnbuilt("a gang's fighter " + std::to_string(id));
  return nullptr;
}
