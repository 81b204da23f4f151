/*
 * Turns the rows of motions.tsv into key frames for one creature. The first motion to claim a name
 * keeps it, so the order of the steps in readMotions is the precedence: the creature's own rows,
 * its skills, the rows of its plan, then those for all. A text that begins with "=" refers to a
 * shared motion; others are read as prefixes and keys. Each level puts its place before an error
 * and throws it on.
 */
#include "tools/contentpack/makers/creatures/motions.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "tools/contentpack/files/rows.h"
#include "tools/contentpack/makers/skeleton_files.h"

namespace contentpack {
namespace {

constexpr Stand kAsDrawn{0, 0, 0, 1, 1};

Stand readStand(const std::string& text) {
  // Numbers that are left out keep their defaults: "10,5" turns by 10 and moves x by 5, with a
  // scale of 1. So "arm:" stands for the arm as drawn.
  Stand stand = kAsDrawn;
  std::istringstream numbers(text);
  size_t count = 0;
  for (std::string number; count < stand.size() && std::getline(numbers, number, ',');)
    stand[count++] = std::stof(number);
  return stand;
}

// "0 +fang|.4 arm:30,2" gives two keys: at 0 the fang is shown, and at .4 the arm is turned by 30
// and moved by 2.
Motion readMotion(const std::string& text) {
  Motion motion;
  std::istringstream moments(text);
  for (std::string part; std::getline(moments, part, '|');) {
    std::istringstream words(part);
    Moment moment;
    if (!(words >> moment.time)) throw std::runtime_error("this has no time:" + part);
    for (std::string word; words >> word;) {
      const size_t colon = std::min(word.find(':'), word.size() - 1);
      if (word[0] == '+')
        moment.shown.insert(word.substr(1));
      else if (word[0] == '-')
        moment.hidden.insert(word.substr(1));
      else
        moment.stands[word.substr(0, colon)] = readStand(word.substr(colon + 1));
    }
    motion.push_back(std::move(moment));
  }
  if (motion.empty()) throw std::runtime_error("no keys");
  return motion;
}

/// Reads prefixes that apply to the whole motion: "x3": repeat it three times, "+wince": show this part throughout.
Motion readWhole(const std::string& text) {
  const size_t end = text.find(' ');
  if (end == std::string::npos || (text[0] != 'x' && text[0] != '+')) return readMotion(text);
  // The rest may begin with another prefix, so "x2 +wince 0 ..." shows the part in both rounds.
  const Motion once = readWhole(text.substr(end + 1));
  Motion all = once;
  if (text[0] == '+') {
    for (Moment& moment : all) moment.shown.insert(text.substr(1, end - 1));
    return all;
  }
  for (int i = std::stoi(text.substr(1)); i > 1; --i) {
    const float start = all.back().time;
    // The first key of the next round takes the place of the last one, or there would be two keys
    // at the same time. Keys at 0, .5 and 1 with "x2" become 0, .5, 1, 1.5 and 2.
    all.pop_back();
    for (Moment moment : once) moment.time += start, all.push_back(std::move(moment));
  }
  return all;
}

/// Throws if the motion uses a part that the creature doesn't have.
void check(const art::Creature& creature, const Motion& motion) {
  std::set<std::string> parts;
  for (const Moment& moment : motion) {
    parts.insert(moment.shown.begin(), moment.shown.end());
    parts.insert(moment.hidden.begin(), moment.hidden.end());
    for (const auto& [part, stand] : moment.stands) parts.insert(part);
  }
  parts.erase(kWhole);
  for (const art::Piece& piece : creature.pieces) parts.erase(piece.name);
  if (!parts.empty()) throw std::runtime_error("it has no " + *parts.begin());
}

/// Lengthens the wind-up by `seconds`. The attack itself keeps its speed.
void windUpLonger(Motion& motion, float seconds) {
  size_t last = 0;
  while (last + 1 < motion.size() && isGentle(motion, last)) ++last;
  // The wind-up ends at the first key that a fast change follows. Earlier keys are stretched in
  // proportion, later ones move by the full amount: if the strike starts at .5, then .2 more
  // seconds turn 0, .5 and .6 into 0, .7 and .8. A strike at 0 has nothing to stretch, and would
  // divide by zero.
  const float before = motion[last].time;
  if (before <= 0) throw std::runtime_error("it strikes at once");
  for (Moment& moment : motion) moment.time += seconds * std::min(1.f, moment.time / before);
}

/// Returns the motion of the creature's plan, or else the one for all.
Motion sharedMotion(const Rows& rows, const std::string& plan, const std::string& name) {
  for (const std::string& whose : {plan, std::string("all")})
    for (const auto& row : rows)
      if (row[0] == whose && row[1] == name) try {
          // A shared row can't refer to another one: readWhole doesn't know "=", and fails because
          // it finds no time.
          return readWhole(row[2]);
        } catch (const std::exception& problem) {
          throw std::runtime_error(row.place + ": " + problem.what());
        }
  throw std::runtime_error("there is no motion " + name);
}

}  // namespace

Stand Moment::standOf(const std::string& part) const {
  const auto at = stands.find(part);
  // A key that doesn't mention a part brings it back to the drawing; the stand of the key before
  // doesn't carry over. To hold a pose, repeat it.
  return at == stands.end() ? kAsDrawn : at->second;
}

bool Moment::shows(const art::Piece& piece) const {
  // A piece that is hidden by default must be named with "+" in each key that shows it, and the
  // others with "-" in each key that hides them.
  return piece.hidden ? shown.contains(piece.name) : !hidden.contains(piece.name);
}

float leftOf(const art::Piece& piece, const Motion& motion, size_t index) {
  // Only a temporary piece that is missing from the next key fades to 0.
  return !piece.hidden || index + 1 >= motion.size() || motion[index + 1].shows(piece) ? 1 : 0;
}

bool isGentle(const Motion& motion, size_t index) {
  return index + 1 < motion.size() && slowsDown(motion[index + 1].time - motion[index].time);
}

std::map<std::string, Motion> readMotions(const std::string& file, const art::Creature& creature) {
  const Rows rows = readRows(file, 3, 2);
  std::map<std::string, Motion> motions;
  const auto add = [&](const std::string& name, const std::string& text, const std::string& place, bool isOwn) {
    if (!motions.contains(name)) try {
        const bool isShared = text.starts_with("=");
        // "=bite+.3" has its plus at 5, so the name is the 4 characters "bite" and the wind-up
        // gets .3 seconds longer. Without a plus, the name goes on to the end.
        const size_t plus = isShared ? std::min(text.find('+'), text.size()) : 0;
        Motion motion = isShared ? sharedMotion(rows, creature.plan, text.substr(1, plus - 1)) : readWhole(text);
        if (isShared && plus < text.size()) windUpLonger(motion, std::stof(text.substr(plus + 1)));
        // Only a creature's own texts are checked for unknown parts. Shared motions serve
        // creatures of different builds, and may name parts that this one lacks.
        if (isOwn && !isShared) check(creature, motion);
        motions[name] = motion;
      } catch (const std::exception& problem) {
        throw std::runtime_error(place + ": " + std::to_string(creature.number) + " " + name + ": " + problem.what());
      }
  };
  for (const auto& row : rows)
    if (row[0] == std::to_string(creature.number)) add(row[1], row[2], row.place, true);
  for (const auto& [skill, motion] : creature.skills) add(skill, "=" + motion, creature.place, true);
  constexpr unsigned kFirstPet = 200, kFirstEnemy = 300;  // pets jump and fall; other creatures only do so in skills
  std::vector<std::string> forEverybody = {"rest", "walk", "hurt", "die", "fly"};
  if (creature.number >= kFirstPet && creature.number < kFirstEnemy)
    forEverybody.insert(forEverybody.end(), {"jump", "fall"});
  for (const std::string& whose : {creature.plan, std::string("all")})
    for (const auto& row : rows)
      if (row[0] == whose && std::find(forEverybody.begin(), forEverybody.end(), row[1]) != forEverybody.end())
        add(row[1], row[2], row.place, false);
  return motions;
}

}  // namespace contentpack
