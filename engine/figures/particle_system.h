#pragma once
#include <optional>
#include <random>
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/figures/animated_node.h"
#include "engine/figures/particle_values.h"

namespace engine {

/// Sparks, smoke, snow: many small pictures that come from one place, the node's. It begins by itself; who wants it
/// to follow something moves the node.
class ParticleSystem : public AnimatedNode {
 public:
  /// From a property list. Null, and a word in the log, when it or its picture is missing or damaged.
  static ParticleSystem* create(std::string_view file);
  /// A fresh one that gives off the same.
  ParticleSystem* copy() const;
  ParticleSystem();

  ParticleValues& values() { return values_; }

  void start();                 ///< new ones come, for the whole duration
  void stop() { on_ = false; }  ///< no new ones; those under way live to their end
  void restart();               ///< from nothing
  bool isOn() const { return on_; }
  size_t getParticleCount() const { return particles_.size(); }

  void update(float seconds) override;
  bool hasColor() const override { return true; }
  void onEnter() override;
  void visit(Canvas& canvas) override;
  void draw(Canvas& canvas) override;

 private:
  struct Particle {
    Point origin;  // of the system when it came
    Point place;   // from there
    float life;
    float size, growth;  // what grows does so by this much a second
    float spin, spinGrowth;
    ParticleValues::Colors color, colorGrowth;
    Point speed;
    float radial, tangential;
    float angle, turn, radius, radiusGrowth;
  };
  bool initWithFile(std::string_view file);
  void giveOff(float seconds);
  void add(Point origin);
  void move(Particle& particle, float seconds) const;
  /// Where the system stands, in the space that its particles go along with.
  Point origin() const;

  float random() { return 2 * static_cast<float>(random_() - random_.min()) / (random_.max() - random_.min()) - 1; }
  float pick(const Varying<float>& field) { return field.value + field.variance * random(); }

  ParticleValues values_;
  Ref<Texture> texture_;
  std::vector<Particle> particles_;
  bool on_ = true;
  float elapsed_ = 0;
  float due_ = 0;                // new ones that should have come by now
  std::minstd_rand random_;      // its own: the game's chance must not depend on what is seen
  std::optional<Point> before_;  // its origin a frame ago: new ones come all along the way, not in heaps
  Transform parent_;             // on the canvas that is being drawn on
};

}  // namespace engine
