/*
 * Finds the function that creates a gang's fighter by searching the registered ranges of ids;
 * where ranges overlap, the one registered first wins.
 */
#include "Classes/levels/sections/gang_members.h"

#include <string>
#include <vector>

#include "Classes/levels/spots/gang_place.h"
#include "engine/core/log.h"

namespace {

struct Entry {
  int firstId, lastId;
  GangMember::Create create;
};
std::vector<Entry>& entries() {
  // Created on first use, since objects in other source files register before `main` in no fixed
  // order.
  static std::vector<Entry> all;
  return all;
}

}  // namespace

GangMember::GangMember(int firstId, int lastId, Create create) { entries().push_back({firstId, lastId, create}); }

QZGameObj* GangMember::create(const GangEnemies& who) {
  for (const Entry& entry : entries())
    if (entry.firstId <= who.id && who.id <= entry.lastId) return entry.create(who);
  engine::logUnbuilt("a gang's fighter " + std::to_string(who.id));
  return nullptr;
}
