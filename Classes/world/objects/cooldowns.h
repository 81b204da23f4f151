#pragma once
#include <algorithm>
#include <vector>

/// The cooldowns of a fighter's skills. A list, because it is faster than a map for so few skills.
class Cooldowns {
 public:
  struct Skill {
    unsigned id;
    float left, whole;
  };
  void set(unsigned id, float seconds) {
    const auto at = std::find_if(skills_.begin(), skills_.end(), [&](const Skill& skill) { return skill.id == id; });
    const Skill skill{id, seconds, seconds};
    at == skills_.end() ? skills_.push_back(skill) : void(*at = skill);
  }
  float left(unsigned id) const {
    for (const Skill& skill : skills_)
      if (skill.id == id) return skill.left;
    return 0;
  }
  void advance(float seconds) {
    for (Skill& skill : skills_) skill.left = std::max(0.f, skill.left - seconds);
  }
  void clear() { skills_.clear(); }
  const std::vector<Skill>& all() const { return skills_; }

 private:
  std::vector<Skill> skills_;
};
